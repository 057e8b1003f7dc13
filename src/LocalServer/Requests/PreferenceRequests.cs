using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The player's record. The game changes it and uploads the changed members.</summary>
internal static class PreferenceRequests
{
    private const int Achievement = 2;
    private const string Shares = "Have_N_share";
    private const int SmallMember = 4 * 1024;
    private const int MaxRecordSize = 512 * 1024;

    private static readonly Dictionary<string, Type> Members = typeof(Preferences)
        .GetFields(BindingFlags.Public | BindingFlags.Instance).ToDictionary(field => field.Name, field => field.FieldType);

    public static void AddTo(RequestTable table)
    {
        table.Add<Dictionary<string, JsonNode>>("C2S_preferences", Upload);
        table.Add<GameData>("C2S_game_data", (call, data) => call.Player.DataVersion = data.data_ver);
    }

    /// <summary>
    /// Saves the changed members. Members of a wrong type are ignored, because they would make later login answers unreadable. Answers with
    /// an error while the disk rejects writes, so that the game keeps its changes and sends them again.
    /// </summary>
    private static object? Upload(Call call, Dictionary<string, JsonNode> changes)
    {
        var accepted = new Dictionary<string, string>();
        foreach (var (name, value) in changes)
        {
            var text = JsonUtil.ToJson(value);
            if (!Members.TryGetValue(name, out var type) || !Fits(text, type) || !HasRoom(call, name, text))
            {
                call.Session.Report($"C2S_preferences: a member of {text.Length} characters does not fit the record");
                continue;
            }
            call.SetPreference(name, text);
            accepted[name] = text;
        }
        if (accepted.TryGetValue(nameof(Preferences.life), out var counts))
            NoteShare(call, counts);
        if (accepted.TryGetValue(nameof(Preferences.claim_achievements), out var achievements))
            PayTasks(call, areAchievements: true, call.Player.PaidAchievements, achievements);
        var tasks = accepted.GetValueOrDefault(nameof(Preferences.claim_dailytasks));
        if (tasks != null || accepted.ContainsKey(nameof(Preferences.date)))
            PayTasks(call, areAchievements: false, GetPaidTasks(call, accepted), tasks ?? "{}");
        return call.Server.Storage.IsSaved ? null : new Refusal(call.Errors.Server);
    }

    /// <summary>Lets the first invented friends join when the player has shared the game.</summary>
    private static void NoteShare(Call call, string counts)
    {
        var player = call.Player;
        if (player.SharedOnDay > 0 || JsonUtil.FromJson<Dictionary<string, int>>(counts)!.GetValueOrDefault(Shares) == 0)
            return;
        player.SharedOnDay = player.LoginDays;
        Friend.Welcome(call, player);
    }

    /// <summary>
    /// Returns true if the record stays below <see cref="MaxRecordSize"/>. The size is limited because every login answer contains the whole record.
    /// </summary>
    private static bool HasRoom(Call call, string name, string text) =>
        text.Length <= SmallMember || text.Length + call.Store.SizeOfPreferences(call.Uid, except: name) <= MaxRecordSize;

    private static bool Fits(string text, Type type)
    {
        try
        {
            return JsonUtil.FromJson(text, type) != null;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Returns the daily tasks that were paid on the date in the game's record. A later date starts a new list.</summary>
    private static List<int> GetPaidTasks(Call call, Dictionary<string, string> changes)
    {
        var date = Read(nameof(Preferences.date));
        var player = call.Player;
        if (string.CompareOrdinal(date, player.PaidTasksDate) > 0 && date != Read(nameof(Preferences.replacedDate)))
            player.PaidTasks = [];
        player.PaidTasksDate = date;
        return player.PaidTasks;

        string Read(string name) => changes.GetValueOrDefault(name) ?? call.Store.ReadPreference(call.Uid, name) ?? "";
    }

    /// <summary>Pays claimed tasks that were not paid yet. An achievement is paid once, a daily task once a day.</summary>
    private static void PayTasks(Call call, bool areAchievements, List<int> paid, string text)
    {
        var claims = JsonUtil.FromJson<Dictionary<string, Dictionary<string, TaskReward>>>(text)!;
        foreach (var task in Tables.Rows("Task").Where(task => (int)task["type"]! == Achievement == areAchievements))
        {
            var id = (int)task["id"]!;
            var claimed = claims.GetValueOrDefault((string)task["taskKey"]!);
            if (claimed?.ContainsKey(task["value"]!.ToJsonString()) != true || paid.Contains(id))
                continue;
            paid.Add(id);
            Wallet.Pay(call, call.Player, (int)task["rewardType"]!, (int)task["reward"]!, "Task");
        }
    }
}
