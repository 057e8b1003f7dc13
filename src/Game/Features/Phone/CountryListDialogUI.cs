/*
 * Lets the player pick a country and hands the choice over by message instead of a return value.
 * The caller passes its current country as Param when opening; a click on a row dispatches
 * CountryChosen with that row's data and then closes the dialog.
 */
using static Quillmoor.CS612_amazon_sns;

namespace Quillmoor;

/// <summary>Lists all countries with their dialling codes, scrolled to the selected one.</summary>
public sealed class CountryListDialogUI : BaseUI<com_list_dialog>
{
    protected override void OnConfig(UIInfo info)
    {
        // Shows the list above the form for the phone number.
        info.Layer = UILayer.Highest;
        info.HasMask = info.MaskClickClose = true;
        info.Sound = UIInfo.PopupSound;
    }

    protected override void OnOpen()
    {
        // Copied to a list because the index found below must match the order of the rows.
        var countries = CountryPhoneVOModel.Instance.GetVOList().ToList();
        Panel.Countries.ShowRows<CountryItem>(countries);
        // Without a chosen country the list is not scrolled. The comparison uses the dialling
        // code, so among countries that share one, such as +1, the first in the list is the
        // target.
        if (Ctrl<CountryListDialogUICtrl>().Param is { } chosen)
            Panel.Countries.ScrollTo(countries.FindIndex(country => country.phoneCode == chosen.phoneCode));
    }

    private sealed class CountryItem : BaseItem<com_country_item, CountryPhoneVO>
    {
        protected override void OnCreate() => View!.SetClick(Choose);

        public override void Refresh()
        {
            var name = CountryPhoneVOModel.Instance.GetStringByFieldKey(Data.key!, LangueCtrl.CurrentLanguage());
            View!.Country.SetText($"{name} (+{Data.phoneCode})");
            View.Flag.Url = CommonIconMgr.GetNationIconUrl(Data.key!);
        }

        private void Choose()
        {
            UICtrlDispatcher.Dispatch(UICtrlMsg.CountryChosen, Data);
            UICtrlDispatcher.Dispatch(UICtrlMsg.CountryListDialogClose);
        }
    }
}

public sealed class CountryListDialogUICtrl() : ScreenCtrl<CountryListDialogUI, CountryPhoneVO?>(UICtrlMsg.CountryListDialogOpen, UICtrlMsg.CountryListDialogClose)
{
    /// <summary>
    /// OnOpen copes with a null Param, so the dialog needs no country to open.
    /// </summary>
    protected override bool OpensEmpty => true;
}
