namespace Quillmoor.Protocol;

public sealed class C2S_create_order : C2SJsonProto<C2S_create_order_data>
{
    public C2S_create_order() => data = new();
}

public sealed class C2S_create_order_data
{
    public int gift_conf_id;
    public string? type;
    public string? currency;
    public float amount;
    public string? redeem_email;
    public float cost;
    public string? cost_type;
}

public sealed class S2C_create_order : S2CJsonProto<S2C_create_order_data>;

public sealed class S2C_create_order_data
{
    public int status;
    public string? err;
}

public sealed class C2S_get_order : C2SJsonProto<C2S_get_order_data>
{
    public C2S_get_order() => data = new();
}

public sealed class C2S_get_order_data
{
    public int id;
    public string? type;
    public string? state;
    public int gift_conf_id;
    public int all;
}

public sealed class S2C_get_order : S2CJsonProto<S2C_get_order_data>;

public sealed class S2C_get_order_data
{
    public int status;
    public string? err;
    public List<GiftOrderData>? order_list;
}

public class GiftOrderData
{
    public int id;
    public string? type;
    public string? currency;
    public float amount;
    public float cost;
    public string? cost_type;
    public string? state;
    public int gift_conf_id;
    public string? gift_code;
    public string? create_time;
}

public sealed class C2S_update_order_state : C2SJsonProto<C2S_update_order_state_data>
{
    public C2S_update_order_state() => data = new();
}

public sealed class C2S_update_order_state_data
{
    public List<C2S_order_update_data>? id_list;
}

public sealed class C2S_order_update_data
{
    public int id;
    public string? state;
}

public sealed class S2C_update_order_state : S2CJsonProto<S2C_update_order_state_data>;

public sealed class S2C_update_order_state_data
{
    public List<S2C_order_update_data>? id_list;
}

public sealed class S2C_order_update_data
{
    public int id;
    public string? err;
}

public sealed class C2S_iap_verify_token : C2SJsonProto<C2S_iap_verify_token_data>
{
    public C2S_iap_verify_token() => data = new();
}

public sealed class C2S_iap_verify_token_data
{
    public string? purchaseData;
    public string? dataSignature;
    public string? packageName;
}

public sealed class S2C_iap_verify_token : S2CJsonProto<S2C_iap_verify_token_data>;

public sealed class S2C_iap_verify_token_data
{
    public int status;
    public string? purchase_token;
    public int consumption_state;
}

public sealed class C2S_consume_IAP_item : C2SJsonProto<C2S_consume_IAP_item_data>;

public sealed class C2S_consume_IAP_item_data
{
    public string? order_id;
    public string? productId;
    public int count;
}

public sealed class S2C_consume_IAP_item : S2CJsonProto<S2C_consume_IAP_item_data>;

public sealed class S2C_consume_IAP_item_data
{
    public string? productId;
    public int count;
    public int status;
}

public sealed class C2S_pay_activity_people_count : C2SJsonProto<C2S_pay_activity_people_count_data>
{
    public C2S_pay_activity_people_count() => data = new();
}

public sealed class C2S_pay_activity_people_count_data;

public sealed class S2C_pay_activity_people_count : S2CJsonProto<S2C_pay_activity_people_count_data>;

public sealed class S2C_pay_activity_people_count_data
{
    public int people_count;
}

public sealed class C2S_update_pay_activity_stats : C2SJsonProto<C2S_update_pay_activity_stats_data>
{
    public C2S_update_pay_activity_stats() => data = new();
}

public sealed class C2S_update_pay_activity_stats_data;

public sealed class S2C_update_pay_activity_stats : S2CJsonProto<S2C_update_pay_activity_stats_data>;

public sealed class S2C_update_pay_activity_stats_data
{
    public int is_paid;
}

/// <summary>An item that the player has bought. Times are Unix seconds.</summary>
public sealed class IAPItem
{
    public string? platform;
    public string? id;
    public string? order_id;
    public string? name;
    public int count;
    public long start_time;

    [MayBeInFuture]
    public long expire_time;
}

/// <summary>The result of a purchase.</summary>
public sealed class PurchaseIAPItem
{
    public bool status;
    public IAPItem? IAPItem;
}

/// <summary>A purchase in the format of the store.</summary>
public sealed class PurchaseData
{
    public string? orderId;
    public string? packageName;
    public string? productId;
    public long purchaseTime;
    public int purchaseState;
    public string? purchaseToken;
    public bool autoRenewing;
}

/// <summary>A purchase with the store's signature, which the server checks.</summary>
public sealed class IapPurchaseData
{
    public string? purchaseData;
    public string? dataSignature;
    public string? packageName;
}

/// <summary>Products whose details the game requests from the store.</summary>
public sealed class ProductDetailsData
{
    public List<string> iap_list = [];
    public List<string> subs_list = [];
}
