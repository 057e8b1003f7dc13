namespace Quillmoor;

/// <summary>The diamond tree. It also ripens while the game is closed. Higher levels bring bigger harvests.</summary>
public sealed class DiamondTreeModel : BaseModel
{
    private long? lastTimeLeft;

    /// <summary>Seconds until the next harvest. The first harvest is ready at once.</summary>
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
