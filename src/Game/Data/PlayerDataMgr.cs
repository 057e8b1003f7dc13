using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>
/// The player's record and balances. The record belongs to the game, which sends changed fields to the server in batches; the balances belong
/// to the server, which is asked to change them.
/// </summary>
public sealed partial class PlayerDataMgr : BaseMgr<PlayerDataMgr>
{
    /// <summary>What the key of a changed field begins with, on <see cref="DataDispatcher"/> and <see cref="ValueChangeDispatcher{V}"/>.</summary>
    public const string KeyPrefix = "Preferences_";

    private readonly ListenerNotes listening = new();
    private readonly ChangeQueue changes = new();
    private Preferences data = new();
    private TimerTask? soonTimer;
    private TimerTask? laterTimer;
    private WeakNetworkCtrl weakNetwork = null!;
    private long confirmedVer;

    /// <summary>False before the login: until then nothing is sent.</summary>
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
        listening.Take(AddListeners);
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

    /// <summary>Takes over what the login brought; a player without a record gets a new one. What is there already has gone on since.</summary>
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
            LogUtil.LogError("[PlayerDataMgr]The record is damaged, its default is taken. " + damage);
        confirmedVer = data.data_ver;
        var left = UnconfirmedChanges.Read();
        SendAgain(left.Restore(ref data));
        EarlierVersions.Complete(data);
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

    /// <summary>The server may not have heard of the field's last change.</summary>
    public bool IsUnconfirmed(string name) =>
        AppIdentity.Instance.WeakNetworkMode ? !weakNetwork.HasSynced(data, name) : changes.Unconfirmed.ContainsKey(name);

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
        SendPreferences();
    }

    public void FlushAll()
    {
        changes.TakeSoon();
        changes.TakeLater();
        SendPreferences();
    }

    /// <summary>Everything that has changed is on this device when it returns, and on its way to the server.</summary>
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

    /// <summary>The game may not come back.</summary>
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
        // A server that knows less than it has confirmed has lost the record.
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

    private void SendSoon()
    {
        changes.TakeSoon();
        SendPreferences();
    }

    private void SendLater()
    {
        changes.TakeLater();
        SendPreferences();
    }

    /// <summary>What the connection does not take stays for the next turn. The server never knows more than this device.</summary>
    private void SendPreferences()
    {
        if (changes.Pending.Count == 0)
            return;
        data_ver++;
        var isWeak = AppIdentity.Instance.WeakNetworkMode;
        if (isWeak || NetState.IsOnline)
            GameRun.Current.Settings.Save(waitsForDisk: false);
        if (isWeak)
        {
            weakNetwork.SyncPreferences(data);
            changes.Pending.Clear();
        }
        else if (WSNetMgr.Instance.Send(new C2S_preferences { data = changes.Pending }))
        {
            changes.NoteSent();
        }
    }
}
