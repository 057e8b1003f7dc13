using static Quillmoor.G010_setting;

namespace Quillmoor;

/// <summary>The settings: sound, vibration, language, web pages about the game, and its version.</summary>
public sealed class SettingUI : BaseUI<com_setting>
{
    private const int TapsForTools = 5;
    private int taps;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate()
    {
        _ = new SettingSwitches(Panel.Sound, Panel.Vibration, Panel.Ground);
        Panel.Help.OnClick(OpenHelp);
        Panel.Agreement.OnClick(static () => Channel.Current.OpenWebPage(AppCommonVOStatic.ServiceAgreement));
        Panel.Privacy.OnClick(static () => Channel.Current.OpenWebPage(AppCommonVOStatic.PrivacyPolicyLink));
        Panel.Tools.OnClick(CountTap);
        Panel.Version.SetVar("version", Channel.Current.GetVer() ?? "");
        CreateLanguages();
        Panel.NoGraphicsCard.Visible = GameRun.Current.Host.IsGraphicsCardBlocked;
        Panel.NoGraphicsCard.OnClick(RetryGraphicsCard);
    }

    /// <summary>Closes the settings first, because the help opens only if no other popup is open.</summary>
    private void OpenHelp()
    {
        RequestClose();
        UICtrlDispatcher.Dispatch(UICtrlMsg.HelpOpen, null);
    }

    private void CreateLanguages()
    {
        var list = Panel.Language.Languages.Languages;
        UIUtil.OnFirstClick(Panel.Language.Toggle, ToggleLanguages);
        Panel.Language.Current.SetText(LangueCtrl.SetMultiLangueSwitchGList(list));
        list.ScrollTo(list.SelectedIndex);
        list.ItemClicked += (index, _) => ShowChoice(BaseLangueVO.Languages[index].Name);
    }

    private void ToggleLanguages()
    {
        var list = Panel.Language.ListPage;
        list.SelectedIndex = 1 - list.SelectedIndex;
        if (list.SelectedIndex == 1)
            Panel.Language.Languages.ShowMove.Play();
    }

    private void ShowChoice(string language)
    {
        if (language == Panel.Language.Current.Text)
            return;
        Panel.Language.Current.SetText(language);
        ToggleLanguages();
    }

    private void RetryGraphicsCard()
    {
        Panel.NoGraphicsCard.Visible = false;
        GameRun.Current.Host.RetryGraphicsCard();
    }

    private void CountTap()
    {
        if (++taps < TapsForTools)
            return;
        taps = 0;
        UICtrlDispatcher.Dispatch(UICtrlMsg.MmToolsOpen);
        RequestClose();
    }
}

public sealed class SettingUICtrl() : ScreenCtrl<SettingUI>(UICtrlMsg.SettingOpen, UICtrlMsg.SettingClose);
