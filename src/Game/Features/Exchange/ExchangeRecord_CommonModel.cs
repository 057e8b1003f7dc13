namespace Quillmoor;

/// <summary>The player's finished exchanges. The state of a record depends only on its age, because the queue is simulated.</summary>
public sealed class ExchangeRecord_CommonModel : BaseModel
{
    private const int Day = 86400;
    private const int Minute = 60;

    /// <summary>The age in days at which a record leaves each state. The first state has no text and lasts for the second of the exchange.</summary>
    private static readonly int[] EndOfState = [0, 1, 2, 29];

    /// <summary>The age in minutes at which a record leaves each state in a debug build.</summary>
    private static readonly int[] EndOfDebugState = [0, 1, 2, 3];

    private static readonly (string Text, SKColor Color)[] States =
    [
        ("", SKColors.Gray), ("Processing", new(0xfc, 0x5d, 0x5d)), ("under review", new(0xef, 0xf2, 0x4b)), ("Release queue", new(0xef, 0xf2, 0x4b)),
        ("Successfully", new(0x4a, 0xd6, 0x40)), ("Failed", new(0xfc, 0x5d, 0x5d)),
    ];

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static bool IsDebug => Channel.Current.GetBuildType() == AppBuildType.Debug;

    public static (string Text, SKColor Color) GetState(RecordStatus_Common status) =>
        States.ElementAtOrDefault((int)status) is { Text: not null } state ? state : States[0];

    /// <summary>Updates the state of a record to its age.</summary>
    public static void Advance(RecordData_Common record)
    {
        if (record.IsEnd() || GetStatus(record.exchangeTime) is var status && status <= record.statusType)
            return;
        record.statusType = status;
        Player.SaveField(nameof(Player.exchangeRecord_Common));
    }

    /// <summary>Returns the present state of an exchange that was made at this time.</summary>
    public static RecordStatus_Common GetStatus(long exchangeTime)
    {
        var (ends, unit) = IsDebug ? (EndOfDebugState, Minute) : (EndOfState, Day);
        return (RecordStatus_Common)ends.Count(end => exchangeTime + (long)end * unit < ExchangeUtil.GetNowSeconds());
    }

    /// <summary>Returns the records, newest first. Records of the same second are sorted by value.</summary>
    public static List<RecordData_Common> GetRecords() =>
    [
        .. Player.exchangeRecord_Common.Where(static record => record.IsCanShow())
            .OrderByDescending(static record => record.exchangeTime).ThenByDescending(static record => record.amount),
    ];

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, RemoveBroken);
        foreach (var message in new[] { UICtrlMsg.SpecCoinExchangeFinished, UICtrlMsg.GiftExchangeFinished, UICtrlMsg.InviteExchangeFinished })
            UICtrlDispatcher.AddListener(message, AddExchange);
        UICtrlDispatcher.AddListener(UICtrlMsg.AddExchangeRecord, Add);
    }

    private static void RemoveBroken()
    {
        if (Player.exchangeRecord_Common.RemoveAll(static record => !record.IsCanShow()) > 0)
            Player.SaveField(nameof(Player.exchangeRecord_Common));
    }

    private static void AddExchange(ExchangeOrder? exchange) => Add(exchange == null ? null : new RecordData_Common
    {
        cardType = exchange.cardType,
        amount = exchange.amount,
        email = exchange.email,
        exchangeTime = ExchangeUtil.GetNowSeconds(),
    });

    private static void Add(RecordData_Common? record)
    {
        if (record == null)
            return;
        Player.newExchangeRecord = true;
        Player.exchangeRecord_Common.Add(record);
        Player.SaveField(nameof(Player.exchangeRecord_Common));
    }
}
