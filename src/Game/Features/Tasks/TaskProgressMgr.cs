namespace Quillmoor;

/// <summary>Counts the progress of daily tasks and achievements, and records the claimed ones.</summary>
public sealed class TaskProgressMgr : Singleton<TaskProgressMgr>
{
    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>Returns true if a reward can be claimed.</summary>
    public static bool HasFinishedTask() => TaskVOModel.Instance.GetVOList().Any(static task => task.IsFinish() && task.IsOffered() && !task.IsClaim());

    public void AddProgress(string key, int count) => Change(key, old => old + count);

    /// <summary>Sets the progress to a count that is kept elsewhere. The progress never decreases.</summary>
    public void RaiseProgress(string key, int count)
    {
        if (count > 0)
            Change(key, old => Math.Max(old, count));
    }

    /// <summary>Resets the daily tasks.</summary>
    public void StartDay()
    {
        Player.daily.Clear();
        Player.claim_dailytasks.Clear();
        Player.SaveField(nameof(Player.daily));
        Player.SaveField(nameof(Player.claim_dailytasks));
    }

    public void ClaimDaily(string key, int target, TaskReward reward) => Claim(Player.claim_dailytasks, nameof(Player.claim_dailytasks), key, target, reward);

    public void ClaimAchievement(string key, int target, TaskReward reward) =>
        Claim(Player.claim_achievements, nameof(Player.claim_achievements), key, target, reward);

    private static void Change(string key, Func<int, int> next)
    {
        Player.daily[key] = next(Player.daily.GetValueOrDefault(key));
        Player.life[key] = next(Player.life.GetValueOrDefault(key));
        Player.SaveField(nameof(Player.daily));
        Player.SaveField(nameof(Player.life));
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.TaskBadgeChanged);
    }

    /// <summary>Records that the reward for a target of a task was claimed. A repeated claim changes nothing.</summary>
    private static void Claim(Dictionary<string, Dictionary<string, TaskReward>> claims, string field, string key, int target, TaskReward reward)
    {
        if (!claims.TryGetValue(key, out var targets))
            claims[key] = targets = [];
        targets.TryAdd(target.ToString(CultureInfo.InvariantCulture), reward);
        Player.SaveField(field);
    }
}
