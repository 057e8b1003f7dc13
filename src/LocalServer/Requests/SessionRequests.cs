using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Login, heartbeat and the player's personal details.</summary>
internal static class SessionRequests
{
    private const int MaxPlayers = 500;
    private const int MaxIdLength = 64;

    /// <summary>The length from which an aid is a random key. Shorter ones can be guessed and do not open an account.</summary>
    private const int MinKeyLength = 32;
    private const int UnreadableDelay = 10;
    private const int MaxDetailLength = 500;
    private const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    private const int CodeLength = 7;

    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_heartbeat_data>((call, _) => new S2C_heartbeat_data { time = call.Seconds });
        table.Add<C2S_reg_login_data>(Login);
        table.Add<C2S_info_data>((call, data) => InfoBlocks.Build(call, call.Player, data.fields ?? []));
        table.Add<C2S_set_personal_data>(SetPersonal);
        table.Add<C2S_get_verify_code_data>(GetVerifyCode);
        table.Add<C2S_verify_code_data>(VerifyCode);
        table.Add<C2S_broadcast_data>(EchoBroadcast);
    }

    /// <summary>Saves the time when the player's last connection ends.</summary>
    public static void Leave(Call call)
    {
        call.Player.LastLogoutAt = call.Seconds;
        call.Player.Trial.valid_online_time = InfoBlocks.OnlineSeconds(call, call.Player);
    }

    public static void WarnNotSaved(Call call) => call.Notify("S2C_broadcast", Broadcast(NotSavedText(call)));

    private static string NotSavedText(Call call) => call.Server.Storage.IsDiskFull ? call.Errors.DiskFull : call.Errors.NotKept;

    private static JsonObject Login(Call call, C2S_reg_login_data data)
    {
        if (call.Settings.LoginRefusal is { } refusal)
            throw new Refusal(refusal.Err, refusal.Data);
        var player = FindPlayer(call, data.crypt_info);
        var lastLogin = player.LastLoginAt;
        if (player.LastLoginDay < player.DayNumber)
            player.LoginDays++;
        if (!data.relogin || player.LoginCount == 0)
            player.LoginCount++;
        Friend.PayForNew(call, player);
        player.LastLoginDay = player.DayNumber;
        player.LastLoginAt = call.Seconds;
        if (data.info?.lang is { Length: > 0 and <= 16 } lang)
            player.Lang = lang;
        if (FindGreeting(call, data, isNew: lastLogin == 0) is { } greeting)
            call.Notify("S2C_broadcast", Broadcast(greeting), to: player.Uid);

        call.InfoNotice = InfoNotice.InAnswer;
        var answer = new JsonObject
        {
            ["uid"] = player.Uid,
            ["invite_code"] = player.InviteCode,
            ["now"] = call.Seconds,
            ["login_cnt"] = player.LoginCount,
            ["login_days"] = player.LoginDays,
            ["reg_time"] = player.RegisteredAt,
            ["last_login_time"] = lastLogin,
            ["last_logout_time"] = player.LastLogoutAt,
            ["country"] = call.CountryOf(player),
            ["ip_country"] = call.CountryOf(player),
            ["b"] = false,
            ["basic"] = InfoBlocks.Basic(call, player),
            ["personal"] = JsonUtil.ToJsonObject(player.Personal),
            ["gifts_credit_exchange_rate"] = call.Settings.GiftsCreditExchangeRate,
            ["conf_hash"] = call.Server.Conf.Hash,
            ["extra_fields"] = InfoBlocks.Build(call, player, [.. data.extra_fields ?? [], "invite_wakeup"]),
        };
        if (data.conf_hash != call.Server.Conf.Hash)
            answer["conf"] = call.Server.Conf.Tree.DeepClone();
        if (player.DataVersion > 0)
            answer["game_data"] = new JsonObject { ["data_ver"] = player.DataVersion };
        var preferences = new JsonObject(call.Store.ReadPreferences(player.Uid)
            .Select(member => KeyValuePair.Create(member.Name, JsonNode.Parse(member.Value))));
        if (preferences.Count > 0)
            answer["preferences"] = preferences;

        call.Session.Enter(player.Uid);
        call.Session.IsOwner = player.Aid != null && player.Aid == call.Server.Owner?.Key;
        call.Session.Player!.KnowsTimers |= data.relogin;
        return answer;
    }

    /// <summary>Returns the most important message for a player who has logged in, or null.</summary>
    private static string? FindGreeting(Call call, C2S_reg_login_data login, bool isNew)
    {
        if (!call.Server.Storage.IsSaved)
            return NotSavedText(call);
        if (isNew && IsId(login.crypt_info?.uid))
            return call.Errors.UnknownPlayer;
        if (login.relogin)
            return null;
        if (call.Server.Storage.Health == StoreHealth.Damaged)
            return call.Errors.Damaged;
        return call.Settings.Greetings is { Length: > 0 } greetings ? greetings[call.Random.Next(greetings.Length)] : null;
    }

    /// <summary>
    /// Finds the account by its aid (the secret key). A uid alone opens an account only if no aid is stored for it. An unknown uid gets a new
    /// account, because a game keeps its uid even if the server has lost its data. The owner of the server gets the old account instead,
    /// even if the game has lost its uid and its aid.
    /// </summary>
    private static PlayerState FindPlayer(Call call, CryptInfo? who)
    {
        var key = IsKey(who?.aid) ? who!.aid : null;
        var owner = call.Server.Owner;
        var isOwner = key != null && key == owner?.Key;
        var ownerUid = JsonUtil.FromJson<string>(call.Store.ReadWorld(PlayerStore.OwnerName) ?? "null") ?? owner?.Uid;
        var uid = (key == null ? null : call.Store.FindByAid(key)) ?? (IsId(who?.uid) ? who!.uid : null);
        if (isOwner && (uid == null || call.Open(uid) == null))
            uid = ownerUid ?? uid;
        var player = uid == null ? null : call.Open(uid);
        var belongsToOther = IsKey(player?.Aid) ? player!.Aid != key : uid != null && uid == ownerUid;
        if (belongsToOther && !isOwner)
            (uid, player) = (null, null);
        else if (player == null && (uid ?? key) != null && call.Server.Storage.Health == StoreHealth.Unreadable)
            throw new Refusal("RELOGIN MUST DELAY", new JsonObject { ["must_delay"] = UnreadableDelay });
        player ??= Create(call, uid, isOwner);
        player.Aid = key ?? player.Aid;
        if (isOwner)
            call.Store.WriteWorld(PlayerStore.OwnerName, JsonUtil.ToJson(player.Uid));
        return player;
    }

    /// <summary>
    /// Creates an account. Refuses if there are too many, so that no program can fill the disk with them. The owner always gets one.
    /// </summary>
    private static PlayerState Create(Call call, string? uid, bool isOwner)
    {
        if (!isOwner && call.Store.CountPlayers() >= MaxPlayers)
        {
            call.Store.DeleteUnusedPlayers();
            Call.Require(call.Store.CountPlayers() < MaxPlayers, call.Errors.Server);
        }
        return call.Create(new PlayerState
        {
            Uid = uid ?? "u" + RandomNumberGenerator.GetHexString(MinKeyLength, lowercase: true),
            InviteCode = FreeInviteCode(call),
            RegisteredAt = call.Seconds,
            DayNumber = 1,
            Credit = call.Settings.StartCredit,
            Today = new DayState { Date = call.Date },
        });
    }

    private static bool IsKey(string? aid) => aid is { Length: >= MinKeyLength } && IsId(aid);

    private static bool IsId(string? text) =>
        text is { Length: > 0 and <= MaxIdLength } && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');

    /// <summary>Returns true if the text has the form of an invitation code. It may belong to a player of another server.</summary>
    public static bool IsInviteCode(string code) => code.Length == CodeLength && code.All(CodeLetters.Contains);

    private static string FreeInviteCode(Call call)
    {
        while (true)
        {
            var code = new string(call.Random.GetItems<char>(CodeLetters, CodeLength));
            if (call.Store.FindByCode(code) == null && call.Settings.Friends.All(friend => friend.Code != code))
                return code;
        }
    }

    /// <summary>Changes the details that the request contains.</summary>
    private static object? SetPersonal(Call call, C2S_set_personal_data data)
    {
        var personal = call.Player.Personal;
        personal.nick = Detail(data.nick, personal.nick);
        personal.icon = Detail(data.icon, personal.icon);
        personal.sex = Detail(data.sex, personal.sex);
        personal.mobile = Detail(data.mobile, personal.mobile);
        personal.email = Detail(data.email, personal.email);
        personal.firebase_token = Detail(data.firebase_token, personal.firebase_token);
        return null;
    }

    [return: NotNullIfNotNull(nameof(known))]
    private static string? Detail(string? given, string? known) => given is { Length: <= MaxDetailLength } ? given : known;

    private static S2C_get_verify_code_data GetVerifyCode(Call call, C2S_get_verify_code_data data)
    {
        Call.Require(data.phone_number is { Length: >= 5 and <= 20 } phone && phone.Count(char.IsAsciiDigit) >= 5, call.Errors.WrongNumber);
        var code = call.Random.Next(100_000, 1_000_000).ToString(CultureInfo.InvariantCulture);
        call.Player.Verify = new VerifyState(data.phone_number!, code, call.Seconds + call.Settings.VerifyCode.Seconds, 0);
        RepeatCode(call);
        return new S2C_get_verify_code_data { status = 200 };
    }

    /// <summary>Sends the verification code again. The code scrolls across the screen as a banner, until the player has entered it.</summary>
    public static void RepeatCode(Call call)
    {
        var sent = call.Player.Verify;
        var isAwaited = sent != null && call.Seconds < sent.Until && sent.Tries < call.Settings.VerifyCode.Tries;
        if (isAwaited)
            call.Notify("S2C_broadcast", Broadcast(string.Format(CultureInfo.InvariantCulture, call.Settings.VerifyCode.Text, sent!.Code)));
        call.Online!.NextCode = isAwaited ? call.Seconds + call.Settings.VerifyCode.Repeat : long.MaxValue;
    }

    /// <summary>Checks the code and stores the phone number. A repeated request for the same number succeeds too.</summary>
    private static object VerifyCode(Call call, C2S_verify_code_data data)
    {
        var player = call.Player;
        var sent = player.Verify;
        if (sent == null && player.Personal.mobile == data.phone_number)
            return new S2C_verify_code_data { status = 200 };
        Call.Require(sent != null && call.Seconds < sent.Until && sent.Tries < call.Settings.VerifyCode.Tries, call.Errors.OldCode);
        if (sent!.Phone != data.phone_number || sent.Code != data.code)
        {
            player.Verify = sent with { Tries = sent.Tries + 1 };
            return new Refusal(call.Errors.WrongCode);
        }
        player.Personal.mobile = data.phone_number;
        player.Verify = null;
        return new S2C_verify_code_data { status = 200 };
    }

    /// <summary>Returns the message only to its sender, because every program on this computer can log in.</summary>
    private static S2C_broadcast_data EchoBroadcast(Call call, C2S_broadcast_data data)
    {
        Call.Require(data.msg?.def is { Length: > 0 and <= MaxDetailLength }, call.Errors.UnknownItem);
        return new S2C_broadcast_data { pri = 1, msg = data.msg };
    }

    private static S2C_broadcast_data Broadcast(string text) => new() { pri = 1, msg = new BroadcastMsg { def = text } };
}
