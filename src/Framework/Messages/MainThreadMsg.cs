namespace Quillmoor;

/// <summary>Messages of the application that are delivered in the next frame, by <see cref="MainThreadDispatcher"/>.</summary>
public static class MainThreadMsg
{
    public static readonly Msg ApplicationFocusIn = new(1);
    public static readonly Msg ApplicationResumeFromPause = new(2);
}
