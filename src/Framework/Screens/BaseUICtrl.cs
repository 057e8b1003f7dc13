namespace Quillmoor;

/// <summary>Base class of controllers that own screens. Requests to open or close a screen are sent as messages, if the screen has them.</summary>
public abstract class BaseUICtrl : BaseCtrl
{
    protected static RedDotDispatcher RedDotDispatcher => RedDotDispatcher.Instance;

    /// <summary>Returns the message that opens a screen, or null.</summary>
    public virtual BaseMsg? GetOpenMsg(string uiName) => null;

    /// <summary>Returns the message that closes a screen, or null.</summary>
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
            msg.SendWithoutPayload(UICtrlDispatcher);
    }
}
