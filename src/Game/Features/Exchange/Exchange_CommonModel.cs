namespace Quillmoor;

/// <summary>The player's country, as the cards see it. The values are the ids of the rows.</summary>
public enum Country_Common
{
    Default, Inida, Indonesia, Brazil, Russia, Thailand, Philippines, Malaysia, Britain, French, Germany, Japan, Mexico, Columbia, Argentina,
}

/// <summary>Which cards and which currency the player's country has, and how often and how much was exchanged.</summary>
public sealed class Exchange_CommonModel : BaseModel
{
    private static readonly CardLocalVO NoCountry = new() { currency = "USD", Value = 1, CardType = (int)CardType_Common.PayPal };
    private CardLocalVO? cardLocal;

    public CardLocalVO CardLocal => cardLocal ??= FindCardLocal();

    public Country_Common Country => (Country_Common)CardLocal.id;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, ChooseAgain);
        AppDispatcher.AddListener(AppMsg.SwitchLanguage, ChooseAgain);
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, KeepMaxima);
    }

    protected override void RemoveListeners()
    {
        CtrlDispatcher.RemoveListener(CtrlMsg.MainSceneInit, ChooseAgain);
        AppDispatcher.RemoveListener(AppMsg.SwitchLanguage, ChooseAgain);
        ModelDispatcher.RemoveListener(ModelMsg.SpecCoinChanged, KeepMaxima);
    }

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

    private void ChooseAgain() => cardLocal = null;
}
