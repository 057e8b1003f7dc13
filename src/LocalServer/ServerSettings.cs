using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Texts, prices, prizes and invented people, from content/Server/settings.json.</summary>
public sealed class ServerSettings
{
    public bool GiftsSwitch { get; set; }
    public int StartCredit { get; set; }
    public double GiftsCreditExchangeRate { get; set; }

    /// <summary>The chance that the game shows an interstitial, in percent.</summary>
    public double IDP { get; set; }

    /// <summary>The country of all players. By default it follows from each player's language.</summary>
    public string? Country { get; set; }

    /// <summary>Confirms purchases although there is no store, for tests.</summary>
    public bool ConfirmsPurchases { get; set; }

    public string[] Greetings { get; set; } = [];

    /// <summary>Refuses every login with this error, for tests. Its data can contain "must_delay" or "update".</summary>
    public LoginRefusal? LoginRefusal { get; set; }
    public TimerLimits Timers { get; set; } = new(0, 0);
    public VerifyRules VerifyCode { get; set; } = new(0, 0, 0, "");
    public ErrorTexts Errors { get; set; } = new();
    public InventedFriend[] Friends { get; set; } = [];
    public int WakeupCredit { get; set; }
    public RaffleRules Raffle { get; set; } = new(0, 0, 0, 0, []);
    public JsonObject Gifts { get; set; } = [];
    public JsonObject Conf { get; set; } = [];

    /// <summary>Returns the shipped settings. A file "server.json" in the home folder can replace single members.</summary>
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
                // Reports a mistake in the configuration now instead of at the first login.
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

    /// <summary>Returns the paths of members that are not settings, for example because of a typing error.</summary>
    internal static IEnumerable<string> FindUnread(JsonObject file, ServerSettings settings)
    {
        return In(file, JsonNode.Parse(JsonUtil.ToJson(settings)), "").Distinct();

        static IEnumerable<string> In(JsonNode? given, JsonNode? read, string path) => given switch
        {
            JsonObject members => members.Where(static member => member.Value != null).SelectMany(member => read?[member.Key] is { } known
                ? In(member.Value, known, $"{path}{member.Key}.") : [path + member.Key]),
            JsonArray items => items.SelectMany((item, i) => In(item, read![i], path)),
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

    /// <summary>Returns the setting's name in its correct spelling, or null. Ignores upper and lower case.</summary>
    private static string? Find(JsonObject settings, string name) =>
        settings.Select(static member => member.Key).FirstOrDefault(known => known.Equals(name, StringComparison.OrdinalIgnoreCase));
}

public sealed record LoginRefusal(string Err, JsonObject? Data);

public sealed record TimerLimits(int MinTimeout, int MaxCount);

public sealed record VerifyRules(int Seconds, int Tries, int Repeat, string Text);

/// <param name="FromDay">The day on which the friend joins. The player shares the game on day 1.</param>
public sealed record InventedFriend(string Id, string Nick, string Code, int FromDay, int Online, bool Asleep);

public sealed record RaffleRules(int Pool, double SimulatedTicketsPerMinute, int Countdown, int History, InventedWinner[] Winners);

public sealed record InventedWinner(string Name, string Country);

/// <summary>Texts that the server shows to the player.</summary>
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
