namespace Quillmoor;

/// <summary>Lets the gold of a removed block fly to its balance, where it is paid: diamonds, or some cents while the cash features are on.</summary>
public sealed class GoldFlySystem : BaseECSSystem
{
    private const float FlySpeed = 850;
    private const float Overshoot = 1.2f;
    private const double SparkSeconds = 0.5;
    private const float SparkScale = 1.5f;

    private readonly List<FlyingGold> flying = [];
    private TargetRegistration targets = new();
    private long lastSoundFrame;
    private float pendingCash;

    public GoldFlySystem(GamePlayWorld world) : base(world)
    {
        GameDispatcher.Instance.AddListener(GameMsg.GoldEliminated, OnGoldBlock);
        CtrlDispatcher.Instance.AddListener(CtrlMsg.RewardTargets, value => targets = value);
        AppDispatcher.Instance.AddPriorityListener(AppMsg.ApplicationQuit, PayAll);
    }

    private static bool IsCash => QMAppCommonVOStatic.EachFlyOpenPayple == 1 && PlayerDataMgr.Instance.IsGiftsOn;

    private void OnGoldBlock(BlockScoreInfo info) => CreateFlyGold(LevelEntity.GetCellPosition(info.Cell), GameSettingConst.BlockColors[info.Color]);

    private void CreateFlyGold(Vector3 from, SKColor color)
    {
        var range = QMAppCommonVOStatic.EachFlyPayPleReward;
        var reward = MathUtil.RoundTo(MathUtil.RandomFromRange(range), 2);
        var gold = new FlyingGold(reward, Payments.Instance.Add(Payment.Of(diamonds: QMAppCommonVOStatic.GoldBlockReward)));
        flying.Add(gold);
        if (SceneMgr.Instance.AssetLoader.SyncLoadCacheInstance("Prefab/GoldTrailEffect/GoldTrail") is not { } trail)
        {
            Pay(gold);
            return;
        }
        var isCash = IsCash;
        if (isCash && trail.Get<SpriteRenderer>() is { } sprite)
            sprite.Sprite = ExchangeUtil.GetCountryIcon(slot: 1) ?? sprite.Sprite;
        foreach (var renderer in trail.GetAll<ParticleRenderer>())
            renderer.Color = color;
        trail.Position = from;
        var holder = UIGeometryUtil.CreateHolder(trail, UILayer.Animation);
        var to = (isCash ? targets.Cash : targets.Diamond).Position;
        var seconds = Vector2.Distance(holder.Position, to) / FlySpeed + RandomUtil.Range(0, 0.15f);
        GameRun.Current.Tweens.To(() => holder.Position, value => holder.Position = value, to, seconds).With(Ease.BackIn, Overshoot).For(holder).Then(() =>
        {
            UIGeometryUtil.ReleaseHolder(holder)?.Destroy();
            Land(to, gold);
        });
    }

    /// <summary>The reward is paid when its spark is gone.</summary>
    private void Land(Vector2 at, FlyingGold gold)
    {
        PlayLandingSound();
        GameDispatcher.Instance.Dispatch(GameMsg.PlayEffect, new PlayEffectData(
            "Prefab/GoldTrailEffect/eff_Spark", CameraMgr.Instance.UIRootToWorld(at), SparkSeconds, UILayer.Animation)
        {
            OnGoAction = static spark => spark.LocalScale *= SparkScale,
            OnRelease = () => Pay(gold),
        });
    }

    private void PlayLandingSound()
    {
        var frame = GameRun.Current.Clock.Frame;
        if (frame == lastSoundFrame)
            return;
        lastSoundFrame = frame;
        AudioMgr.Instance.PlayDynamicEffect(IsCash ? GameAudioConst.OpenCoinPanel : GameAudioConst.AddCoin);
    }

    /// <summary>Whoever leaves meanwhile has won it all the same.</summary>
    private void PayAll()
    {
        foreach (var gold in flying.ToArray())
            Pay(gold);
    }

    /// <summary>Cash goes to the server in whole units and more.</summary>
    private void Pay(FlyingGold gold)
    {
        if (!flying.Remove(gold))
            return;
        if (!IsCash)
        {
            Payments.Instance.Pay(gold.Diamonds);
            return;
        }
        Payments.Instance.Forget(gold.Diamonds);
        pendingCash += gold.Cash;
        if (pendingCash < 1)
            return;
        var source = CommonFuncVOModel.Instance.GetVOByStaticKey(nameof(CommonFuncVOStatic.verifyCommon))!;
        Payments.Instance.Pay(RewardUtil.WinCash(pendingCash, source, nameof(StaticVO.staticValue)));
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        pendingCash = 0;
    }

    /// <summary>What one block brings, in either way of paying. Its diamonds are stored with the board that lacks the block.</summary>
    private sealed record FlyingGold(float Cash, Payment Diamonds);
}
