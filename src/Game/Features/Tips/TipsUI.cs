using static Quillmoor.C505_tips;

namespace Quillmoor;

/// <summary>A toast. It closes when its animation ends.</summary>
public sealed class TipsUI : BaseUI<com_tips>
{
    private const float EdgeGap = 48;

    /// <summary>Uses the system layer if the loading screen or the reconnect screen is open, because they cover all other layers.</summary>
    protected override void OnConfig(UIInfo info) =>
        info.Layer = NetState.Instance.IsMainSceneShown && !UIMgr.IsExistUI(nameof(ReconnectUI)) ? UILayer.Highest : UILayer.System;

    protected override void OnCreate() => Panel.Opaque = false;

    protected override void OnOpen()
    {
        // A message about a form must not cover its fields. The loading spinner may still cover the form, so all open screens are searched.
        if (UIMgr.OpenUIs.Any(static ui => ui.Root?.Descendants.Any(static part => part is UITextInput) == true))
            Panel.Content.Y = Panel.Height - Panel.Content.Height - EdgeGap;
        Panel.Content.Tip.SetText(LangueText.Translate(Ctrl<TipsUICtrl>().Param));
        Panel.Content.ShowMove.Play(RequestClose);
    }
}

/// <summary>Shows a short text for a moment, translated if possible. Ignores further texts while one is shown.</summary>
public sealed class TipsUICtrl() : ScreenCtrl<TipsUI, string>(UICtrlMsg.TipsOpen, UICtrlMsg.TipsClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenTips;

    protected override bool CanOpen => !string.IsNullOrWhiteSpace(Param);

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ShowTips, OpenUI);
    }
}
