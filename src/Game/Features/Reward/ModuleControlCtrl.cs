namespace Quillmoor;

/// <summary>Counts how often each kind of reward is taken, and limits it for a day.</summary>
public sealed class ModuleControlCtrl : BaseCtrl
{
    private const int NoLimit = -1;

    private static Dictionary<string, int> Uses => PlayerDataMgr.Instance.moduleControlDict;

    public static bool IsClosed(string key) => FindRow(key)?.isClose == true;

    public static int GetLimit(string key) =>
        FindRow(key) is not { } row ? NoLimit : CommonUtil.Instance.GetLoginDays() == 1 ? row.newUseCount : row.useCount;

    public static int GetUseCount(string key) => Uses.GetValueOrDefault(key);

    /// <param name="force">Ignores the limit of the table.</param>
    public static bool CanUse(string key, bool force = false) =>
        force || !IsClosed(key) && (!Uses.ContainsKey(key) || GetLimit(key) is var limit && (limit == NoLimit || Uses[key] < limit));

    /// <summary>Counts one more use. Returns false if the limit is reached.</summary>
    public static bool Use(string key, bool force = false)
    {
        if (!CanUse(key, force))
            return false;
        Uses[key] = GetUseCount(key) + 1;
        Store();
        if (!force && Uses[key] == GetLimit(key))
            CtrlDispatcher.Dispatch(CtrlMsg.ModuleLimitReached, key);
        return true;
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.NewDay, BeginDay);

    private static void BeginDay()
    {
        Uses.Clear();
        Store();
    }

    private static void Store() => PlayerDataMgr.Instance.SaveField(nameof(Preferences.moduleControlDict));

    private static ModuleControlVO? FindRow(string key) => ModuleControlVOModel.Instance is var table && table.HasKey(key) ? table.GetVO(key) : null;
}
