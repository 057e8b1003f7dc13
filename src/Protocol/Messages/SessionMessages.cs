namespace Quillmoor.Protocol;

public sealed class C2S_heartbeat : C2SJsonProto<C2S_heartbeat_data>;

public sealed class C2S_heartbeat_data;

public sealed class S2C_heartbeat : S2CJsonProto<S2C_heartbeat_data>;

public sealed class S2C_heartbeat_data
{
    public long time;
}

public sealed class C2S_reg_login : C2SJsonProto<C2S_reg_login_data>;

public sealed class C2S_reg_login_data
{
    public string ver = "1.1.0";
    public string? pg;
    public int ver_code;
    public bool d = true;
    public bool relogin;
    public string? conf_hash;
    public Info? info;
    public CryptInfo? crypt_info;
    public List<string>? network_config;
    public bool game_settings;
    public GameSettingsReqInfo? game_settings_info;
    public List<string>? extra_fields;
}

public sealed class Info
{
    public string? pg;
    public string? ver;
    public int ver_code;
    public int sdk_int;
    public string? lang;
    public string? dev_fac;
    public string? dev_model;
    public string? network;
    public string? resolution;
    public string? channel;
    public int root;
    public string? imsi;
    public int tz;
    public string? os_ver;
}

public sealed class CryptInfo
{
    public string? uid;
    public string? aid;
    public string? umid;
    public string? idfa;
    public Dictionary<string, string>? ids;
    public string? hash;
    public bool crack_conf;
    public string? rc;
}

public sealed class GameSettingsReqInfo
{
    public string? hash;
    public bool zip;
}

public sealed class S2C_reg_login : S2CJsonProto<S2C_reg_login_data>
{
    /// <summary>Number of successful logins since the start of the game. Set by the game.</summary>
    public int sequenceNumber;
}

public sealed class S2C_reg_login_data
{
    public string type = "";
    public int invite_count;
    public double must_delay;
    public string? cfc;
    public string? uid;
    public int login_cnt;
    public int login_days;
    public string ip_country = "";
    public string country = "";
    public string? rc;
    public string? rating_ui;
    public Update? update;
    public string? ui;
    public string? unlock_game;
    public bool b;
    public string? invite_code;
    public long now;
    public long reg_time;
    public long last_login_time;
    public long last_logout_time;
    public Basic? basic;
    public Personal? personal;
    public Preferences? preferences;
    public GameData? game_data;
    public double gifts_credit_exchange_rate;
    public double tz;
    public bool need_app_list;
    public InviteWakeup? invite_wakeup;
    public string? conf_hash;
    public Conf? conf;
    public string? game_settings_url;
    public GameSettingsInfo? game_settings_info;
    public S2C_info_data? extra_fields;
}

public sealed class C2S_verify_token : C2SJsonProto<C2S_verify_token_data>
{
    public void InitData() => data = new();
}

public sealed class C2S_verify_token_data
{
    public string? orderId;
    public string? packageName;
    public string? productId;
    public string? purchaseToken;
}

public sealed class S2C_verify_token : S2CJsonProto<S2C_verify_token_data>;

public sealed class S2C_verify_token_data
{
    public int status;
    public IAPItem? IAP_item;
}

public sealed class C2S_get_verify_code : C2SJsonProto<C2S_get_verify_code_data>;

public sealed class C2S_get_verify_code_data
{
    public string? phone_number;
}

public sealed class S2C_get_verify_code : S2CJsonProto<S2C_get_verify_code_data>;

public sealed class S2C_get_verify_code_data
{
    public int status;
}

public sealed class C2S_verify_code : C2SJsonProto<C2S_verify_code_data>;

public sealed class C2S_verify_code_data
{
    public string? phone_number;
    public string? code;
}

public sealed class S2C_verify_code : S2CJsonProto<S2C_verify_code_data>;

public sealed class S2C_verify_code_data
{
    public int status;
}

/// <summary>Requests blocks of the player's information by these names.</summary>
public sealed class C2S_info : C2SJsonProto<C2S_info_data>
{
    public const string basic = nameof(basic);
    public const string credits = nameof(credits);
    public const string msgs = nameof(msgs);
    public const string gifts = nameof(gifts);
    public const string personal = nameof(personal);
    public const string invite = nameof(invite);
    public const string share_tasks = nameof(share_tasks);
    public const string invite_wakeup = nameof(invite_wakeup);
    public const string rank_commision = nameof(rank_commision);
    public const string redeem_cashes = nameof(redeem_cashes);
    public const string SPEC_COINs = nameof(SPEC_COINs);
    public const string SPEC_COIN_records = nameof(SPEC_COIN_records);
    public const string games = nameof(games);
}

public sealed class C2S_info_data
{
    public List<string> fields = [];
}

public sealed class S2C_info : S2CJsonProto<S2C_info_data>;

public sealed class C2S_set_personal : C2SJsonProto<C2S_set_personal_data>
{
    public void SetData(Personal personal) => data = new()
    {
        nick = personal.nick,
        sex = personal.sex,
        icon = personal.icon,
        mobile = personal.mobile,
        email = personal.email,
        firebase_token = personal.firebase_token,
    };
}

public sealed class C2S_set_personal_data
{
    public string? nick;
    public string? icon;
    public string? sex;
    public string? mobile;
    public string? email;
    public string? firebase_token;
}

public sealed class S2C_set_personal : S2CJsonProto<object>;

public sealed class S2C_except : S2CJsonProto<object>;

public sealed class S2C_unlogined : S2CJsonProto<object>;
