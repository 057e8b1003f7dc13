namespace Quillmoor;

/// <summary>Hand-overs of the framework, on <see cref="MainThreadDispatcher"/>.</summary>
public static class MainThreadMsg
{
    public const uint ApplicationFocusIn = 1;
    public const uint ApplicationResumeFromPause = 2;
}
