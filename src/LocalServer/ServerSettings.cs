using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The server's texts, prices, prizes and invented people, from content/Server/settings.json.</summary>
public sealed class ServerSettings
{
    public bool GiftsSwitch { get; set; }
    public int StartCredit { get; set; }
    public double GiftsCreditExchangeRate { get; set; }

    /// <summary>The share of chances for an interstitial that the game takes, in percent.</summary>
    public double IDP { get; set; }

    /// <summary>Without one, that of the player's language counts.</summary>
    public string? Country { get; set; }

    /// <summary>No store stands behind this server, so that by itself it confirms no purchase.</summary>
    public bool ConfirmsPurchases { get; set; }

    /// <summary>A folder that everybody on this machine may read from this server's web address.</summary>
    public string? SharedFolder { get; set; }
    public string[] Greetings { get; set; } = [];

    /// <summary>An error that ends every login, to see what a game makes of it; its data may hold "must_delay" or "update".</summary>
    public LoginRefusal? LoginRefusal { get; set; }
    public TimerLimits Timers { get; set; } = new(0, 0);
    public VerifyRules VerifyCode { get; set; } = new(0, 0, 0, "");
    public ErrorTexts Errors { get; set; } = new();
    public InventedFriend[] Friends { get; set; } = [];
    public int WakeupCredit { get; set; }
    public RaffleRules Raffle { get; set; } = new(0, 0, 0, 0, []);
    public JsonObject Gifts { get; set; } = [];
    public JsonObject Conf { get; set; } = [];

    /// <summary>The shipped settings; a file "server.json" in the home folder replaces the members that it names.</summary>
    public static ServerSettings Load(string? home = null, Action<string>? log = null)
    {
        var shipped = ServerContent.Read("Server/settings.json").AsObject();
        var own = home == null ? null : Path.Combine(home, "server.json");
        try
        {
            if (File.Exists(own))
            {
                var changed = shipped.DeepClone().AsObject();
                foreach (var member in typeof(ServerSettings).GetProperties().Where(member => !shipped.ContainsKey(member.Name)))
                    changed[member.Name] = null;
                Merge(changed, JsonNode.Parse(File.ReadAllText(own))!.AsObject());
                var settings = Read(changed);
                foreach (var name in FindUnread(changed, settings))
                    log?.Invoke($"{Path.GetFileName(own)} names a setting that does not exist: {name}");
                // A mistake in there must show now and not in the middle of a game.
                _ = new OperationConf(settings.Conf);
                return settings;
            }
        }
        catch (Exception error)
        {
            log?.Invoke($"The settings in {Path.GetFileName(own)} are ignored: {error.Message}");
        }
        return Read(shipped);
    }

    /// <summary>The members of a file that are no settings, with what they lie in.</summary>
    internal static IEnumerable<string> FindUnread(JsonObject file, ServerSettings settings)
    {
        return In(file, JsonNode.Parse(JsonUtil.ToJson(settings)), "").Distinct();

        static IEnumerable<string> In(JsonNode? given, JsonNode? read, string place) => given switch
        {
            JsonObject members => members.Where(static member => member.Value != null).SelectMany(member => read?[member.Key] is { } known
                ? In(member.Value, known, $"{place}{member.Key}.") : [place + member.Key]),
            JsonArray items => items.SelectMany((item, i) => In(item, read![i], place)),
            _ => [],
        };
    }

    private static ServerSettings Read(JsonObject tree) => JsonUtil.FromJson<ServerSettings>(JsonUtil.ToJson(tree))!;

    private static void Merge(JsonObject settings, JsonObject changes)
    {
        foreach (var (given, value) in changes)
        {
            var name = Find(settings, given) ?? given;
            if (value is JsonObject inner && settings[name] is JsonObject known)
                Merge(known, inner);
            else
                settings[name] = value?.DeepClone();
        }
    }

    /// <summary>Whoever writes by hand may take small letters for large ones.</summary>
    private static string? Find(JsonObject settings, string name) =>
        settings.Select(static member => member.Key).FirstOrDefault(known => known.Equals(name, StringComparison.OrdinalIgnoreCase));
}

public sealed record LoginRefusal(string Err, JsonObject? Data);

public sealed record TimerLimits(int MinTimeout, int MaxCount);

public sealed record VerifyRules(int Seconds, int Tries, int Repeat, string Text);

public sealed record InventedFriend(string Id, string Nick, string Code, int FromDay, int Online, bool Asleep);

public sealed record RaffleRules(int Pool, double SimulatedTicketsPerMinute, int Countdown, int History, InventedWinner[] Winners);

public sealed record InventedWinner(string Name, string Country);

/// <summary>What a player reads when the server refuses something.</summary>
public sealed class ErrorTexts
{
    public string Server { get; set; } = "Server error";
    public string NotKept { get; set; } = "";
    public string UnknownPlayer { get; set; } = "";
    public string Damaged { get; set; } = "";
    public string DiskFull { get; set; } = "";
    public string NotEnoughCredit { get; set; } = "";
    public string NotEnoughCash { get; set; } = "";
    public string UnknownItem { get; set; } = "";
    public string AlreadyClaimed { get; set; } = "";
    public string NotYet { get; set; } = "";
    public string SaleClosed { get; set; } = "";
    public string OwnCode { get; set; } = "";
    public string UnknownCode { get; set; } = "";
    public string AlreadyInvited { get; set; } = "";
    public string NotEnoughFriends { get; set; } = "";
    public string WrongCode { get; set; } = "";
    public string OldCode { get; set; } = "";
    public string WrongNumber { get; set; } = "";
    public string WrongAmount { get; set; } = "";
    public string TooManyTimers { get; set; } = "";
}
