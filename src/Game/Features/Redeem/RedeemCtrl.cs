/*
 * Turns redemption messages into server requests and keeps the offers and records up to date.
 * Opening the redeem screen triggers Load, whose gift list answer ends in GiftCardModel and is
 * announced with RedeemGiftsReady. The three kinds of redemption all pass through Redeem, which
 * orders the request, announces the outcome as RedeemResult and then asks for the records
 * repeatedly.
 */
namespace Quillmoor;

/// <summary>Sends the player's redemptions, one of each kind at a time, and updates the lists of offers and records.</summary>
public sealed class RedeemCtrl : BaseCtrl
{
    private const string DefaultCountry = "US";
    private const string GiftDone = "Congratulations!You have successfully redeemed! The gift card will reach your account in 3~7 Days!";
    private const string CashDone = "Congratulations!You have successfully redeemed! The paypal card will reach your account in 3~7 Days!";
    private const int RefreshCount = 5;
    private const double RefreshInterval = 2;

    /// <summary>
    /// Shared by all kinds of redemption, so only the block of the latest answer is still being
    /// polled.
    /// </summary>
    private TimerTask? refresh;

    private static CommonUtil Account => CommonUtil.Instance;

    private static string? Mobile => Account.GetPersonal()?.mobile;

    private static GiftCardModel Gifts => Model<GiftCardModel>();

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRedeem;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.RedeemOpened, Load);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemRefreshHistory, RequestHistory);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemGift, RedeemGift);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemCash, RedeemCash);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemSpecCoin, RedeemSpecCoin);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemConvertCredits, ConvertCredits);
        // RedeemSpecCoin gives its order this kind, which links it to this counter.
        Payments.Instance.OnPaid(OrderKind.SpecCoinRedeem, static () => PlayerDataMgr.Instance.specCoinRedeemTimes++);
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_gift_list>(OnGiftList);

    protected override void OnDispose() => refresh?.Remove();

    private static void RequestHistory(string block)
    {
        // The info request names a single block. The friend slot records have a request of their
        // own, so both are sent.
        WSNetMgr.Instance.Send(new C2S_info { data = new() { fields = [block] } });
        WSNetMgr.Instance.Send(new C2S_redeem_history());
    }

    private static void RequestGifts(string country)
    {
        // Set before the answer comes, because OnGiftList compares it with the default country and
        // RedeemUI shows its flag.
        Gifts.CountryCode = country;
        WSNetMgr.Instance.Send(new C2S_gift_list { data = new() { country = country } });
    }

    /// <summary>Requests offers and records once in a session.</summary>
    private static void Load()
    {
        // Every opening of the screen leads here. Until a list is stored, Cards stays null and the
        // next opening asks again.
        if (Gifts.Cards != null || !Account.IsGiftsOn())
            return;
        RequestHistory(C2S_info.gifts);
        RequestHistory(C2S_info.redeem_cashes);
        RequestGifts(Account.GetCountry());
    }

    private static void OnGiftList(S2C_gift_list answer)
    {
        if (!string.IsNullOrEmpty(answer.err) || answer.data?.gift_list.Whole() is not { } groups)
            return;
        // An empty list for another country leads to one more request, for US. If that is empty
        // too, the condition is false and the empty list is stored, so the requests cannot go
        // round in circles.
        if (groups.Count == 0 && Gifts.CountryCode != DefaultCountry)
        {
            RequestGifts(DefaultCountry);
            return;
        }
        Gifts.Store(groups);
        CtrlDispatcher.Dispatch(CtrlMsg.RedeemGiftsReady);
    }

    private void RedeemGift(GiftRedeemRequest wish) => Redeem(
        new C2S_redeem { data = new() { id = wish.Card.id, redeem_email = wish.Email, mobile = Mobile } }, C2S_info.gifts, GiftDone);

    private void RedeemCash(CashRedeemRequest wish) => Redeem(
        new C2S_redeem_cash
        {
            data = new()
            {
                amount = wish.Card.amount * Account.GetUsdRate(),
                redeem_email = wish.Email,
                mobile = Mobile,
                USD = true,
                country = Account.GetCountry(),
                paypal_trial = wish.Card.id == PayPalCardModel.TrialId,
            },
        },
        C2S_info.redeem_cashes, CashDone);

    /// <summary>
    /// The amount is already in local currency, as SpecCoinOffer passes the local value, so no rate
    /// is applied here.
    /// </summary>
    private void RedeemSpecCoin(SpecCoinRedeemRequest wish) => Redeem(
        new C2S_redeem_spec_coin
        {
            data = new() { amount = wish.Amount, redeem_email = wish.Email, mobile = Mobile, type = "PP", country = Account.GetCountry() },
        },
        C2S_info.redeem_cashes, CashDone, OrderKind.SpecCoinRedeem);

    private static void ConvertCredits() =>
        Payments.Instance.Order(new C2S_credit2USD { data = new() { credit = (int)Account.GetExchangeCreditCost() } });

    /// <summary>
    /// The callback hears null on success, otherwise the reason for the refusal. Either text goes
    /// out as RedeemResult, which is why the order itself must not tell the refusal. The polling
    /// starts in both cases.
    /// </summary>
    private void Redeem(IBookedOnce request, string block, string success, OrderEffect? brings = null) => Payments.Instance.Order(request, refusal =>
    {
        CtrlDispatcher.Dispatch(CtrlMsg.RedeemResult, LangueText.GetText(refusal ?? success));
        refresh?.Remove();
        refresh = TimerUtil.GetTimer().AddRepeatTimer(RefreshCount, RefreshInterval, _ => RequestHistory(block));
    }, brings, tellsRefusal: false);
}
