namespace Quillmoor;

/// <summary>The gift cards that the server offers for credits.</summary>
public sealed class GiftCardModel : BaseModel
{
    /// <summary>The country of the last request for cards.</summary>
    public string CountryCode { get; set; } = "";

    /// <summary>The cards on offer, or null until the server has answered.</summary>
    public List<DiamondCardData>? Cards { get; private set; }

    /// <summary>Stores the cards of the server. Leaves out PayPal, because cash has a page of its own.</summary>
    public void Store(List<DiamondTypeCardData> groups) => Cards = [.. DiamondCardData.Of(groups).Where(static card => card.provider != "PayPal")];
}
