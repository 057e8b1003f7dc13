namespace Quillmoor;

/// <summary>The four tools. The hammer removes a block, the brush changes its colour, the reset shuffles the board, the meteor removes single blocks.</summary>
public sealed class PropSystem : BaseECSSystem
{
    public const int Hammer = 0;
    public const int Brush = 1;
    public const int Reset = 2;
    public const int Meteor = 3;

    /// <summary>Number of blocks that the meteor strikes. They score as a group of this size, even if fewer are left.</summary>
    public const int MeteorCount = 5;

    private const int None = -1;
    private const string Working = "tool";

    private const double MeteorGap = 0.2;
    private const double MeteorSeconds = 0.8;
    private const double ResetSeconds = 0.4;

    private static readonly string[] ClickEvents =
    [
        EventNames.item_hammer_click_times, EventNames.item_brush_click_times,
        EventNames.item_tranposition_click_times, EventNames.item_meteor_click_times,
    ];
    private static readonly string[] UseEvents =
    [
        EventNames.item_hammer_use_times, EventNames.item_brush_use_times,
        EventNames.item_tranpositon_use_times, EventNames.item_meteor_use_times,
    ];

    private readonly GamePlayWorld world;
    private readonly List<UIGraph> meteors = [];
    private int selected = None;

    public PropSystem(GamePlayWorld world) : base(world)
    {
        this.world = world;
        var messages = GameDispatcher.Instance;
        messages.AddListener(GameMsg.PropSelected, OnPropSelected);
        messages.AddListener(GameMsg.PropCancelled, CancelProp);
        messages.AddListener(GameMsg.PropUsed, OnPropUsed);
    }

    /// <summary>True while a tool is selected. Taps then choose a block for the tool.</summary>
    public bool IsPropSelected => selected != None;

    /// <summary>The block that the player has chosen for the tool.</summary>
    public BlockUnit? ChosenBlock { get; private set; }

    /// <summary>World position where meteors start.</summary>
    public Vector3 MeteorPos { get; set; }

    private static QMLocalDataCtrl Data => QMLocalDataCtrl.Instance;

    private LevelEntity Board => world.LevelEntity;

    /// <summary>Chooses a block. A second tap on it uses the hammer.</summary>
    public void OnCellTap((int X, int Y) cell)
    {
        var block = Board.GetBlock(cell);
        if (selected == Hammer && block == ChosenBlock)
        {
            UseHammer(cell);
            return;
        }
        Choose(block);
        if (selected == Brush)
        {
            var others = Enumerable.Range(GameSettingConst.BlockColorStart, GameSettingConst.BlockColorCount).Where(color => color != block.Color);
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.BrushColors, others.ToArray());
        }
        GameDispatcher.Instance.Dispatch(GameMsg.CellChosen, cell);
        LogUtil.Log($"[PropSystem] Choose cell {cell}");
    }

    /// <summary>Cancels the selected tool, its meteors and the input mask.</summary>
    public void Stop()
    {
        if (IsPropSelected)
            GameDispatcher.Instance.Dispatch(GameMsg.PropCancelled);
        RemoveMeteors();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.InputMaskClose);
    }

    private void OnPropSelected(int index)
    {
        Board.HideHint();
        if (index is < Hammer or > Meteor)
            return;
        selected = index;
        ChannelMgr.Instance.SendEvent(ClickEvents[selected]);
        switch (selected)
        {
            case Hammer:
                UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.HammerPropOpen);
                break;
            case Brush:
                UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.BrushPropOpen);
                break;
            case Reset:
                world.StartRoutine(CoUseReset());
                break;
            case Meteor:
                world.StartRoutine(CoUseMeteor());
                break;
        }
    }

    private void CancelProp()
    {
        Board.StartHintTimer();
        selected = None;
        Choose(null);
    }

    private void OnPropUsed()
    {
        if (selected == None)
            return;
        if (selected != Meteor)
            TakeFromStock();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RefreshScore, false);
        ChannelMgr.Instance.SendEvent(UseEvents[selected]);
        CancelProp();
    }

    private void Choose(BlockUnit? block)
    {
        ChosenBlock?.SetPulse(false);
        ChosenBlock = block;
        if (block == null)
            return;
        block.SetPulse(true);
        AudioMgr.Instance.PlayDynamicEffect(SoundNames.gp_ShenChen);
    }

    private void TakeFromStock()
    {
        Data.PropCount[selected]--;
        Data.SavePropCount();
        Data.CurPropTimes[selected]++;
        Data.SaveCurPropTimes();
    }

    private void UseHammer((int X, int Y) cell)
    {
        Board.EliminateSingle(cell);
        GameDispatcher.Instance.Dispatch(GameMsg.PropUsed);
        AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.PropClick);
    }

    private IEnumerator CoUseReset()
    {
        world.Hold(Working);
        var cells = Board.GetActiveCells();
        MathUtil.Shuffle(cells);
        for (var i = 0; i + 1 < cells.Count; i += 2)
            Board.SwapCells(cells[i], cells[i + 1]);
        GameDispatcher.Instance.Dispatch(GameMsg.PropUsed);
        yield return ShowWork(GameAudioConst.PropReset);
        cells.ForEach(cell => Board.Slide(cell, ResetSeconds));
        yield return new WaitSeconds(ResetSeconds);
        End();
    }

    private IEnumerator CoUseMeteor()
    {
        var targets = Board.PickRandomCells(MeteorCount, Board.IsIsolated).ConvertAll(Board.GetBlock);
        if (targets.Count == 0)
        {
            GameDispatcher.Instance.Dispatch(GameMsg.PropCancelled);
            yield break;
        }
        world.Hold(Working);
        // Take the tool from the stock now, because the board is saved without the removed blocks. If the player quits, the next start shows the finished move
        // and one tool fewer.
        TakeFromStock();
        targets.ForEach(static block => block.IsEliminating = true);
        GameDispatcher.Instance.Dispatch(GameMsg.EliminateStart, MeteorCount);
        var info = new BlockScoreInfo(targets[^1].Cell, ScoreSystem.ScoreOfBlock(1) * targets.Count, targets[^1].Color);
        yield return ShowWork(GameAudioConst.PropMeteor);
        foreach (var block in targets)
        {
            Launch(block);
            yield return new WaitSeconds(MeteorGap);
        }
        yield return new WaitSeconds(MeteorSeconds);
        GameDispatcher.Instance.Dispatch(GameMsg.GroupScoreShow, info);
        RemoveMeteors();
        yield return Board.CoDropAllAndShift();
        GameDispatcher.Instance.Dispatch(GameMsg.PropUsed);
        GameDispatcher.Instance.Dispatch(GameMsg.EliminateEnd, MeteorCount);
        End();
    }

    /// <summary>Waits until no popup covers the board, then blocks all input and plays the sound. The result is already saved.</summary>
    private static IEnumerator ShowWork(string sound)
    {
        yield return new WaitUntil(static () => GamePlayWorld.IsBoardSeen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.InputMaskOpen);
        AudioMgr.Instance.PlayDynamicEffect(sound);
    }

    private void End()
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.InputMaskClose);
        world.Release(Working);
    }

    private void Launch(BlockUnit target)
    {
        if (SceneMgr.Instance.AssetLoader.SyncLoadCacheInstance("Prefab/MeteorEffect/MeteorEffect" + target.Color) is not { } meteor)
        {
            target.Eliminate(1);
            return;
        }
        meteor.Position = MeteorPos;
        var holder = UIGeometryUtil.CreateHolder(meteor, UILayer.Animation);
        meteors.Add(holder);
        var end = UIGeometryUtil.GetTransformUIPosition(target.BlockObject);
        GameRun.Current.Tweens.To(() => holder.Position, value => holder.Position = value, end, MeteorSeconds).With(Ease.CubicIn).For(holder).Then(() =>
        {
            holder.Visible = false;
            target.Eliminate(1);
        });
    }

    private void RemoveMeteors()
    {
        foreach (var holder in meteors)
            UIGeometryUtil.ReleaseHolder(holder)?.Destroy();
        meteors.Clear();
    }
}
