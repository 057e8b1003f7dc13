using static Quillmoor.CS602_rateUs;

namespace Quillmoor;

/// <summary>Asks once how the player likes the game. Who does is shown the way to the store.</summary>
public sealed class RateUsUI : BaseUI<com_rateUs>
{
    private const int MostStars = 5;
    private const int GoodStars = 4;
    private int stars = GoodStars;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate()
    {
        Panel.Close.OnClick(RequestClose);
        Panel.Submit.OnClick(Submit);
        Panel.Stars.ItemRenderer = (index, star) => ((btn_star)star).StatePage.SelectedIndex = index < stars ? 1 : 0;
        Panel.Stars.ItemClicked += (index, _) => Show(index + 1);
        Panel.Stars.ItemCount = MostStars;
    }

    /// <summary>Counts as asked, whatever the answer.</summary>
    protected override void OnOpen() => QMLocalDataCtrl.Instance.IsRate = true;

    private void Show(int count)
    {
        stars = count;
        Panel.Stars.Refresh();
    }

    private void Submit()
    {
        RequestClose();
        if (stars >= GoodStars)
            Channel.Current.OpenAppInGooglePlay();
    }
}

public sealed class RateUsUICtrl() : ScreenCtrl<RateUsUI>(UICtrlMsg.RateUsOpen, UICtrlMsg.RateUsClose)
{
    private const int Best = 4;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRateUs;

    /// <summary>Thanks for the best rating and asks for words after any other.</summary>
    public void RateWithStars(int index)
    {
        LogUtil.Log($"您评价了  {index}  星");
        if (index < 0)
            return;
        UICtrlDispatcher.Dispatch(index == Best ? UICtrlMsg.FullRateOpen : UICtrlMsg.FeedBackOpen);
        CloseUI();
    }
}
