namespace Quillmoor;

/// <summary>The player's progress with a task.</summary>
public sealed partial class TaskVO
{
    public bool isAchieve => type == 2;

    /// <summary>1 for a finished task, 0 otherwise. Lists are sorted by it.</summary>
    public int IsFinishInt => IsFinish() ? 1 : 0;

    private static Personal? Personal => ModuleMgr.Instance.GetModel<InfoModel>().info.personal;

    public TaskReward GetTaskRewardData() => new(rewardType, reward);

    public int GetRecord() => taskKey switch
    {
        TaskKeys.Email => Personal?.email is { Length: > 0 } ? 1 : 0,
        TaskKeys.Phone => Personal?.mobile is { Length: > 0 } ? 1 : 0,
        _ => (isAchieve ? PlayerDataMgr.Instance.life : PlayerDataMgr.Instance.daily).GetValueOrDefault(taskKey),
    };

    public bool IsFinish() => GetRecord() >= value;

    public bool IsClaim() =>
        (isAchieve ? PlayerDataMgr.Instance.claim_achievements : PlayerDataMgr.Instance.claim_dailytasks).TryGetValue(taskKey, out var claimed)
        && claimed.ContainsKey(value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Returns true if the list shows the task. It hides claimed tasks with a successor, and cash tasks while cash is switched off.</summary>
    public bool IsOffered() => !(IsClaim() && joinId != 0) && ((RewardKind)rewardType != RewardKind.cash || CommonUtil.Instance.IsGiftsOn());

    public string GetName() => LangueText.GetText(taskKey).Replace("{0}", value.ToString(CultureInfo.InvariantCulture));
}
