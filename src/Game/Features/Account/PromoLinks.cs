namespace Quillmoor;

public enum PromoLinkKind
{
    None = -1,
    Youtube = 0,
    Twitter = 1,
}

/// <summary>Links to web pages, set by the server.</summary>
public sealed class PromoLinks : Singleton<PromoLinks>
{
    private Dictionary<PromoLinkKind, AppPromoTask>? links;

    public static PromoLinkKind KindOfName(string? name) => name switch
    {
        "web_youtube" => PromoLinkKind.Youtube,
        "web_twitter" => PromoLinkKind.Twitter,
        _ => PromoLinkKind.None,
    };

    /// <summary>Returns the links by kind. The last link of each kind is used.</summary>
    public IReadOnlyDictionary<PromoLinkKind, AppPromoTask> GetLinkTable()
    {
        if (links != null)
            return links;
        links = [];
        foreach (var link in CommonUtil.Instance.GetConf()?.app_promo_tasks ?? [])
            links[KindOfName(link.name)] = link;
        return links;
    }

    public bool HasLink(PromoLinkKind kind) => GetLinkTable().ContainsKey(kind);

    public bool IsLinkOn(PromoLinkKind kind) => CommonUtil.Instance.IsMoneyFeatureOn() && HasLink(kind);

    public string GetLinkUrl(PromoLinkKind kind) => GetLinkTable().GetValueOrDefault(kind)?.url ?? "";

    public void OpenLink(PromoLinkKind kind)
    {
        if (IsLinkOn(kind) && GetLinkUrl(kind) is { Length: > 0 } url)
            Channel.Current.OpenWebPage(url);
    }
}
