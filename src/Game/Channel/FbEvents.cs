namespace Quillmoor;

public enum CreditKind
{
    Coin,
    Credit,
}

/// <summary>Events in the common format of advertising networks.</summary>
public static class FbEvents
{
    public static void LogLevelAchieved(string level) =>
        ChannelMgr.Instance.SendAppEvent("fb_mobile_level_achieved", new Dictionary<string, object> { ["fb_level"] = level });

    /// <summary>Logs spent coins. <paramref name="value"/> is negative.</summary>
    public static void LogSpentCredits(CreditKind kind, string contentId, double value) =>
        ChannelMgr.Instance.SendAppEvent(
            "fb_mobile_spent_credits", (float)value, new Dictionary<string, object> { ["fb_content_type"] = kind.ToString(), ["fb_content_id"] = contentId });
}
