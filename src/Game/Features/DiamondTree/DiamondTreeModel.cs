namespace Quillmoor;

/// <summary>A tree that ripens by the clock, also while the game is closed, and is worth more on higher levels.</summary>
public sealed class DiamondTreeModel : BaseModel
{
    private long? lastTimeLeft;

    /// <summary>Seconds until the next harvest; the first one waits for nobody.</summary>
    public long TimeLeft => Player.diamondTreeTime <= 0
        ? 0
        : Math.Max(0, Player.diamondTreeTime + ExchangeCommonVOStatic.DiamondsTreeTime - TimeMgr.Instance.GetServerTimestamp());

    public bool IsRipe => TimeLeft <= 0;

    public float Rate => ExchangeCommonVOStatic.DiamondsTreeRate * QMLocalDataCtrl.Instance.CurLevel;

    public float RewardValue => MathF.Round(Rate * ExchangeCommonVOStatic.DiamondsTreeValue, 2);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public void Harvest(int multiplier)
    {
        Player.diamondTreeTime = TimeMgr.Instance.GetServerTimestamp();
        RewardUtil.GiveDiamonds(RewardValue * multiplier);
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, StartTicking);

    private void StartTicking()
    {
        TimerUtil.GetTimer().AddLoopTimer(1, _ => Tick());
        Tick();
    }

    private void Tick()
    {
        var left = TimeLeft;
        if (lastTimeLeft is { } last && last <= 0 != left <= 0)
            UICtrlDispatcher.Dispatch(UICtrlMsg.DiamondTreeRipeChanged);
        lastTimeLeft = left;
    }
}
