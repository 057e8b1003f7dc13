namespace Quillmoor.Protocol;

public sealed class C2S_common_raffle_extra_info : C2SJsonProto<C2S_common_raffle_extra_info_data>;

public sealed class C2S_common_raffle_extra_info_data;

public sealed class S2C_common_raffle_extra_info : S2CJsonProto<S2C_common_raffle_extra_info_data>;

public sealed class S2C_common_raffle_extra_info_data
{
    public int ticket;
    public int rank;
    public double progress;
    public int is_free;
    public long reveal_time;
    public long now;
    public int last_reward;
    public int credit;
    public int USDs;
    public int reward_type;
    public Probability? probability;
    public long last_ad_buy_time;
    public int ad_lefts;
    public int cur_buy_cnt0;
    public int cur_buy_cnt1;
    public int cur_buy_cnt2;
}

public sealed class Probability
{
    public float reward1;
    public float reward2;
    public float reward3;
}

public sealed class C2S_common_raffle_history : C2SJsonProto<C2S_common_raffle_history_data>;

public sealed class C2S_common_raffle_history_data;

public sealed class S2C_common_raffle_history : S2CJsonProto<S2C_common_raffle_history_data>;

public sealed class S2C_common_raffle_history_data
{
    public List<HistoryInfo>? history;
}

public sealed class HistoryInfo
{
    public int NO;
    public string? name;
    public string? icon;
    public string? country;
    public long revealed_time;
    public int ticket;
    public int price;
}

public sealed class C2S_common_raffle_pool_buy_ticket : BookedC2SJsonProto<C2S_common_raffle_pool_buy_ticket_data>;

public sealed class C2S_common_raffle_pool_buy_ticket_data : BookedData
{
    public int price_type;
}

public sealed class S2C_common_raffle_pool_buy_ticket : S2CJsonProto<S2C_common_raffle_pool_buy_ticket_data>;

public sealed class S2C_common_raffle_pool_buy_ticket_data;

public sealed class C2S_common_raffle_pool_free_ticket : BookedC2SJsonProto<C2S_common_raffle_pool_free_ticket_data>;

public sealed class C2S_common_raffle_pool_free_ticket_data : BookedData
{
    public bool ad;
}

public sealed class S2C_common_raffle_pool_free_ticket : S2CJsonProto<S2C_common_raffle_pool_free_ticket_data>;

public sealed class S2C_common_raffle_pool_free_ticket_data;

public sealed class C2S_get_common_raffle_reward : BookedC2SJsonProto<C2S_get_common_raffle_reward_data>;

public sealed class C2S_get_common_raffle_reward_data : BookedData;

public sealed class S2C_get_common_raffle_reward : S2CJsonProto<S2C_get_common_raffle_reward_data>;

public sealed class S2C_get_common_raffle_reward_data;
