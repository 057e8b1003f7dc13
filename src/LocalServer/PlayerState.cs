using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The server's data of one player. The record that the game uploads is stored separately.</summary>
internal sealed class PlayerState
{
    public string Uid { get; set; } = "";
    public string? Aid { get; set; }
    public string InviteCode { get; set; } = "";
    public string Lang { get; set; } = "en";
    public long RegisteredAt { get; set; }
    public long LastLoginAt { get; set; }
    public long LastLogoutAt { get; set; }
    public int LoginCount { get; set; }
    public int LoginDays { get; set; }

    /// <summary>Counts the days on which the server has opened this data. A day counts only once, whatever happens to the system clock.</summary>
    public int DayNumber { get; set; }

    /// <summary>The last date before the system clock went far back. It is not a new day when the clock returns.</summary>
    public DateOnly ReplacedDate { get; set; }

    /// <summary>The <see cref="DayNumber"/> of the last login.</summary>
    public int LastLoginDay { get; set; }

    public int Credit { get; set; }
    public decimal Usd { get; set; }
    public Dictionary<string, decimal> Coins { get; set; } = new() { ["GP"] = 0, ["PP"] = 0, ["AWS"] = 0 };
    public List<CreditRecordData> CreditRecords { get; set; } = [];
    public decimal UsdGained { get; set; }

    /// <summary>Payments and orders that were processed, by request and name. Each one is processed once.</summary>
    public List<string> Booked { get; set; } = [];

    public Personal Personal { get; set; } = new();
    public List<int> PaidAchievements { get; set; } = [];
    public string PaidTasksDate { get; set; } = "";
    public List<int> PaidTasks { get; set; } = [];
    public long DataVersion { get; set; }

    /// <summary>The value of <see cref="LoginDays"/> when the player first shared the game, or 0.</summary>
    public int SharedOnDay { get; set; }

    /// <summary>Other players who have entered the player's code.</summary>
    public List<Friend> Friends { get; set; } = [];

    /// <summary>Friends whom the player has woken up.</summary>
    public List<string> Woken { get; set; } = [];

    /// <summary>The value of <see cref="LoginDays"/> when the player last woke up friends.</summary>
    public int WokenOnDay { get; set; }

    /// <summary>The coins that the player has collected for each friend who was woken up.</summary>
    public Dictionary<string, int> Earned { get; set; } = [];

    /// <summary>The number of friends whose reward was paid.</summary>
    public int PaidFriends { get; set; }

    /// <summary>Friends who were woken up and whose coins the player has not collected yet.</summary>
    public List<string> Uncollected { get; set; } = [];
    public int TotalCommission { get; set; }

    public List<InviteHistory> InviteRewards { get; set; } = [];
    public List<GiftRecordData> Gifts { get; set; } = [];
    public List<CashRecordData> Cashes { get; set; } = [];
    public List<CoinOrder> CoinOrders { get; set; } = [];
    public List<IAPItem> Purchases { get; set; } = [];

    /// <summary>True after the player has had a dollar. Friends then unlock redemptions without a card.</summary>
    public bool IsSlotRedeemOpen { get; set; }

    public int CheckInDay { get; set; }

    /// <summary>The <see cref="DayNumber"/> of the last check-in.</summary>
    public int LastCheckInDay { get; set; }
    public DayState Today { get; set; } = new();
    public TicketState Tickets { get; set; } = new();
    public PrizeState? Prize { get; set; }
    public List<TimerState> Timers { get; set; } = [];
    public List<C2S_push_data> Notices { get; set; } = [];
    public PayPalTrialInfo Trial { get; set; } = new();
    public VerifyState? Verify { get; set; }

    /// <summary>Redemptions that friends have unlocked. All others belong to a card.</summary>
    internal IEnumerable<CoinOrder> SlotRedeems => CoinOrders.Where(order => order.ItemId == 0);

    /// <summary>The name that other players see. It is internal, because public members are stored.</summary>
    internal string Name => Personal.nick is { Length: > 0 } nick ? nick : InviteCode;
}

/// <summary>Counters that start again at midnight.</summary>
internal sealed class DayState
{
    public DateOnly Date { get; set; }
    public decimal UsdGained { get; set; }
    public int TicketVideos { get; set; }
    public bool FreeTicketTaken { get; set; }

    /// <summary>True if the free ticket of an earlier day was claimed today, because the claim arrived late.</summary>
    public bool LateTicketTaken { get; set; }
    public int TrialVideos { get; set; }
}

/// <summary>The player's tickets for one draw of the raffle.</summary>
internal sealed class TicketState
{
    public int Draw { get; set; }
    public int Count { get; set; }
    public int[] Bought { get; set; } = new int[3];
    public long LastVideoAt { get; set; }
}

internal sealed record PrizeState(int Rank, int Type, int Value);

internal sealed record CoinOrder(string Type, int ItemId, long Time, decimal Coins, decimal Amount, string Country, string Currency);

internal sealed record TimerState(string Id, int Timeout, long Start, TimerCallBackData? Data);

internal sealed record VerifyState(string Phone, string Code, [property: MayBeInFuture] long Until, int Tries);
