namespace Quillmoor.Protocol;

/// <summary>A cash card and its stage in an exchange. Times are Unix seconds, durations are seconds.</summary>
public abstract class CardData
{
    /// <summary>The card's key in the counters of watched videos. 0 or less if there is none yet.</summary>
    public int adCountId;

    /// <summary>The current stage, starting at 1. 0 before an exchange.</summary>
    public int status;

    public long exchangeTime;
    public string? email;
    public int waitTime;

    /// <summary>Time at which the current stage began. The misspelled name is part of stored records.</summary>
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

/// <summary>The first card of a new player.</summary>
public sealed class CardData_old_Ref : CardData
{
    public double cardValue;
}
