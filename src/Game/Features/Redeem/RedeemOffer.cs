namespace Quillmoor;

/// <summary>The offer that the player has chosen to redeem.</summary>
public abstract record RedeemOffer
{
    protected static CommonUtil Account => CommonUtil.Instance;

    protected static CtrlDispatcher Ctrls => CtrlDispatcher.Instance;

    /// <summary>Returns the reason why the player cannot redeem the offer, or null.</summary>
    public abstract string? FindFault();

    public abstract void Redeem(string email);
}

/// <summary>A gift card for credits.</summary>
public sealed record GiftOffer(DiamondCardData Card) : RedeemOffer
{
    public override string? FindFault() => PlayerDataMgr.Instance.Credit < Card.credit ? "NOT ENOUGH COINS" : null;

    public override void Redeem(string email) => Ctrls.Dispatch(CtrlMsg.RedeemGift, new GiftRedeemRequest(email, Card));
}

/// <summary>An amount from the cash balance. The amount of the cash trial costs nothing.</summary>
public sealed record AmountOffer(RedeemVO Card) : RedeemOffer
{
    public override string? FindFault() =>
        Card.id != PayPalCardModel.TrialId && Account.GetLocalCash() < (int)(Account.GetUsdRate() * Card.amount) ? "NOT ENOUGH CASH" : null;

    public override void Redeem(string email) => Ctrls.Dispatch(CtrlMsg.RedeemCash, new CashRedeemRequest(email, Card));
}

/// <summary>The player's cash, which can be redeemed once enough friends are on the wall.</summary>
public sealed record SpecCoinOffer : RedeemOffer
{
    private const float LeastBalance = 1;

    public override string? FindFault() =>
        Account.GetInfo().SPEC_COIN_records?.PP is { switch_open: true } && Account.GetPPCoin() >= LeastBalance ? null : "NOT ENOUGH CASH";

    public override void Redeem(string email) => Ctrls.Dispatch(CtrlMsg.RedeemSpecCoin, new SpecCoinRedeemRequest(email, (float)Account.GetPPCoinLocalValue()));
}

public sealed record GiftRedeemRequest(string Email, DiamondCardData Card);

public sealed record CashRedeemRequest(string Email, RedeemVO Card);

public sealed record SpecCoinRedeemRequest(string Email, float Amount);
