using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>Lets a player start and play without the server after the first online login. Only works if <see cref="AppIdentity.WeakNetworkMode"/> is set.</summary>
public sealed class WeakNetworkCtrl : BaseCtrl
{
    private bool canOffline;

    public static WeakNetworkCtrl Instance => ModuleMgr.GetCtrl<WeakNetworkCtrl>();

    /// <summary>True if this run was started without the server.</summary>
    public bool IsInWeakMode { get; private set; }

    private static bool IsOn => AppIdentity.Instance.WeakNetworkMode;

    private static bool IsOnline => WSNetMgr.Instance.IsOnline;

    public void SetWeakMode(bool isWeak)
    {
        IsInWeakMode = isWeak;
        LogUtil.Log("[WeakNetworkCtrl]IsInWeakNetworkMode: " + isWeak);
    }

    /// <summary>Returns true if the stored data is sufficient for an offline start. Called after each login.</summary>
    public bool CheckCanOffline() => canOffline = IsOn && (IsInWeakMode || HasAllCaches());

    public bool CanOfflineLogin() => IsOn && !IsOnline && (IsInWeakMode || HasAllCaches());

    /// <summary>Returns true if the player has to wait for the server.</summary>
    public bool OfflineNotPossible() => !IsOn || !canOffline;

    public static void EnterOfflineLogin() => LoginCtrl.Instance.LoginOffline();

    public static S2C_reg_login? GetCachedLogin()
    {
        if (!IsOn || LoginLocalCache.ReadLoginCache() is not { data: { } data } answer)
            return null;
        data.preferences = LoginLocalCache.ReadPreferences(LocalPaths.CacheServerPreferences);
        var clock = TimeMgr.Instance.GetServerTimestamp();
        var last = LoginLocalCache.ReadPreferences(LocalPaths.CacheLocalPreferences)?.lastOnline_timestamp ?? 0;
        data.now = SteadyTime.IsBehind(clock, last) ? last : clock;
        return answer;
    }

    public static void SaveLoginCache(S2C_reg_login answer)
    {
        if (IsOn)
            LoginLocalCache.SaveLoginCache(answer);
    }

    /// <summary>Chooses the newer record for this login: the server's or the one on this device. With equal versions the one on this device wins.</summary>
    public void ReconcilePreferences(S2C_reg_login_data answer)
    {
        if (!IsOn)
            return;
        var server = answer.preferences ??= new Preferences();
        LocalFile.Write(LocalPaths.CacheServerPreferences, server);
        var local = LoginLocalCache.ReadPreferences(LocalPaths.CacheLocalPreferences);
        if (local == null)
        {
            LogUtil.Log("[WeakNetworkCtrl]没有本地缓存Preferences, 使用服务器的Preferences为最新");
            LocalFile.Write(LocalPaths.CacheLocalPreferences, server);
            return;
        }
        LogUtil.LogFormat("[WeakNetworkCtrl]ServerPreferences.data_ver: {0} | ClientCachePreferences.data_ver: {1}", server.data_ver, local.data_ver);
        if (local.data_ver < server.data_ver)
        {
            LogUtil.Log("[WeakNetworkCtrl]使用服务器的Preferences为最新");
            LocalFile.Write(LocalPaths.CacheLocalPreferences, server);
            return;
        }
        LogUtil.Log("[WeakNetworkCtrl]使用客户端的Preferences为最新");
        answer.preferences = local;
    }

    /// <summary>Stores the whole record on this device, for a start without the server.</summary>
    public void SyncPreferences(Preferences preferences)
    {
        if (IsOn)
            LocalFile.Write(LocalPaths.CacheLocalPreferences, preferences);
    }

    /// <summary>Returns the members that differ from the last known copy of the server's record.</summary>
    public IReadOnlyDictionary<string, object?> FindMissing(Preferences preferences) => IsOn
        ? JsonDiff.ChangedInRecord(LocalFile.Read<JsonObject>(LocalPaths.CacheServerPreferences) ?? [], JsonUtil.ToJsonObject(preferences)!)
        : new Dictionary<string, object?>();

    /// <summary>Updates the copy of the server's record with members that the server has stored.</summary>
    public void NoteStored(IReadOnlyDictionary<string, object?> members)
    {
        if (!IsOn)
            return;
        LogUtil.Log("[WeakNetworkCtrl]更新服务器的Preferences");
        var known = LocalFile.Read<JsonObject>(LocalPaths.CacheServerPreferences) ?? [];
        foreach (var (name, value) in JsonUtil.ToJsonObject(members)!)
            known[name] = value?.DeepClone();
        LocalFile.Write(LocalPaths.CacheServerPreferences, known);
    }

    /// <summary>Returns true if the game is offline, so that the caller must stop. In the weak-network mode the player is asked what to do.</summary>
    public static bool RequireOnline()
    {
        if (IsOnline)
            return false;
        if (IsOn)
        {
            var choice = Model<NetworkErrorModel>();
            if (!choice.isShown)
                CtrlDispatcher.Dispatch(CtrlMsg.OpenNetworkError);
            else if (choice.isRetryChosen)
                LoginCtrl.Instance.ConnectLogin();
        }
        return true;
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.RetryChosen, OnNetworkErrorChoice);
        foreach (var balance in new[] { ModelMsg.UsdChanged, ModelMsg.CreditChanged, ModelMsg.SpecCoinChanged })
            ModelDispatcher.AddListener(balance, KeepBalances);
    }

    private static void KeepBalances()
    {
        if (IsOn && IsOnline && Model<InfoModel>().info.basic is { } basic)
            LoginLocalCache.UpdateBalances(basic);
    }

    private static void OnNetworkErrorChoice(bool isRetry)
    {
        if (isRetry && !IsOnline)
            LoginCtrl.Instance.ConnectLogin();
    }

    private static bool HasAllCaches()
    {
        var areTablesWhole = WSNetMgr.Instance.IsWssMode
            ? !LoginWssConfig.HasLocalConfig() || LoginWssConfig.IsLocalConfigValid()
            : !LoginObsoleteConfig.HasObsoleteConfig() || LoginObsoleteConfig.IsObsoleteConfigValid();
        return areTablesWhole && LoginLocalCache.IsOperationConfigReadable() && LoginLocalCache.ReadLoginCache() != null
            && LoginLocalCache.ReadPreferences(LocalPaths.CacheServerPreferences) != null
            && LoginLocalCache.ReadPreferences(LocalPaths.CacheLocalPreferences) != null;
    }
}
