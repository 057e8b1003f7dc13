using static Quillmoor.G050_GoldFlyAnim;

namespace Quillmoor;

/// <summary>A reward that flies to its balance. The callback pays it at the end.</summary>
/// <param name="From">The point of the stage where the pieces burst.</param>
public sealed record FlyAnimInfo(RewardDisplay Target, double Amount, Action? Callback, Vector2 From, int Count = 15, double CountSeconds = 0.5);

/// <summary>A burst of pieces that fly to the balance. The balance counts up when the first piece arrives.</summary>
public sealed class GoldFlyAnimUI : BaseUI<com_Anim>
{
    private const float IconScale = 1.2f;
    private SceneObject? burst;
    private bool isPaid, isCounting;

    public required FlyAnimInfo Info { get; init; }

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Animation;
        info.HasMask = GameFlags.Instance.AnimationMask;
    }

    protected override void OnOpen()
    {
        if (Info.Target.Item is { } item)
            UIMgr.SetUIObjectLayer(UILayer.Animation, item);
        burst = AssetLoader.SyncLoadInstance("particleAnim/GoldFly/GoldFly");
        if (burst?.Get<ParticleRenderer>() is not { } pieces)
        {
            CountUp();
            EndFlight();
            return;
        }
        Panel.Holder.Position = Panel.RootToLocal(Info.From);
        Panel.Holder.NativeObject = burst;
        pieces.Sprite = Info.Target.Icon ?? pieces.Sprite;
        pieces.Style = pieces.Style with { Count = Info.Count, Size = new Vector2((Info.Target.Mark?.Parent?.Height ?? 0) / 100 * IconScale) };
        var flight = burst.Add<GoldFlyPar>();
        var way = Info.Target.Position - Panel.Holder.LocalToRoot(Vector2.Zero);
        flight.TargetPos = burst.ToWorld(new Vector3(way.X, -way.Y, 0) / 100);
        flight.Arrived = CountUp;
        flight.Play(EndFlight);
    }

    protected override void OnDestroy() => burst?.Destroy();

    /// <summary>Pays the reward if the player ends the game during the animation.</summary>
    protected override void AddListeners() => AppDispatcher.AddListener(AppMsg.ApplicationQuit, Pay);

    private void CountUp()
    {
        if (Info.Target.Balance is not { } balance)
            return;
        isCounting = true;
        AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.GetCoin);
        balance.Land(Info.Amount, Info.CountSeconds, Finish);
    }

    /// <summary>Ends the animation. If a number counts up, the animation ends after the count instead.</summary>
    private void EndFlight()
    {
        if (!isCounting)
            Finish();
    }

    private void Finish()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.GoldFlyAnimClose, this);
        if (Info.Target.Item is { } item)
            UIMgr.ResetUIObjectLayer(item);
        Pay();
    }

    private void Pay()
    {
        if (isPaid)
            return;
        isPaid = true;
        Info.Callback?.Invoke();
    }
}

/// <summary>Runs any number of flying rewards at once.</summary>
public sealed class GoldFlyAnimUICtrl : BaseUICtrl
{
    public override BaseMsg GetOpenMsg(string uiName) => UICtrlMsg.GoldFlyAnimOpen;

    public override BaseMsg GetCloseMsg(string uiName) => UICtrlMsg.GoldFlyAnimClose;

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.GoldFlyAnimOpen, Open);
        UICtrlDispatcher.AddListener(UICtrlMsg.GoldFlyAnimClose, static view => view?.Close());
        CtrlDispatcher.AddListener(CtrlMsg.RewardTargets, SetTargets);
    }

    private void Open(FlyAnimInfo? info)
    {
        if (info == null)
            return;
        var view = new GoldFlyAnimUI { UIName = nameof(GoldFlyAnimUI), Info = info };
        view.Create(this);
        view.Open();
    }

    private static void SetTargets(TargetRegistration targets) => RewardTransitionConfig.Instance.Targets = targets;
}
