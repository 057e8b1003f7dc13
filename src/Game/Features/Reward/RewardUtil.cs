namespace Quillmoor;

/// <summary>Videos, animations and payments for screens with rewards.</summary>
public static class RewardUtil
{
    private const double FadeTime = 0.7;
    private const double SpendTime = 2;
    private const double SpendEnd = 0.5;

    /// <summary>The point of the stage that was pressed last, or its centre before the first press.</summary>
    internal static Vector2 PressedPlace => GameRun.Current.UI.LastPress ?? GameRun.Current.UI.Size / 2;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>The table row that requests name as the source of a reward if the reward has no row of its own.</summary>
    private static ExchangeCommonVO CommonVerify => ExchangeCommonVOModel.Instance.GetVOByStaticKey(nameof(CommonVerify))!;

    /// <summary>Shows a video. The callback gets true if the player has earned the reward.</summary>
    public static void WatchVideo(Action<bool> callback) => ChannelMgr.Instance.ShowVideoAd(hasPaid =>
    {
        callback(hasPaid);
        if (hasPaid)
            Player.watchAdCount++;
    });

    /// <summary>Shows a video. The callback runs only if the player has earned the reward.</summary>
    public static void WatchVideoSucceed(Action callback) => ChannelMgr.Instance.ShowVideoAd(hasPaid =>
    {
        if (!hasPaid)
            return;
        Player.watchAdCount++;
        callback();
    });

    /// <summary>
    /// Saves diamonds that the player has won. Mark the reward as claimed in the player's record first. <see cref="Fly"/> then adds the diamonds to
    /// the balance.
    /// </summary>
    public static Payment WinDiamonds(float amount) => Payments.Instance.Save(Payment.Of(amount));

    /// <summary>
    /// Saves cash that the player has won. Mark the reward as claimed in the player's record first. <see cref="Fly"/> then adds the cash to the
    /// balance.
    /// </summary>
    /// <param name="claim">The name of a reward that can be claimed only once. The server pays each name once.</param>
    public static Payment WinCash(double amount, string? claim = null) => Payments.Instance.Save(Payment.Of(CreateCashRequest(amount), claim));

    public static Payment WinCash(double amount, BaseVO row, string field) =>
        Payments.Instance.Save(Payment.Of(PlayerDataMgr.CreateCoinRequest("PP", amount, row, field)));

    public static C2S_update_spec_coin CreateCashRequest(double amount) =>
        PlayerDataMgr.CreateCoinRequest("PP", amount, CommonVerify, nameof(StaticVO.staticValue));

    /// <summary>Plays the animation of a saved reward, then adds the reward to its balance.</summary>
    /// <param name="from">The object from which it flies. By default it flies from the last press.</param>
    public static void Fly(Payment won, UIObject? from = null)
    {
        won.ShownBy(null);
        if (won.request == null)
            ShowDiamondAnim(() => Payments.Instance.Pay(won), won.diamonds, from);
        else
            ShowPPAnim(() => Payments.Instance.Pay(won), won.Cash, from);
    }

    public static void GiveDiamonds(float amount) => Fly(WinDiamonds(amount));

    public static void GiveCash(double amount, string? claim = null) => Fly(WinCash(amount, claim));

    /// <summary>Plays the animation of diamonds that fly to their balance, which counts up. The callback pays them at the end.</summary>
    public static void ShowDiamondAnim(Action? callback, double amount, UIObject? from = null) =>
        Fly(RewardTransitionConfig.Instance.Targets.Diamond, amount, callback, from);

    /// <summary>Plays the animation of cash that flies to its balance, which counts up. The callback pays it at the end.</summary>
    public static void ShowPPAnim(Action? callback, double amount, UIObject? from = null) =>
        Fly(RewardTransitionConfig.Instance.Targets.Cash, amount, callback, from);

    /// <summary>Plays the animation of cash that the server adds to the balance itself. The balance is lifted above the open screens.</summary>
    /// <param name="from">The balance when the player claimed the cash.</param>
    /// <param name="inItsPlace">An object at the position of the balance. It is hidden meanwhile.</param>
    public static void ShowPaidCash(double amount, double from, UIObject? inItsPlace)
    {
        inItsPlace?.Visible = false;
        CommonUtil.Instance.ShowRewardTransition(new RewardTransitionData
        {
            Kind = RewardKind.cash,
            From = from,
            To = from + amount,
            Lifted = RewardTransitionConfig.Instance.Targets.Cash.Item,
            Callback = () => inItsPlace?.Visible = true,
        });
    }

    /// <summary>Shows a paid price: darkens the screen and counts the cash down. If the amount is positive, cash flies to the balance instead.</summary>
    public static void ShowPPAnimStatic(Action? callback, double amount)
    {
        var target = RewardTransitionConfig.Instance.Targets.Cash;
        if (amount > 0 || target is not { IsShown: true, Balance: { } balance })
        {
            ShowPPAnim(callback, amount);
            return;
        }
        var run = GameRun.Current;
        var item = (UIComponent)target.Item!;
        var mask = new UIGraph { Name = "UIMask", Alpha = 0, Pivot = new Vector2(0.5f), PivotAsAnchor = true, Position = run.UI.Size / 2 };
        mask.DrawRect(UIUtil.MaskSide, UIUtil.MaskSide, 0, SKColors.Black, new SKColor(0, 0, 0, 166));
        UIMgr.Instance.SetUILayerAddTop(mask, UILayer.System);
        UIUtil.Fade(mask, 1);
        UIMgr.Instance.SetUIObjectLayer(UILayer.System, item);
        balance.Spend(-amount, SpendTime, () =>
        {
            run.Guard(() => callback?.Invoke(), nameof(RewardUtil));
            TimerUtil.GetUnscaledSimpleTimer().AddTimer(SpendEnd, () =>
            {
                UIMgr.Instance.ResetUIObjectLayer(item);
                UIUtil.Fade(mask, 0).Then(mask.Dispose);
            });
        });
    }

    /// <summary>Adds or takes cash. Returns false without a connection.</summary>
    public static bool AddCash(double amount) =>
        Player.AddSpecCoin(amount, CommonVerify, nameof(StaticVO.staticValue));

    /// <summary>Returns the row for the highest number of diamonds that the player has ever had.</summary>
    public static DiamondOutputVO? GetDiamondOutputRow()
    {
        var most = Math.Max(Player.historyDiamond, Player.diamond);
        var table = DiamondOutputVOModel.Instance;
        return table.GetVOList().FirstOrDefault(row => most < row.DiamondInterval) ?? table.GetLastVO();
    }

    /// <summary>Returns the value of a row, or a random one between its two values.</summary>
    public static int DrawGameValue(DiamondOutputVO? row) => MathUtil.RandomIntInclusive(row?.GameValue);

    /// <summary>Fades the screen to black and back. The first callback runs while it is black, the second at the end.</summary>
    public static void ShowBlackAnim(Action? inTheDark = null, Action? done = null)
    {
        var run = GameRun.Current;
        if (run.UI.Packages.Create("G001_main", "com_blackAnim") is not { } black)
            return;
        black.Size = run.UI.Size;
        black.Alpha = 0;
        UIMgr.Instance.SetUILayerAddTop(black, UILayer.System);
        run.Tweens.To(() => black.Alpha, value => black.Alpha = value, 1, FadeTime).With(Ease.Linear).Then(() =>
        {
            run.Guard(() => inTheDark?.Invoke(), nameof(RewardUtil));
            run.Tweens.To(() => black.Alpha, value => black.Alpha = value, 0, FadeTime).With(Ease.Linear).Then(() =>
            {
                black.Dispose();
                done?.Invoke();
            });
        });
    }

    private static void Fly(RewardDisplay target, double amount, Action? callback, UIObject? from)
    {
        if (target.IsShown)
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GoldFlyAnimOpen, new FlyAnimInfo(target, amount, callback, from?.LocalToRoot(from.Size / 2) ?? PressedPlace));
        else
            callback?.Invoke();
    }
}
