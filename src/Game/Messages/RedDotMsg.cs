namespace Quillmoor;

/// <summary>Red markers that are lit by a number of their own. This game has none: its dots ask for themselves, see <see cref="RedSpotMgr"/>.</summary>
public static class RedDotMsg;
