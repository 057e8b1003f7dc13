namespace Quillmoor;

/// <summary>Controls a startup popup. The next popup waits until this one closes.</summary>
public abstract class StartPopupCtrl<T>(Msg open, Msg close, Msg question) : ScreenCtrl<T>(open, close) where T : BaseUI, new()
{
    protected override bool IsQueued => true;

    public override void CloseUI()
    {
        base.CloseUI();
        CtrlDispatcher.Dispatch(CtrlMsg.ContinuePopups);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(question, OpenUI);
    }
}
