namespace Quillmoor.LocalServer;

/// <summary>A player with at least one connection.</summary>
internal sealed class OnlinePlayer(string uid, long since)
{
    public string Uid { get; } = uid;
    public long Since { get; } = since;
    public List<ClientSession> Sessions { get; } = [];

    /// <summary>Time at which the player's next timer ends.</summary>
    public long NextTimer { get; set; } = long.MaxValue;

    /// <summary>Time at which the verification code is sent again.</summary>
    public long NextCode { get; set; }

    /// <summary>True after the game has asked for its timers. Before that, it would ignore the end of one.</summary>
    public bool KnowsTimers { get; set; }
}
