using System.Text.Json.Serialization;

namespace Quillmoor;

public enum ExchangeType_Common
{
    SpecCoin = 1,
    Gift,
    Invite,
}

/// <summary>The part of an exchange that is stored until the server has processed it.</summary>
public class ExchangeOrder
{
    /// <summary>The row of the offer.</summary>
    public int item_id;

    /// <summary>The value of the card in dollars.</summary>
    public double amount;

    public double cost;
    public CardType_Common cardType;

    /// <summary>The balance that is charged.</summary>
    public CardType_Common costType;

    /// <summary>True if the server does the exchange. Otherwise the game does it.</summary>
    public bool isReal;

    /// <summary>True if a message reports the end of the exchange, so that it is counted and recorded.</summary>
    public bool isDispatchFinishEvt = true;

    public string? email;
    public ExchangeType_Common exchangeType = ExchangeType_Common.SpecCoin;
}

/// <summary>One exchange, from the screen that starts it to the success screen.</summary>
public sealed class ExchangeData_Common : ExchangeOrder
{
    /// <summary>The name of the order. The server processes each name only once.</summary>
    public string name = Guid.NewGuid().ToString("N");

    [JsonIgnore]
    public OrderKind<ExchangeOrder> kind = OrderKind.Exchange;

    public int limit = 999;
    public string? redeem_type;
    public bool isOpenSuccessUI = true;
    public bool isCheckEmail;

    /// <summary>The placeholder in the fields for the account.</summary>
    public string? defaultText;

    /// <summary>Returns the text of the value. By default the screens show the amount in dollars.</summary>
    public Func<string>? valueFunc;

    /// <summary>Charges a price that is not cash. Returns false to cancel the exchange.</summary>
    public Func<bool>? payFunc;

    public Action? exchangeClickCallback;

    /// <summary>Called at the end. Receives true if the exchange has succeeded, and the player's account.</summary>
    public Action<bool, string?>? exchangeCallback;

    public Action? endCallback;

    public string GetValueText() => valueFunc?.Invoke() ?? "$" + amount.ToString(CultureInfo.InvariantCulture);
}

public sealed class ExchangeData_Vell
{
    public ActivityCardVO? vo;
    public Action<bool>? exchangeCallback;
}

public sealed class ExchangeData_Diamond
{
    public DiamondRedeemVO? vo;
    public Action<bool>? exchangeCallback;
}

/// <summary>A gift card that the server offers for credits.</summary>
public sealed class DiamondCardData(GiftsData gift)
{
    public int id = gift.id;
    public string? currency = gift.currency;
    public string? provider;
    public string? type = gift.type;
    public int credit = gift.credit;
    public double amount = gift.amount;
    public int expire = gift.expire;

    public static IEnumerable<DiamondCardData> Of(List<DiamondTypeCardData> groups) =>
        groups.SelectMany(static group => (group.gifts.Whole() ?? []).Select(gift => new DiamondCardData(gift) { provider = group.provider }));
}

public enum CounterType_Common
{
    Permanent = 0,
    Daily = 1,
    User = 2,
}

public sealed class CounterData_Common
{
    public string? name;
    public CounterType_Common type;
    public int value;

    public string GetTypeName() => type switch
    {
        CounterType_Common.Permanent => "permanent",
        CounterType_Common.Daily => "daily",
        _ => "user",
    };
}

/// <summary>The player's progress in a condition of a card.</summary>
public sealed class CardConditionData
{
    public int curValue;
    public int needValue;
    public CardMissionType type;
    public string desc = "";
}
