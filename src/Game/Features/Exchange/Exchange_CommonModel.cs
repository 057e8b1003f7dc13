namespace Quillmoor;

/// <summary>Countries with cards of their own. The values are the ids of their rows.</summary>
public enum Country_Common
{
    Default, Inida, Indonesia, Brazil, Russia, Thailand, Philippines, Malaysia, Britain, French, Germany, Japan, Mexico, Columbia, Argentina,
}

/// <summary>The cards and the currency of the player's country, and the counts of past exchanges.</summary>
public sealed class Exchange_CommonModel : BaseModel
{
    private static readonly CardLocalVO NoCountry = new() { currency = "USD", Value = 1, CardType = (int)CardType_Common.PayPal };
    private CardLocalVO? cardLocal;

    public CardLocalVO CardLocal => cardLocal ??= FindCardLocal();

    public Country_Common Country
    {
        get => (Country_Common)CardLocal.id;
        set => cardLocal = CardLocalVOModel.Instance.GetVO((int)value);
    }

    /// <summary>The gift cards that the server offers.</summary>
    public List<DiamondCardData> GiftCards { get; private set; } = [];

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, ChooseAgain);
        AppDispatcher.AddListener(AppMsg.SwitchLanguage, ChooseAgain);
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, KeepMaxima);
        UICtrlDispatcher.AddListener(UICtrlMsg.SpecCoinExchangeFinished, CountExchange);
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_gift_list>(OnGiftList);

    private static CardLocalVO FindCardLocal()
    {
        var language = (Channel.Current.GetLang() ?? "").TrimStart('@').Replace('-', '_');
        var rows = CardLocalVOModel.Instance.GetVOList();
        return rows.FirstOrDefault(row => row.Codename == language)
            ?? rows.FirstOrDefault(row => row.Codename == language.Split('_')[0])
            ?? rows.FirstOrDefault()
            ?? NoCountry;
    }

    private static void KeepMaxima()
    {
        var player = PlayerDataMgr.Instance;
        player.historyMaxPayPal = Math.Max(player.historyMaxPayPal, player.PPCoin);
        player.historyMaxAmazon = Math.Max(player.historyMaxAmazon, player.AmazonCoin);
    }

    private static void CountExchange(ExchangeOrder? exchange)
    {
        if (exchange?.exchangeType != ExchangeType_Common.SpecCoin)
            return;
        var id = exchange.item_id;
        var counts = PlayerDataMgr.Instance.exchangeCountDic;
        counts[id] = counts.GetValueOrDefault(id) + 1;
        PlayerDataMgr.Instance.SaveField(nameof(PlayerDataMgr.exchangeCountDic));
    }

    /// <summary>Stores the offers of the server. Ignores an empty list.</summary>
    private void OnGiftList(S2C_gift_list answer)
    {
        if (string.IsNullOrEmpty(answer.err) && answer.data?.gift_list.Whole() is { Count: > 0 } groups)
            GiftCards = [.. DiamondCardData.Of(groups)];
    }

    private void ChooseAgain() => cardLocal = null;
}
