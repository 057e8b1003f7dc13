namespace Quillmoor;

/// <summary>Hand-overs of the framework, on <see cref="MainThreadDispatcher"/>.</summary>
public static class MainThreadMsg
{
    public static readonly Msg ApplicationFocusIn = new(1);
    public static readonly Msg ApplicationResumeFromPause = new(2);
}
