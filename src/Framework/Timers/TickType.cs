namespace Quillmoor;

/// <summary>The part of the loop in which <see cref="TickMgr"/> calls.</summary>
public enum TickType
{
    /// <summary>Once a frame.</summary>
    TickUpdate = 1,

    /// <summary>Once a frame, after all updates.</summary>
    LateTick = 2,

    /// <summary>Once each step of equal length.</summary>
    FixedTick = 3,
}
