namespace Quillmoor;

/// <summary>Opens the update screen. After an optional update the login goes on when the player closes it.</summary>
public sealed class UpdataUICtrl : ScreenCtrl<UpdataUI>
{
    private Update? update;
    private Action? onClose;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenUpdate;

    protected override uint OpenId => UICtrlMsg.UpdataOpen;

    protected override uint CloseId => UICtrlMsg.UpdataClose;

    /// <summary>Hands the update to the platform; the screen stays open.</summary>
    public void OpenStore() => Channel.Current.UpdateApp(JsonUtil.ToJson(update));

    public override void CloseUI(object? param = null)
    {
        if (View == null)
            return;
        var next = onClose;
        onClose = null;
        base.CloseUI(param);
        next?.Invoke();
        LogUtil.Log("我关闭了更新界面");
        if (!AppIdentity.Instance.WeakNetworkMode)
            CtrlDispatcher.Dispatch(CtrlMsg.UpdateClosed);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.OptionalUpdate, OnOptionalUpdate);
        UICtrlDispatcher.AddListener(UICtrlMsg.MandatoryUpdate, OnMandatoryUpdate);
    }

    protected override void RemoveListeners()
    {
        base.RemoveListeners();
        UICtrlDispatcher.RemoveListener(UICtrlMsg.OptionalUpdate, OnOptionalUpdate);
        UICtrlDispatcher.RemoveListener(UICtrlMsg.MandatoryUpdate, OnMandatoryUpdate);
    }

    private void OnOptionalUpdate(object? param)
    {
        var notice = param as UpdateNotice;
        (update, onClose) = (notice?.Update, notice?.Continue);
        OpenUI(1);
    }

    private void OnMandatoryUpdate(object? param)
    {
        (update, onClose) = (param as Update, null);
        OpenUI(0);
    }
}
