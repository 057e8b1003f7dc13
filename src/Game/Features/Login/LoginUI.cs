using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Links the player to a platform account.</summary>
public sealed class LoginUI : BaseUI<com_login>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.FirstLogin.OnClick(Channel.Current.FacebookLogin);
        Panel.SecondLogin.OnClick(Channel.Current.GoogleLogin);
    }
}

public sealed class LoginUICtrl() : ScreenCtrl<LoginUI>(UICtrlMsg.LoginOpen, UICtrlMsg.LoginClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenLogin;

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.AccountBound, CloseUI);
    }
}
