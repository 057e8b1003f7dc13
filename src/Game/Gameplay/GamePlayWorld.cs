namespace Quillmoor;

/// <summary>Controls a run: its start, its levels, the moves and their results. The main screen creates one world, which exists until the game ends.</summary>
public sealed partial class GamePlayWorld : BaseECSWorld
{
    private const string Opening = "opening";
    private const string Removal = "removal";
    private const string Ending = "ending";
    private const string LevelTime = EventNames.test_times_each_level;

    private const int RateLevel = 2;

    private static readonly Vector3 CameraPlace = new(-0.35f, 0.5f, 0);

    private readonly HashSet<string> holds = [];
    private SkyView? sky;
    private bool isRunning;

    /// <summary>The world, or null before the main screen opens.</summary>
    public static GamePlayWorld? Current => FrameRoots.Find(FrameRoots.GamePlay)?.Get<GamePlayWorld>();

    public LevelEntity LevelEntity { get; private set; } = null!;

    public LevelGenerateSystem LevelGenerateSystem { get; private set; } = null!;

    public EffectSystem EffectSystem { get; private set; } = null!;

    public PropSystem PropSystem { get; private set; } = null!;

    public SaveSystem SaveSystem { get; private set; } = null!;

    public ScoreSystem ScoreSystem { get; private set; } = null!;

    public GoldFlySystem GoldFlySystem { get; private set; } = null!;

    /// <summary>True if the player can act: nothing moves, no tool works and no offer is open.</summary>
    public bool IsAtRest => isRunning && holds.Count == 0;

    /// <summary>True if no screen covers the board.</summary>
    public static bool IsBoardSeen => !CameraMgr.Instance.IsRaycastBlockedBy(nameof(UIMgr));

    private static QMLocalDataCtrl Data => QMLocalDataCtrl.Instance;

    /// <summary>Continues with the saved board, or starts a new run.</summary>
    public void EnterGame()
    {
        isRunning = true;
        for (var color = GameSettingConst.BlockColorStart; color < GameSettingConst.BlockColorEnd; color++)
            EffectSystem.Prepare(BlockUnit.EliminateEffect + color);
        if (Data.IsStartNewGame || !Data.HasLastLevel)
            RestartGame();
        else
            LoadGame();
    }

    /// <summary>Locks the board until <see cref="Release"/> is called with the same reason.</summary>
    public void Hold(string reason)
    {
        holds.Add(reason);
        CameraMgr.Instance.SetRaycastEnabled(false, nameof(GamePlayWorld));
    }

    /// <summary>Removes all blocks above the lowest row, to end a level quickly.</summary>
    public void DebugEliminate()
    {
        foreach (var cell in LevelEntity.GetActiveCells().Where(static cell => cell.Y > 0))
            LevelEntity.GetBlock(cell).Eliminate(1, notify: false);
    }

    /// <summary>Releases a hold on the board. Waits until no screen covers the board, so that no level ends and no offer opens unseen.</summary>
    public void Release(string reason)
    {
        if (!IsAlive || !holds.Contains(reason))
            return;
        if (!IsBoardSeen)
        {
            StartRoutine(ReleaseWhenSeen(reason));
            return;
        }
        holds.Remove(reason);
        if (holds.Count > 0)
            return;
        CameraMgr.Instance.SetRaycastEnabled(true, nameof(GamePlayWorld));
        // The first board needs a hint too, for players who do not know where to tap.
        if (reason == Opening)
            LevelEntity.StartHintTimer();
        OnRest(isTipDue: reason == Removal);
    }

    private IEnumerator ReleaseWhenSeen(string reason)
    {
        yield return BoardSeen;
        Release(reason);
    }

    protected override void OnWake()
    {
        CameraMgr.Instance.MainCameraRoot.Position = CameraPlace;
        var loader = SceneMgr.Instance.AssetLoader;
        sky = loader.SyncLoadCacheInstance("Prefab/Bg/Bg")?.Add<SkyView>();
        sky?.Object.SetParent(Object, keepWorld: false);
        loader.SyncLoadCacheInstance("Prefab/Bg/Board")?.SetParent(Object, keepWorld: false);
        LevelEntity = new LevelEntity(this);
        LevelGenerateSystem = new LevelGenerateSystem(this);
        EffectSystem = new EffectSystem(this);
        PropSystem = new PropSystem(this);
        SaveSystem = new SaveSystem(this);
        ScoreSystem = new ScoreSystem(this);
        GoldFlySystem = new GoldFlySystem(this);
        _ = new MusicSystem(this);
        AddListeners();
    }

    private void AddListeners()
    {
        var messages = GameDispatcher.Instance;
        messages.AddListener(GameMsg.CellClick, OnCellClick);
        messages.AddListener(GameMsg.GoNextLevel, NextLevel);
        messages.AddListener(GameMsg.GoRevival, RevivalLevel);
        messages.AddListener(GameMsg.GoRestart, EndRun);
        messages.AddListener(GameMsg.EliminateStart, OnEliminateStart);
        messages.AddListener(GameMsg.EliminateEnd, OnEliminateEnd);
        messages.AddListener(GameMsg.PropUsed, CheckMoves);
        messages.AddListener(GameMsg.CheckMoves, CheckMoves);
        messages.AddListener(GameMsg.RestartHint, LevelEntity.StartHintTimer);
        messages.AddListener(GameMsg.GoGame, OnGoGame);
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.EndRun, RestartGame);
    }

    /// <summary>Starts the game. Screens also send this message to return to the board, which then stays as it is.</summary>
    private void OnGoGame()
    {
        if (!isRunning)
            EnterGame();
        else
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RefreshScore, false);
    }

    private void LoadGame()
    {
        SaveSystem.LoadLevel();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RefreshScore, false);
        Hold(Opening);
        StartRoutine(OpenLater());
    }

    /// <summary>Waits one frame, until the startup popups have opened. If the saved board has no moves, its level ends after they close.</summary>
    private IEnumerator OpenLater()
    {
        yield return null;
        Release(Opening);
    }

    /// <summary>Ends the run and fades to black. The next run begins in the dark, or at the next start if the player quits before.</summary>
    private void EndRun()
    {
        StopLevel();
        Data.IsStartNewGame = true;
        PlayerDataMgr.Instance.curScore = Data.Exp;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.Game_End);
    }

    /// <summary>Stops all activity on the board before another level starts.</summary>
    private void StopLevel()
    {
        StopAllRoutines();
        holds.Clear();
        ScoreSystem.TakeNewTarget();
        IsPassRewardOpen = false;
        Hold(Opening);
        sky?.CoversBlocks = false;
        PropSystem.Stop();
        foreach (var popup in new[] { UICtrlMsg.PassRewardClose, UICtrlMsg.PropPushClose, UICtrlMsg.GameOverClose })
            UICtrlDispatcher.Instance.Dispatch(popup);
    }

    /// <summary>Starts a new run. A new player sees the help first.</summary>
    private void RestartGame()
    {
        StopLevel();
        LevelEntity.ClearBlocks();
        new TaskSequence()
            .Add(!Data.HasPropTutorial && IsSwitchedOn(UICtrlMsg.HelpOpen), step => StartRoutine(OpenHelp(step)))
            .Add(_ => BeginNewGame())
            .Run();
    }

    /// <summary>Opens the help when the startup popups are closed, so that its button leads to the board. They open a frame later.</summary>
    private static IEnumerator OpenHelp(TaskStep step)
    {
        yield return null;
        yield return BoardSeen;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.HelpOpen, step);
    }

    private void BeginNewGame()
    {
        // A player who quits at the end of a run skips EndRun.
        KeepBestScore();
        // A player without a score has never played.
        Data.HasBoardRewards = Data.CurLevel > 1 || Data.Max_score == 0;
        Data.Exp = 0;
        Data.IsStartNewGame = false;
        Data.CurLevel = 1;
        Data.FetchedPassRewardLevel = [];
        Data.DiffIndex = 0;
        Data.UseNewDiff = true;
        Data.CurRevivalTimes = 0;
        Data.CurPropTimes = new int[Data.CurPropTimes.Length];
        StartLevel();
    }

    private void NextLevel()
    {
        ChannelMgr.Instance.SendEventParam(EventNames.stage_clear_times_each_level, Data.CurLevel.ToString(CultureInfo.InvariantCulture));
        Data.CurLevel++;
        Data.HasBoardRewards = true;
        Data.DiffIndex++;
        StartLevel();
    }

    /// <summary>Repeats the level on a new board, with the score at its start.</summary>
    private void RevivalLevel()
    {
        KeepBestScore();
        Data.DiffIndex = 0;
        Data.UseNewDiff = false;
        Data.IsStartNewGame = false;
        Data.Exp = Data.LevelStartScores;
        StartLevel();
    }

    /// <summary>Stores the score if it is the best one. Call this before the score is reset.</summary>
    private static void KeepBestScore()
    {
        var player = PlayerDataMgr.Instance;
        player.maxScore = Math.Max(player.maxScore, Data.Exp);
        Data.Max_score = Math.Max(Data.Max_score, Data.Exp);
    }

    private void StartLevel()
    {
        StopLevel();
        Data.IsTipsPushed = Data.IsFailedPushed = false;
        Data.PassPrizes = [];
        Data.LevelStartScores = Data.Exp;
        Data.Level = Math.Max(Data.Level, Data.CurLevel);
        if (Data.DiffIndex >= GameSettingConst.NewDiffConfig.Length)
        {
            Data.DiffIndex = 0;
            Data.UseNewDiff = false;
        }
        LevelEntity.ClearBlocks();
        LevelGenerateSystem.GenerateLevel((Data.UseNewDiff ? GameSettingConst.NewDiffConfig : GameSettingConst.NormalDiffConfig)[Data.DiffIndex]);
        SaveSystem.SaveLevel();
        ChannelMgr.Instance.StartTimedEvent(LevelTime);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.LevelChanged);
        StartRoutine(PlayBeforeAnim());
    }

    private IEnumerator PlayBeforeAnim()
    {
        // The startup popups open a frame later.
        yield return null;
        yield return BoardSeen;
        GameDispatcher.Instance.Dispatch(GameMsg.LevelOpening);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RefreshScore, false);
        yield return new WaitSeconds(GameSettingConst.ScoreAniDuration);
        sky?.CoversBlocks = true;
        var isComplete = false;
        LevelEntity.PlayDropIn(() => isComplete = true);
        yield return new WaitUntil(() => isComplete);
        sky?.CoversBlocks = false;
        Release(Opening);
        GameDispatcher.Instance.Dispatch(GameMsg.GoGame);
        if (Data is not { IsRate: false, CurLevel: RateLevel, IsNeedRate: true })
            yield break;
        yield return BoardSeen;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RateUsOpen);
    }

    private void OnCellClick((int X, int Y) cell)
    {
        if (!IsAtRest)
            return;
        if (PropSystem.IsPropSelected)
            PropSystem.OnCellTap(cell);
        else if (!LevelEntity.TryEliminate(cell))
        {
            AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.CantEliminate);
            LevelEntity.GetBlock(cell).Shake();
        }
    }

    private void OnEliminateStart()
    {
        LevelEntity.HideHint();
        Hold(Removal);
    }

    private void OnEliminateEnd(int count)
    {
        LevelEntity.StartHintTimer();
        StartRoutine(EndRemoval(count));
    }

    /// <summary>Ends a move. After a large group it opens a reward popup, and the board stays locked until the popup closes.</summary>
    private IEnumerator EndRemoval(int count)
    {
        if (Data.HasBoardRewards && count >= QMAppCommonVOStatic.gpCardGetByValue)
            yield return CoReward(UICtrlMsg.ComboBonusOpen);
        Release(Removal);
    }

    /// <summary>Checks for moves after the brush, which may have split the last group. The other tools release the board, which checks too.</summary>
    private void CheckMoves()
    {
        if (IsAtRest)
            OnRest(isTipDue: false);
    }
}
