/*
 * Describes the player's state as plain data with S2C_info_data as the root: balances,
 * invitations, personal details and the histories of gifts, cash and credits. The root's members
 * are null until filled, so a reader checks each one before going deeper. Update,
 * GameSettingsInfo, InviteTask, CashRecordItemData and GiftRecordItemData stand outside that tree.
 * Nothing here checks a value, so ranges and order are left to the code that reads it.
 */
namespace Quillmoor.Protocol;

public sealed class Update
{
    public bool must;
    /// <summary>
    /// The texts that start as "" can be compared or measured at once; url and md5 start as null
    /// and need a check first.
    /// </summary>
    public string ver = "";
    public string pg = "";
    public string log = "";
    public string? url;
    public string? md5;
}

/// <summary>Balances and switches. A message contains only those that have changed.</summary>
public sealed class Basic
{
    public BasicDailyCheckIn? daily_check_in;
    /// <summary>
    /// Nullable so that absence and zero differ: null leaves the known balance as it is, while 0
    /// sets it to 0. Replacing null with 0 would wipe a balance that has not changed.
    /// </summary>
    public int? credit;
    public double? USD;
    public SPEC_COIN_Basic? SPEC_COIN;
    public double? IDP;
    /// <summary>
    /// Null means no change, so for an omitted switch the tests "== true" and "!= false" give
    /// different results.
    /// </summary>
    public bool? gifts_switch;
    public List<IAPItem>? IAP_items;
    public RedeemInvite? REDEEM_INVITEs;
}

/// <summary>
/// Serves both the balances in Basic and the answer to C2S_daily_check_in, so a change to its
/// members affects both.
/// </summary>
public sealed class BasicDailyCheckIn
{
    public int day;
    public int next_time;
}

public sealed class SPEC_COIN_Basic
{
    public double GP;
    public double PP;
    public double AWS;
}

public sealed class RedeemInvite
{
    public List<InviteHistory>? INVITE;
}

public sealed class InviteHistory
{
    public int id;
    public int price;
    public int cnt;
}

public sealed class Personal
{
    public string mobile = "";
    public int invited;
    /// <summary>
    /// Starts as null, while the other texts here start as empty.
    /// </summary>
    public string? firebase_token;
    public int redeem_cnt;
    public string sex = "";
    public string nick = "";
    public string redeem_email = "";
    public string email = "";
    public string icon = "";
}

public sealed class InviteWakeup
{
    public bool can_wakeup;
    public InviteWakeup_summary? summary;
}

public sealed class InviteWakeup_summary
{
    public int count;
    public int credit;
    public int total;
    public int pending;
    public int active;
}

public sealed class GameSettingsInfo
{
    public string? hash;
    public string? zip;
    public int cur_ver;
    public int latest_ver;
}

public sealed class S2C_info_data
{
    public Invite? invite;
    public InviteWakeup? invite_wakeup;
    public Basic? basic;
    public Personal? personal;
    public PayPalTrialInfo? paypal_trial;
    public List<GiftRecordData>? gifts;
    public List<CashRecordData>? redeem_cashes;
    public List<WakeUpCommission>? rank_commision;
    public SPEC_COINs? SPEC_COINs;
    public SPEC_COIN_records? SPEC_COIN_records;
    public List<CreditRecordData>? credits;
    public List<redeem_history>? redeem_spec_coin_history;
}

public sealed class Invite
{
    public string? code;
    public int count;
    public int credit;
    public List<string>? friends;
    public List<History>? history;
    public Tasks? tasks;
}

public sealed class History
{
    /// <summary>
    /// A double, unlike the long time in CreditRecordData; a cast to long drops any fraction.
    /// </summary>
    public double time;
    public string? uid;
}

public sealed class Tasks
{
    public int reset_time;
    public int count;
}

public sealed class PayPalTrialInfo
{
    public bool is_got;
    public long last_ad_time;
    public int today_watchad_cnt;
    public int valid_online_time;
    public long last_beat_time;
}

public sealed class GiftRecordData
{
    public string? id;
    public long time;
    public int status;
    public string? country;
    public string? provider;
    public string? type;
    public string? currency;
    public double amount;
    public int credit;
}

public sealed class CashRecordData
{
    public long time;
    public int status;
    public int diamond;
    public double USD;
    public double amount;
    public string? country;
    public string? currency;
}

public sealed class WakeUpCommission
{
    public string? uid;
    public string? nick;
    public string? icon;
    public int commission;
    /// <summary>
    /// Null until filled. A key can also be absent, so use TryGetValue, because the indexer throws
    /// on a missing key.
    /// </summary>
    public Dictionary<string, int>? pending_commission;
}

public sealed class SPEC_COINs;

public sealed class SPEC_COIN_records
{
    public SPEC_COIN_records_PP? PP;
}

public sealed class SPEC_COIN_records_PP
{
    public bool switch_open;
    public int switch_cnt;
    public float switch_coins;
    public int friend_cnt;
    public List<FriendItem>? friends;
    public int pre_friend_cnt;
    public List<FriendItem>? pre_friends;
}

public sealed class FriendItem
{
    public string? uid;
    public string? nick;
    public string? icon;
    /// <summary>
    /// Reads as robot when no type was supplied, because robot is the enum's 0.
    /// </summary>
    public SpecCoinRedeenItemType type;
}

public sealed class CreditRecordData
{
    public int id;
    public long time;
    public string? from;
    public int change;
    public int amount;
}

public sealed class redeem_history
{
    public string? type;
    public int item_id;
    public long time;
    public float amount;
}

/// <summary>
/// The values follow the order of declaration: robot 0, friend 1, preFriend 2. A member inserted
/// before the end shifts the later ones and changes the meaning of numbers written earlier.
/// </summary>
public enum SpecCoinRedeenItemType
{
    robot,
    friend,
    preFriend,
}

/// <summary>
/// Has the members of CashRecordData, but with time as text. Text does not sort like a number: "9"
/// comes after "10".
/// </summary>
public sealed class CashRecordItemData
{
    public string? time;
    public int status;
    public int diamond;
    public double USD;
    public double amount;
    public string? country;
    public string? currency;
}

/// <summary>
/// Matches GiftRecordData except for time, which is text here and a long there.
/// </summary>
public sealed class GiftRecordItemData
{
    public string? id;
    public string? time;
    public int status;
    public string? country;
    public string? provider;
    public string? type;
    public string? currency;
    public double amount;
    public int credit;
}

public sealed class Gifts
{
    public string? provider;
}

public sealed class SPEC_COINs_PP
{
    public long time;
    public string? from;
    public float change;
    public float amount;
}

public sealed class InviteTask
{
    public int id;
    /// <summary>
    /// A task built in code starts with a count of 1 and the status "invite", while its credits
    /// start at 0.
    /// </summary>
    public int count = 1;
    public int credit;
    public int extra_credit;
    public string status = "invite";
}
