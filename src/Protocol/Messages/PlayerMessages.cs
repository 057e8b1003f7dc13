/*
 * Defines messages about preferences, game results, events, friends and rankings. The base
 * constructor sets type from the class name, so a message needs only a class with the right base
 * and body. C2S_user_event and C2S_user_status create their body themselves; the other requests
 * start with data null and need it assigned, which C2S_ranking_v2 does in InitData. None of the
 * requests is booked, so they carry no payment name.
 */
namespace Quillmoor.Protocol;

/// <summary>
/// The body maps member names to values, so a request can carry just the members of Preferences
/// that have changed.
/// </summary>
public sealed class C2S_preferences : C2SJsonProto<Dictionary<string, object?>>;

public sealed class S2C_preferences : S2CJsonProto<Dictionary<string, object?>>;

/// <summary>A request with the form of an answer, because servers expect that form.</summary>
public sealed class C2S_get_preference : S2CJsonProto<C2S_get_preference_data>;

/// <summary>
/// Travels in a message derived from BaseS2CJsonProto, so a test for BaseC2SJsonProto does not
/// match that request.
/// </summary>
public sealed class C2S_get_preference_data
{
    public string? uid;
}

public sealed class S2C_get_preference : S2CJsonProto<S2C_get_preference_data>;

public sealed class S2C_get_preference_data
{
    public Preferences? preferences;
}

public sealed class C2S_game_data : C2SJsonProto<Dictionary<string, object?>>;

public sealed class C2S_game_finish : C2SJsonProto<C2S_game_finish_data>;

public sealed class C2S_game_finish_data
{
    public string? game;
    public int id;
}

public sealed class S2C_game_award_times : S2CJsonProto<S2C_game_award_times_data>;

public sealed class S2C_game_award_times_data
{
    public string? game;
    public int credit;
    public int times;
}

public sealed class C2S_user_event : C2SJsonProto<C2S_user_event_data>
{
    /// <summary>
    /// Without this, setting events on a new message would fail on a null body. The events list
    /// itself still starts as null.
    /// </summary>
    public C2S_user_event() => data = new();
}

public sealed class C2S_user_event_data
{
    public int session_time;
    public List<UserEvent>? events;
}

public sealed class UserEvent
{
    public string? e;
    public int times;
}

/// <summary>
/// The object type leaves the body without a declared shape, so a caller can rely only on inherited
/// members such as err.
/// </summary>
public sealed class S2C_user_event : S2CJsonProto<object>;

public sealed class C2S_user_status : C2SJsonProto<C2S_user_status_data>
{
    public C2S_user_status() => data = new();
}

public sealed class C2S_user_status_data
{
    public List<UserStatus>? status;
}

public sealed class UserStatus
{
    public string? name;
    public string? value;
}

public sealed class S2C_user_status : S2CJsonProto<object>;

public sealed class C2S_ad_event : C2SJsonProto<C2S_ad_event_data>;

public sealed class C2S_ad_event_data
{
    public string? sdk;
    public string? type;
    public string? id;
    public string? name;
    /// <summary>
    /// The member's name is event; the @ is not part of it.
    /// </summary>
    public string? @event;
    public double revenue;
}

public sealed class C2S_adwords : C2SJsonProto<C2S_adwords_data>;

public sealed class C2S_adwords_data
{
    public string? referrer;
}

public sealed class C2S_friends_info : C2SJsonProto<C2S_friends_info_data>;

public sealed class C2S_friends_info_data
{
    public List<string>? uids;
}

public sealed class S2C_friends_info : S2CJsonProto<S2C_friends_info_data>;

public sealed class S2C_friends_info_data
{
    public string? status;
    public List<FriendInfo>? result;
}

public sealed class FriendInfo
{
    public string? uid;
    public int valid_online_time;
    public string? icon;
    public string? nick;
}

public sealed class C2S_ranking_v2 : C2SJsonProto<C2S_ranking_v2_data>
{
    /// <summary>
    /// Replaces the whole body, so set season and cnt after this call, or they are lost.
    /// InitData(true) gives the name "max_score", personal_only true, season null and cnt 0.
    /// </summary>
    public void InitData(bool personalOnly) => data = new() { name = "max_score", personal_only = personalOnly };
}

public sealed class C2S_ranking_v2_data
{
    public string? name;
    public string? season;
    public bool personal_only;
    public int cnt;
}

public sealed class S2C_ranking_v2 : S2CJsonProto<S2C_ranking_v2_data>;

public sealed class S2C_ranking_v2_data
{
    public string? name;
    public string? season;
    public int cur_season_time;
    public int next_season_time;
    public CurSeason? cur_season;
    public PreSeason? pre_season;
}

public sealed class CurSeason
{
    public string? num;
    public List<UserInfoData>? ranking;
    /// <summary>
    /// Separate from ranking, and either can be null without the other, so check both.
    /// </summary>
    public UserInfoData? personal_ranking;
}

public sealed class UserInfoData
{
    public int score;
    public int num;
    public string? name;
    public int change_num;
    public string? icon;
    public int sub_score;
    public string? uid;
}

/// <summary>
/// Unlike CurSeason, has no personal entry, so a player's own result can only be found by uid in
/// ranking.
/// </summary>
public sealed class PreSeason
{
    public string? num;
    public List<UserInfoData>? ranking;
}
