namespace Quillmoor;

/// <summary>Owns screens. A request goes out as a message when the screen has one, else straight to the controller.</summary>
public abstract class BaseUICtrl : BaseCtrl
{
    protected static RedDotDispatcher RedDotDispatcher => RedDotDispatcher.Instance;

    /// <summary>The message that opens a screen, if there is one.</summary>
    public virtual BaseMsg? GetOpenMsg(string uiName) => null;

    /// <summary>The message that closes a screen, if there is one.</summary>
    public virtual BaseMsg? GetCloseMsg(string uiName) => null;

    public virtual void OpenUI() { }

    public virtual void CloseUI() { }

    public void RequestOpen(string uiName) => Request(GetOpenMsg(uiName), OpenUI);

    public void RequestClose(string uiName) => Request(GetCloseMsg(uiName), CloseUI);

    private static void Request(BaseMsg? msg, Action otherwise)
    {
        if (msg == null)
            otherwise();
        else
            msg.SendAlone(UICtrlDispatcher);
    }
}
