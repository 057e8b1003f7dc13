using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Tells the player why a request is refused. Thrown, it undoes what the request changed; returned, it keeps it.</summary>
internal sealed class Refusal(string text, object? details = null) : Exception(text)
{
    public object? Details { get; } = details;
}

/// <summary>How a game learns of balances that its request has changed.</summary>
internal enum InfoNotice
{
    AfterAnswer,
    BeforeAnswer,

    /// <summary>The answer contains them.</summary>
    InAnswer,
}

/// <summary>One request at work: whatever it changes is written together at its end, or not at all.</summary>
internal sealed class Call(GameServer server, ClientSession? session, string? uid, string request = "")
{
    private const int LongestName = 64;
    private const int KeptNames = 200;
    private const int MostNames = 2000;

    private readonly Dictionary<string, (PlayerState State, string Before)> players = [];
    private readonly List<(string Uid, string Name, string Value)> preferences = [];
    private readonly List<Push> early = [];
    private readonly List<Push> late = [];
    private readonly Dictionary<PlayerState, HashSet<string>> changedInfo = [];
    private (RaffleState State, string Before)? raffle;

    private sealed record Push(string Uid, Answer Answer);

    public GameServer Server => server;
    public ServerSettings Settings => server.Settings;
    public ErrorTexts Errors => server.Settings.Errors;
    public Conf Conf => server.Conf.Values;
    public Random Random => server.Random;
    public PlayerStore Store => server.Store;
    public ClientSession Session => session!;
    public string Uid => uid!;
    public DateTimeOffset Now { get; } = server.Now;
    public long Seconds => Now.ToUnixTimeSeconds();
    public DateOnly Date => DateOnly.FromDateTime(Now.DateTime);

    /// <summary>The player who asks.</summary>
    public PlayerState Player => Open(Uid) ?? throw new InvalidOperationException("The player's data is gone");

    public OnlinePlayer? Online => uid == null ? null : server.FindOnline(uid);

    public RaffleState Raffle
    {
        get
        {
            if (raffle == null)
            {
                var json = Store.ReadWorld("raffle") ?? "";
                var state = json.Length > 0 ? JsonUtil.FromJson<RaffleState>(json)! : new RaffleState();
                FutureTimes.Fix(state, Seconds);
                raffle = (state, json);
            }
            return raffle.Value.State;
        }
    }

    public PlayerState? Open(string uid)
    {
        if (players.TryGetValue(uid, out var known))
            return known.State;
        if (Store.ReadPlayer(uid) is not { } json)
            return null;
        var state = JsonUtil.FromJson<PlayerState>(json)!;
        EarlierVersions.CountDays(state);
        FixFutureTimes(state);
        players[uid] = (state, json);
        return state;
    }

    /// <summary>Returns true for a claim that was made before midnight and arrives after it. It counts for the day before.</summary>
    public bool IsLate(BookedData claim) =>
        claim.time is > 0 and var time && DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeSeconds(time).ToOffset(Now.Offset).DateTime) < Date;

    /// <summary>Corrects times that were stored while the system clock was ahead. A new date resets the daily counters.</summary>
    private void FixFutureTimes(PlayerState state)
    {
        FutureTimes.Fix(state, Seconds);
        if (state.Verify is { } sent)
            state.Verify = sent with { Until = Math.Min(sent.Until, Seconds + Settings.VerifyCode.Seconds) };
        (var isNew, var last, var replaced) = SteadyTime.CountDay(state.Today.Date, state.ReplacedDate, Date);
        if (isNew)
        {
            state.Today = new DayState();
            state.DayNumber++;
        }
        (state.Today.Date, state.ReplacedDate) = (last, replaced);
    }

    public PlayerState Create(PlayerState state)
    {
        players[state.Uid] = (state, "");
        return state;
    }

    /// <summary>The region of the player's language, unless the settings name a country for all.</summary>
    public string CountryOf(PlayerState player) =>
        Settings.Country ?? player.Lang.Split('_', '-')[1..].LastOrDefault(part => part.Length == 2)?.ToUpperInvariant() ?? "US";

    public void SetPreference(string name, string value) => preferences.Add((Uid, name, value));

    /// <summary>The request is booked once, so that it may take something.</summary>
    public bool IsBookedOnce { get; private set; }

    /// <summary>Whether this was booked before under its name. Otherwise it counts as booked once the request is done.</summary>
    public bool IsRepeated(string? name)
    {
        IsBookedOnce = true;
        if (name is not { Length: > 0 and <= LongestName })
            return false;
        var booked = Player.Booked;
        var entry = request + " " + name;
        if (booked.Contains(entry) || EarlierVersions.IsBooked(Player, name))
            return true;
        booked.Add(entry);
        if (booked.Count(IsPassing) > KeptNames || booked.Count > MostNames)
            booked.RemoveAt(Math.Max(0, booked.FindIndex(IsPassing)));
        return false;
    }

    /// <summary>A name that was drawn for one payment. All others name what can be had only once, and count for good.</summary>
    private static bool IsPassing(string entry) => Guid.TryParseExact(entry.AsSpan(entry.IndexOf(' ') + 1), "N", out _);

    /// <summary>Refuses the request unless this holds.</summary>
    public static void Require(bool holds, string otherwise)
    {
        if (!holds)
            throw new Refusal(otherwise);
    }

    /// <summary>When the player's games are told of changed balances.</summary>
    public InfoNotice InfoNotice { get; set; }

    /// <summary>Notes that members of a player's basic block have changed, such as a balance. His games are told at the end of the request.</summary>
    public void NoteChange(PlayerState player, params ReadOnlySpan<string> members)
    {
        if (!changedInfo.TryGetValue(player, out var changed))
            changedInfo[player] = changed = [];
        foreach (var member in members)
            changed.Add(member);
    }

    /// <summary>Sends a message to all games of a player, after the answer unless it must come first.</summary>
    public void Notify(string type, object data, bool first = false, string? to = null) =>
        (first ? early : late).Add(new Push(to ?? Uid, new Answer(0, type, null, data)));

    /// <summary>Writes what has changed and, around the answer if there is one, queues what is to be told.</summary>
    public void Keep(Answer? answer = null)
    {
        var hasChanged = preferences.Count > 0;
        foreach (var (state, before) in players.Values)
        {
            if (server.FindOnline(state.Uid) is { } online)
                online.NextTimer = TimerRequests.NextEnd(state);
            var json = JsonUtil.ToJson(state);
            if (json == before)
                continue;
            Store.WritePlayer(state.Uid, state.Aid, state.InviteCode, json);
            hasChanged = true;
        }
        foreach (var (owner, name, value) in preferences)
            Store.WritePreference(owner, name, value);
        if (raffle is var (draw, old) && JsonUtil.ToJson(draw) is var now && now != old)
            Store.WriteWorld("raffle", now);
        if (hasChanged)
            Store.WriteWorld("time", JsonUtil.ToJson(Seconds));

        NotifyChanges();
        early.ForEach(Post);
        if (answer != null)
            server.Post(new Letter(Session, answer, IsAwaited: true));
        late.ForEach(Post);
    }

    private void NotifyChanges()
    {
        if (InfoNotice == InfoNotice.InAnswer)
            return;
        foreach (var (player, changed) in changedInfo)
        {
            var all = InfoBlocks.Basic(this, player);
            var basic = new JsonObject(changed.Select(name => KeyValuePair.Create(name, all[name]?.DeepClone())));
            Notify("S2C_info", new JsonObject { ["basic"] = basic }, InfoNotice == InfoNotice.BeforeAnswer, player.Uid);
        }
    }

    private void Post(Push push)
    {
        foreach (var receiver in server.FindOnline(push.Uid)?.Sessions ?? [])
            server.Post(new Letter(receiver, push.Answer, IsAwaited: false));
    }
}
