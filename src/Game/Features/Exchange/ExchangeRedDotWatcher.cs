namespace Quillmoor;

/// <summary>Announces when a record is new or has changed its state and the player has not seen it yet.</summary>
public static class ExchangeRedDotWatcher
{
    private static readonly string[] Keys =
    [
        PlayerDataMgr.KeyPrefix + nameof(Preferences.newExchangeStatus), PlayerDataMgr.KeyPrefix + nameof(Preferences.newExchangeRecord),
    ];

    public static bool HasRedDot => PlayerDataMgr.Instance.newExchangeStatus || PlayerDataMgr.Instance.newExchangeRecord;

    public static void Start()
    {
        foreach (var key in Keys)
            ValueChangeDispatcher<bool>.Instance.AddListener(key, Announce);
    }

    private static void Announce() => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeRecordBadgeChanged);
}
