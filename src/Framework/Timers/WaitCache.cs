namespace Quillmoor;

/// <summary>Waits that routines share; none holds a state of its own.</summary>
public static class WaitCache
{
    public static readonly Wait EndOfFrame = new WaitEndOfFrame();
    public static readonly Wait FixedStep = new WaitFixedStep();
    public static readonly Wait Delay10ms = new WaitSeconds(0.01);
    public static readonly Wait Delay100ms = new WaitSeconds(0.1);
    public static readonly Wait Delay300ms = new WaitSeconds(0.3);
    public static readonly Wait Delay500ms = new WaitSeconds(0.5);
    public static readonly Wait Delay1s = new WaitSeconds(1);
    public static readonly Wait Delay3s = new WaitSeconds(3);
    public static readonly Wait Delay5s = new WaitSeconds(5);

    /// <summary>A second that the time scale does not touch.</summary>
    public static readonly Wait RealSecond = new WaitSeconds(1, unscaled: true);
}
