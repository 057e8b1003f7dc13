namespace Quillmoor;

/// <summary>Waits that routines share; none holds a state of its own.</summary>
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

    /// <summary>A second that the time scale does not touch.</summary>
    public static readonly WaitSeconds RealSecond = new(1, unscaled: true);
}
