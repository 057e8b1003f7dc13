/*
 * Holds a tree of settings with Conf at its root, and AdLimit beside it. Nothing here computes: a
 * reader walks from Conf into a section and takes plain numbers, texts and lists. A section is
 * null until something fills it, so the path spec_coins, PP, switch_pre needs a null check at
 * three levels before friends can be read. A number that was not supplied reads as 0, the same as
 * a real 0.
 */
namespace Quillmoor.Protocol;

public sealed class Conf
{
    public ConfDailyCheckIn? daily_check_in;
    public ShareLinks? share_links;
    public RedeemCash? redeem_cash;
    public ConfigInvite? invite;
    /// <summary>
    /// The object type fixes no shape, so a reader must convert the value before using its
    /// contents.
    /// </summary>
    public object? ads;
    public ConfClient? client;
    public List<RaffleReward>? reward;
    public List<RaffleTicket>? shop;
    public int daily_free;
    /// <summary>
    /// A float widened to double keeps its rounding: 0.1f becomes about 0.1000000015, so compare
    /// with a tolerance.
    /// </summary>
    public float sale_rate;
    public float sale_max;
    public int ad_cnt;
    public int ad_wait_time;
    public PayPalTrialConf? paypal_trial;
    public List<string>? hacker_pgs;
    public SpecCoins? spec_coins;
    public ModulesConf? modules_conf;
    public List<AppPromoTask>? app_promo_tasks;
    public object? adjust_event;
}

public sealed class ConfDailyCheckIn
{
    public int days;
    /// <summary>
    /// Nothing ties the length of this list to days, so check an index against the list itself.
    /// </summary>
    public List<DailyCheckInAward>? awards;
}

public sealed class DailyCheckInAward
{
    public int credit;
}

public sealed class ShareLinks
{
    public string? facebook;
    public string? gplus;
    public string? instagram;
    public string? youtube;
    public string? more;
    public string? whatsapp;
}

public sealed class RedeemCash
{
    public string? country;
    public string? currency;
    public string? currency_code;
    public double diamond_rate;
    public double USD_rate;
    public double min_amount;
    public double max_amount;
}

public sealed class ConfigInvite
{
    public int credit;
    public double USD;
    public int invited_credit;
}

public sealed class ConfClient
{
    public TaskCenter? task_center;
    public int interstitial_time_interval;
    public object? ad_limit;
}

/// <summary>The number of videos that are available for a placement, and the seconds until a watched one is replaced.</summary>
public sealed class AdLimit
{
    public int ready;
    public double seconds;
}

public sealed class TaskCenter
{
    /// <summary>
    /// Starts empty rather than null, unlike the lists in Conf.
    /// </summary>
    public List<string> orders = [];
}

public sealed class RaffleReward
{
    public int number;
    public int type;
    public int value;
    public float probability;
}

public sealed class RaffleTicket
{
    public int price;
    public int tickets;
}

public sealed class PayPalTrialConf
{
    public int ads_cooldown_time;
    public int ads_daily_limit;
    public float ads_cooling_time_threshold;
    public float ads_reduce_time;
    public int first_redeem_usd;
    public int require_friends_count;
    public float require_online_time;
}

public sealed class SpecCoins
{
    public SpecCoins_PP? PP;
}

public sealed class SpecCoins_PP
{
    public float switch_limit;
    public float switch_max;
    public int day_limit;
    public SpecCoins_Switchpre? switch_pre;
    public float each_coins;
}

public sealed class SpecCoins_Switchpre
{
    public int friends;
}

public sealed class ModulesConf
{
    /// <summary>
    /// A new ModulesConf has this on. If modules_conf itself is null there is no value, and the
    /// reader must choose one.
    /// </summary>
    public bool enable_funs = true;
}

public sealed class AppPromoTask
{
    public string? name;
    public string? icon;
    public string? title;
    public string? content;
    public int reward;
    public string? pg;
    public string? type;
    public string? keyword;
    public string? url;
}
