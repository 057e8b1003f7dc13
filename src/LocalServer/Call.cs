using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Tells the player why a request is refused. Thrown, it undoes what the request changed; returned, it keeps it.</summary>
internal sealed class Refusal(string text, object? details = null) : Exception(text)
{
    public object? Details { get; } = details;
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
                raffle = (json.Length > 0 ? JsonUtil.FromJson<RaffleState>(json)! : new RaffleState(), json);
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
        MendTimes(state);
        players[uid] = (state, json);
        return state;
    }

    /// <summary>How many days the player could have come on, by the present clock.</summary>
    public int PossibleDays(PlayerState player) =>
        Date.DayNumber - DateOf(player.RegisteredAt).DayNumber + 1;

    /// <summary>The day for which a claim counts: who made it just before midnight can make that of the next day too.</summary>
    public DateOnly DayOf(BookedData claim) => claim.time is > 0 and var time && time < Seconds ? DateOf(time) : Date;

    private DateOnly DateOf(long seconds) => DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeSeconds(seconds).ToOffset(Now.Offset).DateTime);

    /// <summary>Moves times and days that lie ahead to the present, because the clock was ahead when they were stored.</summary>
    private void MendTimes(PlayerState state)
    {
        state.RegisteredAt = Math.Min(state.RegisteredAt, Seconds);
        state.Tickets.LastVideoAt = Math.Min(state.Tickets.LastVideoAt, Seconds);
        state.Trial.last_ad_time = Math.Min(state.Trial.last_ad_time, Seconds);
        state.Timers = [.. state.Timers.Select(timer => timer.Start > Seconds ? timer with { Start = Seconds } : timer)];
        if (state.Verify is { } sent)
            state.Verify = sent with { Until = Math.Min(sent.Until, Seconds + Settings.VerifyCode.Seconds) };
        var day = state.Today.Date;
        if (SteadyTime.BeginDay(ref day, Date))
            state.Today = new DayState();
        state.Today.Date = day;
        state.LastLoginDate = Earlier(state.LastLoginDate, day);
        state.LastCheckIn = Earlier(state.LastCheckIn, day);

        static DateOnly Earlier(DateOnly one, DateOnly other) => one < other ? one : other;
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
        // Earlier versions noted no request.
        if (booked.Contains(entry) || booked.Contains(name))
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

    /// <summary>Tells all games of a player what they did not ask for, after the answer unless it must come first.</summary>
    public void Tell(string type, object data, bool first = false, string? to = null) =>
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

        early.ForEach(Post);
        if (answer != null)
            server.Post(new Letter(Session, answer, IsAwaited: true));
        late.ForEach(Post);
    }

    private void Post(Push push)
    {
        foreach (var receiver in server.FindOnline(push.Uid)?.Sessions ?? [])
            server.Post(new Letter(receiver, push.Answer, IsAwaited: false));
    }
}
