namespace Quillmoor;

/// <summary>Messages that switch red dots. This game has none, because its dots are set by <see cref="RedSpotMgr"/>.</summary>
public static class RedDotMsg;
