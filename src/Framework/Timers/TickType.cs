namespace Quillmoor;

/// <summary>The phase of the loop in which <see cref="TickMgr"/> runs a callback.</summary>
public enum TickType
{
    /// <summary>Once a frame.</summary>
    TickUpdate = 1,

    /// <summary>Once a frame, after all updates.</summary>
    LateTick = 2,

    /// <summary>In each fixed step.</summary>
    FixedTick = 3,
}
