namespace Quillmoor;

/// <summary>Waits that all routines can share, because they have no state.</summary>
public static class WaitCache
{
    public static readonly Wait EndOfFrame = new WaitEndOfFrame();
    public static readonly Wait FixedStep = new WaitFixedStep();
    public static readonly WaitSeconds Delay10ms = new(0.01);
    public static readonly WaitSeconds Delay100ms = new(0.1);
    public static readonly WaitSeconds Delay300ms = new(0.3);
    public static readonly WaitSeconds Delay500ms = new(0.5);
    public static readonly WaitSeconds Delay1s = new(1);
    public static readonly WaitSeconds Delay3s = new(3);
    public static readonly WaitSeconds Delay5s = new(5);

    /// <summary>One second of real time.</summary>
    public static readonly WaitSeconds RealSecond = new(1, unscaled: true);
}
