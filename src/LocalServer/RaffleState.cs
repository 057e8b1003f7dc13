using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The current draw of the raffle, which all players share, and its history.</summary>
internal sealed class RaffleState
{
    public int Draw { get; set; }
    public long OpenedAt { get; set; }
    public int Sold { get; set; }

    [MayBeInFuture]
    public long RevealAt { get; set; }
    public List<string> Holders { get; set; } = [];
    public List<HistoryInfo> History { get; set; } = [];
}
