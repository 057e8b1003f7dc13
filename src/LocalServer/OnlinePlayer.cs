namespace Quillmoor.LocalServer;

/// <summary>A player with at least one connection.</summary>
internal sealed class OnlinePlayer(string uid, long since)
{
    public string Uid { get; } = uid;
    public long Since { get; } = since;
    public List<ClientSession> Sessions { get; } = [];
    public long NextTimer { get; set; } = long.MaxValue;

    /// <summary>When the code that the player has to enter is told again.</summary>
    public long NextCode { get; set; }

    /// <summary>A game that has not asked for its timers yet would miss the end of one.</summary>
    public bool HearsTimers { get; set; }
}
