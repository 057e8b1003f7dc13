namespace Quillmoor;

/// <summary>Flies the gold of a removed block to a balance and pays it there. The reward is diamonds, or a few cents if the cash features pay for gold.</summary>
public sealed class GoldFlySystem : BaseECSSystem
{
    private const float FlySpeed = 850;
    private const double SparkSeconds = 0.5;
    private const float SparkScale = 1.5f;

    /// <summary>Minimum time between two coin sounds. Closer sounds overlap and seem distorted.</summary>
    private const double SoundGap = 0.08;

    private readonly GamePlayWorld world;
    private readonly List<WonGold> won = [];
    private TargetRegistration targets = new();
    private double lastSound = -SoundGap;
    private double pendingCash;

    public GoldFlySystem(GamePlayWorld world) : base(world)
    {
        this.world = world;
        GameDispatcher.Instance.AddListener(GameMsg.EliminateStart, NoteGold);
        GameDispatcher.Instance.AddListener(GameMsg.GoldEliminated, OnGoldBlock);
        GameDispatcher.Instance.AddListener(GameMsg.LevelOpening, PayAll);
        CtrlDispatcher.Instance.AddListener(CtrlMsg.RewardTargets, value => targets = value);
        AppDispatcher.Instance.AddPriorityListener(AppMsg.ApplicationQuit, PayAll);
    }

    private static bool IsCash => QMAppCommonVOStatic.EachFlyOpenPayple == 1 && CommonUtil.Instance.IsGiftsOn();

    /// <summary>Saves the rewards of the whole group at once, because the board is saved without the group when its removal starts.</summary>
    private void NoteGold()
    {
        foreach (var cell in LevelEntity.Cells)
        {
            if (world.LevelEntity.GetBlock(cell) is not { IsEliminating: true, BlockType: BlockType.Gold })
                continue;
            var cash = ExchangeUtil.RoundToShown(MathUtil.RandomFromRange(QMAppCommonVOStatic.EachFlyPayPleReward));
            won.Add(new WonGold(cell, cash, Payments.Instance.Add(Payment.Of(diamonds: QMAppCommonVOStatic.GoldBlockReward))));
        }
    }

    private void OnGoldBlock(BlockScoreInfo info)
    {
        if (won.FindLast(gold => gold.Cell == info.Cell) is { } gold)
            CreateFlyGold(gold, GameSettingConst.BlockColors[info.Color]);
    }

    private void CreateFlyGold(WonGold gold, SKColor color)
    {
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
        trail.Position = LevelEntity.GetCellPosition(gold.Cell);
        var holder = UIGeometryUtil.CreateHolder(trail, UILayer.Animation);
        var to = (isCash ? targets.Cash : targets.Diamond).Position;
        var seconds = Vector2.Distance(holder.Position, to) / FlySpeed + RandomUtil.Range(0, 0.15f);
        GameRun.Current.Tweens.To(() => holder.Position, value => holder.Position = value, to, seconds).With(Ease.BackIn, GameSettingConst.GoldFlySpeed).For(holder).Then(() =>
        {
            UIGeometryUtil.ReleaseHolder(holder)?.Destroy();
            Land(to, gold);
        });
    }

    /// <summary>Shows a spark. The reward is paid when the spark ends.</summary>
    private void Land(Vector2 at, WonGold gold)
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
        var time = GameRun.Current.Clock.UnscaledTime;
        if (time - lastSound < SoundGap)
            return;
        lastSound = time;
        AudioMgr.Instance.PlayDynamicEffect(IsCash ? GameAudioConst.OpenCoinPanel : GameAudioConst.AddCoin);
    }

    /// <summary>Pays gold that is still flying when the level ends or the game closes.</summary>
    private void PayAll()
    {
        foreach (var gold in won.ToArray())
            Pay(gold);
    }

    /// <summary>Pays one reward. Cash is collected until it reaches a whole unit.</summary>
    private void Pay(WonGold gold)
    {
        if (!won.Remove(gold))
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
        pendingCash = 0;
    }

    /// <summary>The reward of one gold block, as cash and as diamonds. The diamonds are saved together with the board without this block.</summary>
    private sealed record WonGold((int X, int Y) Cell, double Cash, Payment Diamonds);
}
