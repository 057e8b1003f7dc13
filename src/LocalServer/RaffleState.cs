using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The one draw that runs on the server, for all its players, and those before it.</summary>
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
