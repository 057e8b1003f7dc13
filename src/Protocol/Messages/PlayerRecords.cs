/*
 * Holds timers, task rewards and exchange records, with the enums that number an exchange's stages
 * and card types. Preferences keeps these objects in its lists and dictionaries. Both enums start
 * at 1, so a value that was never set is 0, which IsCanShow takes as no card and IsEnd as not
 * finished.
 */
namespace Quillmoor.Protocol;

public sealed class GameData
{
    public long data_ver;
}

public sealed class NetTimerData
{
    public string? id;
    public bool isLocal;

    /// <summary>True if the timer continues while the game is closed.</summary>
    public bool outlineRun;

    public long startTimeStamp;
    public int timeout;
    public int elapsed;
    public TimerCallBackData? data;

    /// <summary>
    /// The cast to object gives ?? a common type with the text, so missing data prints as "null". A
    /// null id prints as nothing.
    /// </summary>
    public override string ToString() =>
        $"id:{id} islocal:{isLocal} outlineRun:{outlineRun} startTimeStamp:{startTimeStamp} timeout:{timeout} elapsed:{elapsed} "
        + $"data:{(object?)data ?? "null"}";
}

public sealed class TaskReward
{
    public int c;
    public int get;

    /// <summary>
    /// Needed because the other constructor removes the implicit one; without it, new TaskReward()
    /// would not compile.
    /// </summary>
    public TaskReward()
    {
    }

    /// <summary>
    /// The parameters hide the fields, so without "this." they would be assigned to themselves and
    /// the fields would stay 0.
    /// </summary>
    public TaskReward(int c, int get) => (this.c, this.get) = (c, get);
}

/// <summary>One exchange of cash or diamonds for a card.</summary>
public sealed class RecordData_Common
{
    public CardType_Common cardType;
    public RecordStatus_Common statusType;
    public string? email;
    public double amount;
    public long exchangeTime;

    /// <summary>
    /// All three must be set: card type 1, amount 5 and time 0 give false.
    /// </summary>
    public bool IsCanShow() => cardType > 0 && amount > 0 && exchangeTime > 0;

    /// <summary>
    /// Release_Queue (3) is still open, while 4 and 5 end the exchange.
    /// </summary>
    public bool IsEnd() => statusType is RecordStatus_Common.Successfully or RecordStatus_Common.Failed;
}

public sealed class ExchangeRecord_Diamond
{
    public long exchangeTime;
    public CardType_Common cardType;
    public float value;
}

public enum RecordStatus_Common
{
    Processing = 1,
    Under_Review,
    Release_Queue,
    Successfully,
    Failed,
}

/// <summary>The type of a card or of a payout. 0 means none.</summary>
public enum CardType_Common
{
    /// <summary>
    /// The rest count up from here to StcPay = 42. Add a new type at the end, because one inserted
    /// earlier renumbers those after it.
    /// </summary>
    GooglePlay = 1,
    PayPal,
    Amazon,
    PlayStation,
    SteamCard,
    XBoxCard,
    ITuens,
    Alipay,
    Banco_Inter,
    Cash_APP,
    Coinbase,
    Line_Pay,
    Messenger,
    NUbank,
    SBERBank,
    Tez,
    Gcash,
    Grab,
    Dana,
    Boleto,
    Paytm,
    Qiwi,
    Trumoney,
    Visa,
    OXXO,
    PSE,
    Rapipago,
    Ovo,
    GoPay,
    PayPay,
    PromptPay,
    ZaloPay,
    Mobikwik,
    Multibanco,
    Webmoney,
    SCB,
    Boost,
    MOMO,
    PicPay,
    PayPalGold,
    KakaoPay,
    StcPay,
}
