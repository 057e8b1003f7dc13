namespace Quillmoor;

/// <summary>The images of card types. A missing image is searched only once.</summary>
public static partial class ExchangeUtil
{
    /// <summary>Returns the icon of a card type of the player's country. Slot 1 is its first card type, slot 2 its second.</summary>
    public static Texture? GetCountryIcon(int slot) => GetCountryIcon((CardType_Common)GetCountryCardType(slot));

    public static Texture? GetCountryIcon(CardType_Common type) => LoadArt($"CountryIcon/icon_{type}");

    public static Texture? GetCountryCard(int slot) => GetCountryCard((CardType_Common)GetCountryCardType(slot));

    public static Texture? GetCountryCard(CardType_Common type) => LoadArt($"CountryCardIcon/img_{type}Long");

    public static Texture? GetCardLogo(CardType_Common type) => LoadArt($"CardName/img_{type}Logo");

    public static void ShowCard(UILoader icon, UILoader name, CardType_Common type)
    {
        icon.Texture = CardUtil_Vell.GetCardIcon(type);
        name.Texture = CardUtil_Vell.GetCardText(type);
    }

    /// <summary>Shows the icon and the name of the first card type of the player's country.</summary>
    public static void ShowCountryCard(UILoader icon, UILoader name) => ShowCard(icon, name, (CardType_Common)GetCountryCardType(1));

    /// <summary>Shows the image of a card with its name, and its icon next to it.</summary>
    public static void ShowCardFace(UILoader icon, UILoader card, CardType_Common type)
    {
        icon.Texture = CardUtil_Vell.GetCardIcon(type);
        card.Texture = GetCountryCard(type);
    }

    internal static Texture? LoadArt(string name) =>
        SceneMgr.Instance.AssetLoader.SyncLoadCacheAsset<Texture>("Sprite/ExchangeCard/" + name, LoadKind.Sprite);
}
