namespace Quillmoor;

/// <summary>Owns screens. A request goes out as a message when the screen has an id, else straight to the controller.</summary>
public abstract class BaseUICtrl : BaseCtrl
{
    protected static RedDotDispatcher RedDotDispatcher => RedDotDispatcher.Instance;

    /// <summary>The message that opens a screen; 0 is none.</summary>
    public virtual uint GetOpenMsgId(string uiName) => 0;

    /// <summary>The message that closes a screen; 0 is none.</summary>
    public virtual uint GetCloseMsgId(string uiName) => 0;

    public abstract void OpenUI(object? param);

    public abstract void CloseUI(object? param);

    public void RequestOpen(string uiName, object? param = null) => Request(GetOpenMsgId(uiName), OpenUI, param);

    public void RequestClose(string uiName, object? param = null) => Request(GetCloseMsgId(uiName), CloseUI, param);

    private static void Request(uint id, Action<object?> otherwise, object? param)
    {
        if (id == 0)
            otherwise(param);
        else
            UICtrlDispatcher.Dispatch(id, param);
    }
}
