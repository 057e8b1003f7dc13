namespace Quillmoor.Protocol;

/// <summary>A cash card on its way through the stages of an exchange. Times are in seconds.</summary>
public abstract class CardData
{
    /// <summary>The card's key in the advert counters; none yet when not above 0.</summary>
    public int adCountId;

    /// <summary>0 before an exchange, else the stage counted from 1.</summary>
    public int status;

    public long exchangeTime;
    public string? email;
    public int waitTime;

    /// <summary>When the present stage began. The spelling is that of stored records.</summary>
    public long statusTme;

    public int speedTime;
    public int speedPeople;
    public int people;
}

public sealed class CardData_Vell : CardData
{
    public int id;
    public int exchangeCount;

    /// <summary>The cash in dollars that was paid, or 0 before an exchange.</summary>
    public double price;
}

/// <summary>The one card of the older cash-out.</summary>
public sealed class CardData_old_Ref : CardData
{
    public double cardValue;
}
