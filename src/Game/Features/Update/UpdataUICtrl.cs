namespace Quillmoor;

/// <summary>Opens the update screen. After an optional update the login goes on when the player closes it.</summary>
public sealed class UpdataUICtrl() : ScreenCtrl<UpdataUI>(UICtrlMsg.UpdataOpen, UICtrlMsg.UpdataClose)
{
    private Update? update;
    private Action? onClose;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenUpdate;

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
        GameFlags.Instance.IsUpdateViewOpen = false;
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.OptionalUpdate, OnOptionalUpdate);
        UICtrlDispatcher.AddListener(UICtrlMsg.MandatoryUpdate, OnMandatoryUpdate);
    }

    private void OnOptionalUpdate(object? param)
    {
        var notice = param as UpdateNotice;
        Show(notice?.Update, notice?.Continue, isOptional: true);
    }

    private void OnMandatoryUpdate(object? param) => Show(param as Update, null, isOptional: false);

    private void Show(Update? offered, Action? next, bool isOptional)
    {
        GameFlags.Instance.IsUpdateViewOpen = true;
        (update, onClose) = (offered, next);
        OpenUI(isOptional ? 1 : 0);
    }
}
