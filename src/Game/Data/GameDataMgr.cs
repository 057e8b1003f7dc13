using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>The game's own record. It is stored in a file, and its changes are sent to the server.</summary>
public sealed class GameDataMgr : BaseMgr<GameDataMgr>
{
    private readonly ChangeQueue changes = new();
    private GameData data = new();
    private JsonObject known = [];
    private TimerTask? soonTimer;
    private TimerTask? laterTimer;

    public GameData GetGameData() => data;

    public long GetDataVer() => data.data_ver;

    public void SetDataVer(long version)
    {
        if (version == data.data_ver)
            return;
        var old = data.data_ver;
        changes.Pending[nameof(data.data_ver)] = data.data_ver = version;
        GameDataChangeDispatcher<long>.Instance.Dispatch("GameData_data_ver", old, version);
        DataDispatcher.Instance.Dispatch("GameData_data_ver");
    }

    public override void Init()
    {
        base.Init();
        CtrlDispatcher.Instance.AddListener(CtrlMsg.FirstLoginDone, OnLoginData);
        AppDispatcher.Instance.AddListener(AppMsg.ApplicationPause, FlushAll);
    }

    public override void StartUp()
    {
        base.StartUp();
        soonTimer = TimerUtil.GetTimer().AddLoopTimer(10, _ => Flush(changes.TakeSoon));
        laterTimer = TimerUtil.GetTimer().AddLoopTimer(20, _ => Flush(changes.TakeLater));
        data = LocalFile.Read<GameData>(LocalPaths.CacheLocalGameData) ?? new();
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.GameDataLoaded);
    }

    /// <summary>Marks a member of the record as changed. It is sent within 10 seconds.</summary>
    public void QueueField(string name, object? value) => changes.AddSoon(name, value);

    /// <summary>Marks a member of the record as changed. It is sent within 20 seconds.</summary>
    public void QueueChange(string name, object? value) => changes.Add(name, value);

    public void SetField(string name, object? value) => changes.Pending[name] = value;

    public void SetFieldAndFlush(string name, object? value)
    {
        SetField(name, value);
        SendGameData();
    }

    public void FlushAll()
    {
        changes.TakeSoon();
        Flush(changes.TakeLater);
    }

    public override void DisposeBefore()
    {
        base.DisposeBefore();
        FlushAll();
    }

    public override void Dispose()
    {
        CtrlDispatcher.Instance.RemoveListener(CtrlMsg.FirstLoginDone, OnLoginData);
        AppDispatcher.Instance.RemoveListener(AppMsg.ApplicationPause, FlushAll);
        soonTimer?.Stop();
        laterTimer?.Stop();
        base.Dispose();
    }

    /// <summary>Sends the server all members that differ from the record on this device.</summary>
    private void OnLoginData()
    {
        if (!File.Exists(LocalPaths.CacheLocalGameData))
            return;
        known = JsonUtil.ToJsonObject(ModuleMgr.Instance.GetModel<LoginModel>().data?.game_data ?? new())!;
        LogUtil.LogFormat("[GameDataMgr]ClientCacheGameData.data_ver: {0}", data.data_ver);
        LogUtil.Log("[GameDataMgr]使用客户端的GameData为最新");
        SyncToServer();
    }

    private void Flush(Func<bool> take)
    {
        take();
        SendGameData();
    }

    private void SendGameData()
    {
        if (changes.Pending.Count == 0)
            return;
        SetDataVer(data.data_ver + 1);
        changes.Pending.Clear();
        LocalFile.Write(LocalPaths.CacheLocalGameData, data);
        SyncToServer();
    }

    private void SyncToServer()
    {
        var present = JsonUtil.ToJsonObject(data)!;
        var difference = JsonDiff.Changed(known, present);
        if (difference.Count > 0 && !WSNetMgr.Instance.Send(new C2S_game_data { data = difference }))
            return;
        LogUtil.Log("[GameDataMgr]更新服务器的GameData");
        known = present;
    }
}
