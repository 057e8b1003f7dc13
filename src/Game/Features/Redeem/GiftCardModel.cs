namespace Quillmoor;

/// <summary>The gift cards that the server offers for credits.</summary>
public sealed class GiftCardModel : BaseModel
{
    /// <summary>The country whose cards were asked for last.</summary>
    public string CountryCode { get; set; } = "";

    /// <summary>None until the server has named them.</summary>
    public List<DiamondCardData>? Cards { get; private set; }

    /// <summary>Cash has a page of its own.</summary>
    public void Store(List<DiamondTypeCardData> groups) => Cards = [.. DiamondCardData.Of(groups).Where(static card => card.provider != "PayPal")];
}
