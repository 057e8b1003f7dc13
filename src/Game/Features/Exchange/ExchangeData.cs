using System.Text.Json.Serialization;

namespace Quillmoor;

public enum ExchangeType_Common
{
    SpecCoin = 1,
    Gift,
    Invite,
}

/// <summary>What stays of an exchange when the player has confirmed it, and is stored until the server has booked it.</summary>
public class ExchangeOrder
{
    /// <summary>The row that is exchanged.</summary>
    public int item_id;

    /// <summary>What the player receives, in dollars.</summary>
    public double amount;

    public double cost;
    public CardType_Common cardType;

    /// <summary>The balance that pays.</summary>
    public CardType_Common costType;

    /// <summary>The server does the exchange, not the game alone.</summary>
    public bool isReal;

    /// <summary>The end is announced, so that it is counted and recorded.</summary>
    public bool isDispatchFinishEvt = true;

    public string? email;
    public ExchangeType_Common exchangeType = ExchangeType_Common.SpecCoin;
}

/// <summary>One exchange on its way from the screen that begins it through the entry of an account to its success.</summary>
public sealed class ExchangeData_Common : ExchangeOrder
{
    /// <summary>The server books an order of this name once, however often it is asked.</summary>
    public string name = Guid.NewGuid().ToString("N");

    [JsonIgnore]
    public OrderKind<ExchangeOrder> kind = OrderKind.Exchange;

    public int limit = 999;
    public string? redeem_type;
    public bool isOpenSuccessUI = true;
    public bool isCheckEmail;

    /// <summary>The hint in the empty fields of the account.</summary>
    public string? defaultText;

    /// <summary>The text of the value; without it the screens show the amount in dollars.</summary>
    public Func<string>? valueFunc;

    /// <summary>Takes the cost where the player pays with something else than cash; false ends the exchange.</summary>
    public Func<bool>? payFunc;

    public Action? exchangeClickCallback;

    /// <summary>Success and the player's account.</summary>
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

/// <summary>How far the player is with a condition of a card.</summary>
public sealed class CardConditionData
{
    public int curValue;
    public int needValue;
    public CardMissionType type;
    public string desc = "";
}
