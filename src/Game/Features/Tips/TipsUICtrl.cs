namespace Quillmoor;

/// <summary>Shows a line of text for a moment. One that comes while another is shown is dropped.</summary>
public sealed class TipsUICtrl : ScreenCtrl<TipsUI>
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenTips;

    protected override uint OpenId => UICtrlMsg.TipsOpen;

    protected override uint CloseId => UICtrlMsg.TipsClose;

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ShowTips, OpenUI);
    }
}
