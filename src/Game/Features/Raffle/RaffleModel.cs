namespace Quillmoor;

/// <summary>The latest raffle data of the server, which runs the draws.</summary>
public sealed class RaffleModel : BaseModel
{
    public const int AdTicketCount = 1;

    /// <summary>Index of the prize in each position, from left to right. The first prize is in the middle.</summary>
    public static readonly int[] AwardOrder = [1, 0, 2];

    private const string OpenDrawKey = "RaffleModel_openDraw";

    public static readonly string[] RuleImages = ["img_raffleRules1", "img_raffleRules2"];

    public S2C_common_raffle_extra_info_data? info;
    public S2C_common_raffle_history_data? history;

    /// <summary>True after an order until the server has sent the new offers and prices.</summary>
    public bool IsOutdated { get; set; }

    /// <summary>The draw for which the player has tickets and has not seen the result, or 0. Survives a restart.</summary>
    public static int OpenDraw
    {
        get => PrefsUtil.ReadInt(OpenDrawKey);
        set => PrefsUtil.WriteInt(OpenDrawKey, value);
    }

    /// <summary>The last draw in which the player's tickets have won nothing, or 0.</summary>
    public int LostDraw { get; set; }

    public HistoryInfo? LastWinner => history?.history?.LastOrDefault();

    public bool IsRevealScheduled => info is { reveal_time: not 0 };

    private static Conf? Conf => CommonUtil.Instance.GetConf();

    /// <summary>Returns the player's chance to win the prize in a position. The server sends half of it.</summary>
    public float GetChance(int slot) => 2 * slot switch
    {
        0 => info?.probability?.reward1 ?? 0,
        1 => info?.probability?.reward2 ?? 0,
        2 => info?.probability?.reward3 ?? 0,
        _ => 0,
    };

    /// <summary>Returns the discount for repeated purchases of a package, as a fraction of its price.</summary>
    public float GetDiscount(int package)
    {
        var bought = new[] { info?.cur_buy_cnt0 ?? 0, info?.cur_buy_cnt1 ?? 0, info?.cur_buy_cnt2 ?? 0 }.ElementAtOrDefault(package);
        return Math.Min(Conf?.sale_max ?? 0, (Conf?.sale_rate ?? 0) * bought);
    }

    public int GetPrice(int package, RaffleTicket pack) => (int)Math.Ceiling((1 - (decimal)GetDiscount(package)) * pack.price);

    /// <summary>Returns true if the package costs only a video now. Only the first package has this offer.</summary>
    public bool IsAdTicketReady(int package) =>
        package == 0 && info is { ad_lefts: not 0 } && TimeMgr.Instance.GetServerTimestamp() >= info.last_ad_buy_time + (Conf?.ad_wait_time ?? 0) * 60L;
}
