using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>
/// The player's record and balances. The game keeps the record and sends changed fields to the server in batches. The server keeps the balances
/// and changes them on request.
/// </summary>
public sealed partial class PlayerDataMgr : BaseMgr<PlayerDataMgr>
{
    /// <summary>Prefix of a changed field's key on <see cref="DataDispatcher"/> and <see cref="ValueChangeDispatcher{V}"/>.</summary>
    public const string KeyPrefix = "Preferences_";

    private readonly ListenerRecorder listening = new();
    private readonly ChangeQueue changes = new();
    private Preferences data = new();
    private TimerTask? soonTimer;
    private TimerTask? laterTimer;
    private WeakNetworkCtrl weakNetwork = null!;
    private long confirmedVer;

    /// <summary>False before the first login. Until then nothing is queued or sent.</summary>
    public bool IsLoaded { get; private set; }

    public long data_ver
    {
        get => data.data_ver;
        private set
        {
            var old = data.data_ver;
            data.data_ver = value;
            changes.Pending[nameof(data_ver)] = value;
            Announce(nameof(data_ver), old, value);
        }
    }

    public Preferences GetPreferences() => data;

    public override void Init()
    {
        base.Init();
        listening.Record(AddListeners);
    }

    public override void StartUp()
    {
        base.StartUp();
        weakNetwork = WeakNetworkCtrl.Instance;
        GameRun.Current.Settings.Saving += KeepUnconfirmed;
        var isWeak = AppIdentity.Instance.WeakNetworkMode;
        soonTimer = TimerUtil.GetTimer().AddLoopTimer(isWeak ? 10 : AppConst.Instance.FrameTime + 0.5, _ => SendSoon());
        laterTimer = TimerUtil.GetTimer().AddLoopTimer(isWeak ? 20 : 3, _ => SendLater());
    }

    /// <summary>Loads the record of the first login, with the changes that the last run could not send. Later logins keep the record, which is newer.</summary>
    public void LoadFromLogin()
    {
        if (IsLoaded)
        {
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.PreferencesReady);
            return;
        }
        var login = ModuleMgr.Instance.GetModel<LoginModel>().data;
        data = login?.preferences ?? new Preferences();
        foreach (var damage in data.GetDamages())
            LogUtil.LogError("[PlayerDataMgr]The player's record is damaged. Using the default: " + damage);
        confirmedVer = data.data_ver;
        var left = UnconfirmedChanges.Read();
        SendAgain(left.Restore(ref data));
        EarlierVersions.Complete(data);
        SendAgain(weakNetwork.FindMissing(data));
        Payments.Instance.Restore(left.payments);
        IsLoaded = true;
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.PreferencesReady);
        Payments.Instance.PayAll();
    }

    /// <summary>Stores a collection that was changed in place, by its name in the record.</summary>
    public void SaveField(string name)
    {
        var value = typeof(Preferences).GetField(name)?.GetValue(data) ?? throw new ArgumentException("The record has no such collection.", name);
        QueueChange(name, value);
        Announce<object?>(name, null, null);
    }

    /// <summary>Returns true if the server may not have the field's last value.</summary>
    public bool IsUnconfirmed(string name) => changes.Unconfirmed.ContainsKey(name);

    public void QueueChangeSoon(string key, object? value)
    {
        if (IsLoaded)
            changes.AddSoon(key, value);
    }

    public void WriteNow(string key, object? value)
    {
        if (!IsLoaded)
            return;
        changes.Pending[key] = value;
        SendPreferences(isNew: true);
    }

    public void FlushAll() => SendPreferences(changes.TakeSoon() | changes.TakeLater());

    /// <summary>Saves all changes on this device and sends them to the server.</summary>
    public void Commit()
    {
        FlushAll();
        GameRun.Current.Settings.Save(waitsForDisk: false);
    }

    public override void DisposeBefore()
    {
        base.DisposeBefore();
        Leave();
    }

    public override void Dispose()
    {
        listening.RemoveAll();
        GameRun.Current.Settings.Saving -= KeepUnconfirmed;
        soonTimer?.Stop();
        laterTimer?.Stop();
        base.Dispose();
    }

    /// <summary>Saves everything at a pause or at the end, because the game may not continue.</summary>
    private void Leave()
    {
        FlushAll();
        GameRun.Current.Settings.Save();
    }

    private void KeepUnconfirmed()
    {
        if (IsLoaded)
            UnconfirmedChanges.Save(changes.Unconfirmed, data_ver, Payments.Instance.Unstored);
    }

    private void OnReLogin()
    {
        if (ModuleMgr.Instance.GetModel<LoginModel>().data is not { } login)
            return;
        SendAgain(weakNetwork.FindMissing(data));
        // The server has lost the record if its version is older than the confirmed one.
        if ((login.preferences?.data_ver ?? 0) < confirmedVer)
            SendAgain(JsonDiff.ChangedInRecord(JsonUtil.ToJsonObject(login.preferences ?? new())!, JsonUtil.ToJsonObject(data)!));
        Payments.Instance.SendDue();
    }

    private void SendAgain(IEnumerable<KeyValuePair<string, object?>> members)
    {
        foreach (var (name, value) in members)
            changes.Pending.TryAdd(name, value);
    }

    private void Set<V>(ref V field, V value, [CallerMemberName] string name = "")
    {
        if (EqualityComparer<V>.Default.Equals(field, value))
            return;
        var old = field;
        field = value;
        QueueChange(name, value);
        Announce(name, old, value);
    }

    private void QueueChange(string name, object? value)
    {
        if (!IsLoaded)
            return;
        changes.Add(name, value);
        GameRun.Current.Settings.SaveSoon();
    }

    private static void Announce<V>(string name, V old, V value)
    {
        ValueChangeDispatcher<V>.Instance.Dispatch(KeyPrefix + name, old, value);
        DataDispatcher.Instance.Dispatch(KeyPrefix + name);
    }

    private void SendSoon() => SendPreferences(changes.TakeSoon());

    private void SendLater() => SendPreferences(changes.TakeLater());

    /// <summary>
    /// Sends the pending fields. If there is no connection, they stay for the next call. They are saved on this device first, so that the server
    /// never has a newer record.
    /// </summary>
    /// <param name="isNew">False if the pending fields only wait for the connection.</param>
    private void SendPreferences(bool isNew)
    {
        if (changes.Pending.Count == 0 || !(isNew || NetState.IsOnline))
            return;
        data_ver++;
        if (NetState.IsOnline || AppIdentity.Instance.WeakNetworkMode)
            GameRun.Current.Settings.Save(waitsForDisk: false);
        weakNetwork.SyncPreferences(data);
        if (WSNetMgr.Instance.Send(new C2S_preferences { data = changes.Pending }))
            changes.NoteSent();
    }
}
