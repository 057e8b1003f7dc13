namespace Quillmoor;

/// <summary>Opens the update screen. If the update is optional, closing the screen continues the login.</summary>
public sealed class UpdataUICtrl() : ScreenCtrl<UpdataUI>(UICtrlMsg.UpdataOpen, UICtrlMsg.UpdataClose)
{
    private Update? update;
    private Action? onClose;

    public bool IsMandatory { get; private set; }

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenUpdate;

    /// <summary>Opens the store page of the update.</summary>
    public void OpenStore() => Channel.Current.UpdateApp(JsonUtil.ToJson(update));

    public override void CloseUI()
    {
        if (View == null)
            return;
        var next = onClose;
        onClose = null;
        base.CloseUI();
        next?.Invoke();
        GameFlags.Instance.IsUpdateViewOpen = false;
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.OptionalUpdate, OnOptionalUpdate);
        UICtrlDispatcher.AddListener(UICtrlMsg.MandatoryUpdate, OnMandatoryUpdate);
    }

    private void OnOptionalUpdate(UpdateNotice? notice) => Show(notice?.Update, notice?.Continue);

    private void OnMandatoryUpdate(Update offered) => Show(offered, null);

    private void Show(Update? offered, Action? next)
    {
        if (offered == null)
            return;
        IsMandatory = next == null;
        GameFlags.Instance.IsUpdateViewOpen = true;
        (update, onClose) = (offered, next);
        View?.ShowKind();
        OpenUI();
    }
}
