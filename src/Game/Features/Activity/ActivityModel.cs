namespace Quillmoor;

/// <summary>The list of activities: first the features that are switched on, then the web pages of the share table.</summary>
public sealed class ActivityModel : BaseModel
{
    public const string CheckIn = nameof(CheckIn);
    public const string Invite = nameof(Invite);

    private static readonly Dictionary<string, string> Titles = new()
    {
        [CheckIn] = "Daily Check in Activity To Win 18000 Coins",
        [Invite] = "Rewards Activity To Invite Friends",
        ["Facebook"] = "Follow Facebook HomePage to Participate in the Lucky Draw",
        ["Instagram"] = "Follow Instagram HomePage to Join Activities to Win Rewards",
        ["Twitter"] = "Follow Twitter HomePage to Participate in Rewards Activites",
        ["Youtube"] = "Subscribe to Youtube Channel to join Rewards Activites",
    };

    public List<ShareConfigVO> Activities { get; } = [];

    /// <summary>Returns the title of an activity, or an empty text if it has none.</summary>
    public static string GetTitle(string jump) => Titles.TryGetValue(jump, out var title) ? LangueText.GetText(title) : "";

    protected override void OnReadData()
    {
        Activities.Clear();
        if (!FeatureSwitch.isOpenActivity)
            return;
        if (FeatureSwitch.isOpenCheckIn)
            Activities.Add(new ShareConfigVO { id = 1000001, jump = CheckIn });
        if (FeatureSwitch.isOpenInvite)
            Activities.Add(new ShareConfigVO { id = 1000002, jump = Invite });
        Activities.AddRange(ShareConfigVOModel.Instance.GetVOList());
    }
}
