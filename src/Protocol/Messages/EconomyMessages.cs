/*
 * Defines requests and answers about counters, credits, cash, coins and rewards. The base
 * constructor sets type to the class name, so renaming a message changes what goes out. Requests
 * derived from BookedC2SJsonProto get a payment name and a time through Stamp, which creates a
 * missing body and keeps an existing one. Assign the body before the stamp, because a body
 * assigned later drops the name. Answers bring their result in data and a refusal in err, so read
 * err first.
 */
namespace Quillmoor.Protocol;

public sealed class C2S_add_counter : C2SJsonProto<C2S_add_counter_data>
{
    /// <summary>
    /// Creates the body at once so that a caller can set its members directly; the base constructor
    /// leaves data null.
    /// </summary>
    public C2S_add_counter() => data = new();
}

public sealed class C2S_add_counter_data
{
    public string? name;
    /// <summary>
    /// A body left as created carries a count of 1, not 0.
    /// </summary>
    public int cnt = 1;
    public string? type;
}

public sealed class C2S_get_counter : C2SJsonProto<C2S_get_counter_data>
{
    public C2S_get_counter() => data = new();
}

public sealed class C2S_get_counter_data
{
    public string? name;
    public string? type;
}

public sealed class S2C_get_counter : S2CJsonProto<S2C_get_counter_data>;

public sealed class S2C_get_counter_data
{
    public string? name;
    public int cnt;
}

public sealed class C2S_get_counter_list : C2SJsonProto<C2S_get_counter_list_data>
{
    public C2S_get_counter_list() => data = new();
}

public sealed class C2S_get_counter_list_data
{
    /// <summary>
    /// The same entry type serves request and answer, so an entry in a request has a cnt too, which
    /// stays 0 unless set.
    /// </summary>
    public List<CounterData>? data_list;
}

public sealed class CounterData
{
    public string? name;
    public string? type;
    public int cnt;
}

public sealed class S2C_get_counter_list : S2CJsonProto<S2C_get_counter_list_data>;

public sealed class S2C_get_counter_list_data
{
    public List<CounterData>? data_list;
}

/// <summary>
/// Has no constructor of its own, so data is null until the caller assigns it or Stamp creates it.
/// A body made by Stamp alone has change 0 and times 1.
/// </summary>
public sealed class C2S_update_credit : BookedC2SJsonProto<C2S_update_credit_data>;

public sealed class C2S_update_credit_data : BookedData
{
    public int change;
    public int times = 1;
    public string? from;
    /// <summary>
    /// The elements are untyped, so one list can mix texts, numbers and null.
    /// </summary>
    public List<object?>? conf_pos;
}

public sealed class S2C_update_credit : S2CJsonProto<S2C_update_credit_data>;

public sealed class S2C_update_credit_data
{
    public int credit;
}

public sealed class C2S_credit2USD : BookedC2SJsonProto<C2S_credit2USD_data>;

public sealed class C2S_credit2USD_data : BookedData
{
    public int credit;
}

public sealed class S2C_credit2USD : S2CJsonProto<S2C_credit2USD_data>;

public sealed class S2C_credit2USD_data
{
    public double USD;
}

public sealed class C2S_update_usd : BookedC2SJsonProto<C2S_update_usd_data>;

public sealed class C2S_update_usd_data : BookedData
{
    /// <summary>
    /// A double, where credits use int. Sums can be slightly off, as 0.1 + 0.2 gives
    /// 0.30000000000000004, so compare with a tolerance.
    /// </summary>
    public double change;
    public int times = 1;
    public string? from;
    public List<object?>? conf_pos;
    public List<object?>? day_limit_conf_pos;
    public List<object?>? total_limit_conf_pos;
}

public sealed class S2C_update_usd : S2CJsonProto<S2C_update_usd_data>;

public sealed class S2C_update_usd_data
{
    public double usd;
}

public sealed class C2S_update_spec_coin : BookedC2SJsonProto<C2S_update_spec_coin_data>
{
    /// <summary>
    /// Fills data now, so type is already "PP" when the caller sets the change. A later Stamp finds
    /// this body and sets only detail and time.
    /// </summary>
    public C2S_update_spec_coin() => data = new();
}

public sealed class C2S_update_spec_coin_data : BookedData
{
    public string type = "PP";
    public double change;
    public string? from;
    public List<object?>? conf_pos;
}

public sealed class S2C_update_spec_coin : S2CJsonProto<S2C_update_spec_coin_data>;

public sealed class S2C_update_spec_coin_data
{
    public string? type;
    public double change;
    public double spec_coin;
    public bool switch_open;
}

/// <summary>
/// Is not an IBookedOnce, so it carries no payment name or request time.
/// </summary>
public sealed class C2S_reward : C2SJsonProto<C2S_reward_data>;

public sealed class C2S_reward_data
{
    public string? name;
    /// <summary>
    /// The @ only lets a keyword serve as an identifier; the member's name is params.
    /// </summary>
    public string? @params;
}

public sealed class S2C_reward : S2CJsonProto<S2C_reward_data>;

public sealed class S2C_reward_data
{
    public string? name;
    public List<int>? credits;
    public RewardVideo? reward_video;
}

public sealed class RewardVideo
{
    public int left;
    public int inc_time;
}

public sealed class C2S_reward_control : C2SJsonProto<C2S_reward_control_data>;

public sealed class C2S_reward_control_data
{
    public int @switch;
    public string? game;
}

public sealed class C2S_free_chest : C2SJsonProto<C2S_free_chest_data>;

/// <summary>
/// Has no members, but an instance still differs from null: as JSON the body is {} instead of null.
/// </summary>
public sealed class C2S_free_chest_data;

public sealed class S2C_free_chest : S2CJsonProto<S2C_free_chest_data>;

public sealed class S2C_free_chest_data
{
    public FreeChest? freechest;
}

public sealed class FreeChest
{
    public int time;
    public int credit;
}

public sealed class C2S_daily_check_in : BookedC2SJsonProto<C2S_daily_check_in_data>;

/// <summary>
/// Adds no members, yet carries detail and time from BookedData. It must keep a public
/// parameterless constructor, because Stamp creates it with new().
/// </summary>
public sealed class C2S_daily_check_in_data : BookedData;

public sealed class S2C_daily_check_in : S2CJsonProto<S2C_daily_check_in_data>;

public sealed class S2C_daily_check_in_data
{
    public int credit;
    public BasicDailyCheckIn? daily_check_in;
}

public sealed class C2S_daily_sign_in : C2SJsonProto<C2S_daily_sign_in_data>;

public sealed class C2S_daily_sign_in_data
{
    public bool close;
    public bool extra;
}

public sealed class S2C_daily_sign_in : S2CJsonProto<S2C_daily_sign_in_data>;

public sealed class S2C_daily_sign_in_data
{
    public int credit;
    public int days;
    public bool extra;
}

public sealed class C2S_lucky_spin : C2SJsonProto<C2S_lucky_spin_data>;

public sealed class C2S_lucky_spin_data
{
    public int tutorial;
    /// <summary>
    /// True in a new body, so a caller that wants to send false must clear it.
    /// </summary>
    public bool award = true;
    public bool super_spin;
}

public sealed class S2C_lucky_spin : S2CJsonProto<S2C_lucky_spin_data>;

public sealed class S2C_lucky_spin_data
{
    public int award_index;
}

public sealed class C2S_app_promo_task : C2SJsonProto<C2S_app_promo_task_data>;

public sealed class C2S_app_promo_task_data
{
    public string? name;
    public int action;
}

public sealed class S2C_app_promo_task : S2CJsonProto<S2C_app_promo_task_data>;

public sealed class S2C_app_promo_task_data
{
    public int state;
    public string? name;
}
