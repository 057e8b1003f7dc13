namespace Quillmoor.Protocol;

public sealed class C2S_redeem : BookedC2SJsonProto<C2S_redeem_data>;

public sealed class C2S_redeem_data : BookedData
{
    public int id;
    public string? redeem_email;
    public string? mobile;
}

public sealed class S2C_redeem : S2CJsonProto<S2C_redeem_data>;

public sealed class S2C_redeem_data;

public sealed class C2S_redeem_cash : BookedC2SJsonProto<C2S_redeem_cash_data>;

public sealed class C2S_redeem_cash_data : BookedData
{
    public double amount;
    public string? redeem_email;
    public string? mobile;
    public bool USD;
    public string? country;
    public bool paypal_trial;
}

public sealed class S2C_redeem_cash : S2CJsonProto<S2C_redeem_cash_data>;

public sealed class S2C_redeem_cash_data;

public sealed class C2S_redeem_history : C2SJsonProto<C2S_redeem_history_data>
{
    public C2S_redeem_history() => data = new();
}

public sealed class C2S_redeem_history_data
{
    public string type = "PP";
}

public sealed class S2C_redeem_history : S2CJsonProto<S2C_redeem_history_data>
{
    public S2C_redeem_history() => data = new();
}

public sealed class S2C_redeem_history_data
{
    public string? type;
    public List<SpecCoinRecordData>? records;
}

public sealed class SpecCoinRecordData
{
    public long time;
    public int status;
    public float coins;
    public double amount;
    public string? country;
    public string? currency;
}

public sealed class C2S_redeem_spec_coin : BookedC2SJsonProto<C2S_redeem_spec_coin_data>
{
    public C2S_redeem_spec_coin() => data = new();
}

public sealed class C2S_redeem_spec_coin_data : BookedData
{
    public double amount;
    public string? redeem_email;
    public string? mobile;
    public string? type;
    public string? country;
    public string? redeem_type;
    public int item_id;
    public int limit_cnt;
}

public sealed class S2C_redeem_spec_coin : S2CJsonProto<S2C_redeem_spec_coin_data>;

public sealed class S2C_redeem_spec_coin_data;

public sealed class C2S_redeem_invite : BookedC2SJsonProto<C2S_redeem_invite_data>
{
    public C2S_redeem_invite() => data = new();
}

public sealed class C2S_redeem_invite_data : BookedData
{
    public int id;
    public string? redeem_email;
}

public sealed class S2C_redeem_invite : S2CJsonProto<S2C_redeem_invite_data>;

public sealed class S2C_redeem_invite_data;

public sealed class C2S_gift_list : C2SJsonProto<C2S_gift_list_data>;

public sealed class C2S_gift_list_data
{
    public string? country;
}

public sealed class S2C_gift_list : S2CJsonProto<S2C_gift_list_data>;

public sealed class S2C_gift_list_data
{
    public List<DiamondTypeCardData>? gift_list;
}

public sealed class DiamondTypeCardData
{
    public string? provider;
    public List<GiftsData>? gifts;
}

public sealed class GiftsData
{
    public int id;
    public string? currency;
    public string? type;
    public int credit;
    public double amount;
    public int expire;
}

public sealed class C2S_gift_country : C2SJsonProto<C2S_gift_country_data>;

public sealed class C2S_gift_country_data;

public sealed class S2C_gift_country : S2CJsonProto<S2C_gift_country_data>;

public sealed class S2C_gift_country_data
{
    public List<string>? countries;
}

public sealed class S2C_push_gift_card_info : S2CJsonProto<S2C_push_gift_card_info_data>;

public sealed class S2C_push_gift_card_info_data : GiftOrderData;

public sealed class C2S_paypaltrial_reduce_time : BookedC2SJsonProto<C2S_paypaltrial_reduce_time_data>
{
    public C2S_paypaltrial_reduce_time() => data = new();
}

public sealed class C2S_paypaltrial_reduce_time_data : BookedData;

public sealed class S2C_paypaltrial_reduce_time : S2CJsonProto<S2C_paypaltrial_reduce_time_data>
{
    public S2C_paypaltrial_reduce_time() => data = new();
}

public sealed class S2C_paypaltrial_reduce_time_data
{
    public int status;
}
