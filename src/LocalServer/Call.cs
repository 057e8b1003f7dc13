using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Refuses a request and shows the player a text. If it is thrown, the request's changes are discarded. If it is returned, they are saved.</summary>
internal sealed class Refusal(string text, object? details = null) : Exception(text)
{
    public object? Details { get; } = details;
}

/// <summary>Defines how the game is notified of balances that its request has changed.</summary>
internal enum InfoNotice
{
    AfterAnswer,
    BeforeAnswer,

    /// <summary>The answer contains the balances.</summary>
    InAnswer,
}

/// <summary>The data of one request while it is processed. All changes are saved together at the end.</summary>
internal sealed class Call(GameServer server, ClientSession? session, string? uid, string request = "")
{
    private const int MaxNameLength = 64;
    private const int MaxPaymentIds = 200;
    private const int MaxNames = 2000;

    private readonly Dictionary<string, (PlayerState State, string Before)> players = [];
    private readonly List<(string Uid, string Name, string Value)> preferences = [];
    private readonly List<Notification> early = [];
    private readonly List<Notification> late = [];
    private readonly Dictionary<PlayerState, HashSet<string>> changedInfo = [];
    private (RaffleState State, string Before)? raffle;

    private sealed record Notification(string Uid, Answer Answer);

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

    public PlayerState Player => Open(Uid) ?? throw new InvalidOperationException("The player's data is missing");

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

    /// <summary>Reads a player's data, or returns null if there is none. Changes of the result are saved at the end of the request.</summary>
    public PlayerState? Open(string uid)
    {
        if (players.TryGetValue(uid, out var known))
            return known.State;
        if (Store.ReadPlayer(uid) is not { } json)
            return null;
        var state = JsonUtil.FromJson<PlayerState>(json)!;
        EarlierVersions.CountDays(state);
        EarlierVersions.KeepFriends(state);
        FixFutureTimes(state);
        players[uid] = (state, json);
        return state;
    }

    /// <summary>Returns true for a claim that was made before midnight and arrives after it. It counts for the day before.</summary>
    public bool IsLate(BookedData claim) =>
        claim.time > 0 && claim.time < new DateTimeOffset(Now.Date, Now.Offset).ToUnixTimeSeconds();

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

    /// <summary>Adds a player.</summary>
    public PlayerState Create(PlayerState state)
    {
        players[state.Uid] = (state, "");
        return state;
    }

    /// <summary>Returns the player's country: that of the settings, or the region of the player's language.</summary>
    public string CountryOf(PlayerState player) =>
        Settings.Country ?? player.Lang.Split('_', '-')[1..].LastOrDefault(part => part.Length == 2)?.ToUpperInvariant() ?? "US";

    /// <summary>Changes a member of the record that the game uploads.</summary>
    public void SetPreference(string name, string value) => preferences.Add((Uid, name, value));

    /// <summary>True if the request is processed only once, even if it arrives several times. Only such a request may charge a price.</summary>
    public bool IsBookedOnce { get; private set; }

    /// <summary>Returns true if a payment with this name was already processed. Otherwise, stores the name.</summary>
    public bool IsRepeated(string? name)
    {
        IsBookedOnce = true;
        if (name is not { Length: > 0 and <= MaxNameLength })
            return false;
        var booked = Player.Booked;
        var entry = request + " " + name;
        if (booked.Contains(entry) || EarlierVersions.IsBooked(Player, name))
            return true;
        booked.Add(entry);
        if (booked.Count(IsPaymentId) > MaxPaymentIds || booked.Count > MaxNames)
            booked.RemoveAt(Math.Max(0, booked.FindIndex(IsPaymentId)));
        return false;
    }

    /// <summary>
    /// Returns true for a random name (a GUID), which belongs to one payment. These are removed first when the list is full. Other names
    /// mark rewards that can be claimed only once.
    /// </summary>
    private static bool IsPaymentId(string entry) => Guid.TryParseExact(entry.AsSpan(entry.IndexOf(' ') + 1), "N", out _);

    /// <summary>Refuses the request if the condition is false.</summary>
    public static void Require(bool condition, string refusal)
    {
        if (!condition)
            throw new Refusal(refusal);
    }

    /// <summary>Defines when the members that were passed to <see cref="NoteChange"/> are sent.</summary>
    public InfoNotice InfoNotice { get; set; }

    /// <summary>Reports that members of a player's basic block have changed, such as a balance. They are sent at the end of the request.</summary>
    public void NoteChange(PlayerState player, params ReadOnlySpan<string> members)
    {
        if (!changedInfo.TryGetValue(player, out var changed))
            changedInfo[player] = changed = [];
        foreach (var member in members)
            changed.Add(member);
    }

    /// <summary>Sends a message to all games of a player, after the answer unless it must come first.</summary>
    public void Notify(string type, object data, bool first = false, string? to = null) =>
        (first ? early : late).Add(new Notification(to ?? Uid, new Answer(0, type, null, data)));

    /// <summary>Saves the changes, then queues the answer and the notifications. They are sent when the changes are on the disk.</summary>
    public void Complete(Answer? answer = null)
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
            server.Post(new OutgoingMessage(Session, answer, IsAwaited: true));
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

    private void Post(Notification notification)
    {
        foreach (var receiver in server.FindOnline(notification.Uid)?.Sessions ?? [])
            server.Post(new OutgoingMessage(receiver, notification.Answer, IsAwaited: false));
    }
}
