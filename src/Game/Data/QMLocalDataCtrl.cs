namespace Quillmoor;

/// <summary>The stored state of a run on this device: board, scores, tools and flags. It is never sent to the server.</summary>
public sealed class QMLocalDataCtrl : BaseCtrl
{
    private readonly Dictionary<string, object> cache = [];

    public static QMLocalDataCtrl Instance => ModuleMgr.GetCtrl<QMLocalDataCtrl>();

    /// <summary>The highest level reached.</summary>
    public int Level { get => Get(PrefsKeyConst.level, 1); set => Set(PrefsKeyConst.level, value); }

    /// <summary>The level being played.</summary>
    public int CurLevel { get => Get(PrefsKeyConst.curLevel, 1); set => Set(PrefsKeyConst.curLevel, value); }

    /// <summary>The score of the whole run.</summary>
    public int Exp { get => Get(PrefsKeyConst.exp, 0); set => Set(PrefsKeyConst.exp, value); }

    public int Max_score { get => Get(PrefsKeyConst.max_score, 0); set => Set(PrefsKeyConst.max_score, value); }

    public int LevelStartScores { get => Get(PrefsKeyConst.levelStartScores, 0); set => Set(PrefsKeyConst.levelStartScores, value); }

    /// <summary>The score that belongs to <see cref="LastLevel"/>.</summary>
    public int LoadScores { get => Get(PrefsKeyConst.loadScores, 0); set => Set(PrefsKeyConst.loadScores, value); }

    /// <summary>The board of the level in progress. After a change in place, call <see cref="SaveLastLevel"/>.</summary>
    public LevelData LastLevel
    {
        get => Get(PrefsKeyConst.lastLevel, static () => new LevelData(), static board => board.IsWhole());
        set => Set(PrefsKeyConst.lastLevel, value);
    }

    /// <summary>True if a board is stored and can be read.</summary>
    public bool HasLastLevel => cache.ContainsKey(PrefsKeyConst.lastLevel) || PrefsUtil.ReadObject<LevelData>(PrefsKeyConst.lastLevel) is { } board && board.IsWhole();

    /// <summary>True if the next start begins a new run instead of continuing the stored board.</summary>
    public bool IsStartNewGame { get => Get(PrefsKeyConst.isStartNewGame, true); set => Set(PrefsKeyConst.isStartNewGame, value); }

    /// <summary>
    /// True if blocks can contain gold and large groups bring a bonus. False in level 1 after a run in which no level was passed, so that starting
    /// over pays nothing.
    /// </summary>
    public bool HasBoardRewards { get => Get(PrefsKeyConst.hasBoardRewards, true); set => Set(PrefsKeyConst.hasBoardRewards, value); }

    public int DiffIndex { get => Get(PrefsKeyConst.diffIndex, 0); set => Set(PrefsKeyConst.diffIndex, value); }

    /// <summary>True while the difficulty follows the steps for new players.</summary>
    public bool UseNewDiff { get => Get(PrefsKeyConst.useNewDiff, true); set => Set(PrefsKeyConst.useNewDiff, value); }

    public int CurRevivalTimes { get => Get(PrefsKeyConst.curRevivalTimes, 0); set => Set(PrefsKeyConst.curRevivalTimes, value); }

    /// <summary>The number of each of the four tools that the player has.</summary>
    public int[] PropCount { get => Get<int[]>(PrefsKeyConst.propCount, static () => [1, 1, 1, 1], IsForTools); set => Set(PrefsKeyConst.propCount, value); }

    /// <summary>The number of times that each of the four tools was used in this run.</summary>
    public int[] CurPropTimes { get => Get<int[]>(PrefsKeyConst.curPropTimes, static () => [0, 0, 0, 0], IsForTools); set => Set(PrefsKeyConst.curPropTimes, value); }

    public bool HasPropTutorial { get => Get(PrefsKeyConst.hasPropTutorial, false); set => Set(PrefsKeyConst.hasPropTutorial, value); }

    /// <summary>True if a tool was already offered as a tip in this level.</summary>
    public bool IsTipsPushed { get => Get(PrefsKeyConst.isTipsPushed, false); set => Set(PrefsKeyConst.isTipsPushed, value); }

    /// <summary>True if a tool was already offered as a rescue in this level.</summary>
    public bool IsFailedPushed { get => Get(PrefsKeyConst.isFailedPushed, false); set => Set(PrefsKeyConst.isFailedPushed, value); }

    public List<int> FetchedPassRewardLevel
    {
        get => Get<List<int>>(PrefsKeyConst.fetchedPassRewardLevel, static () => []);
        set => Set(PrefsKeyConst.fetchedPassRewardLevel, value);
    }

    /// <summary>The bonus and the four cards that the player gets for the level in progress. Empty until they are shown.</summary>
    public List<FlopPrize> PassPrizes
    {
        get => Get<List<FlopPrize>>(PrefsKeyConst.passPrizes, static () => [], static prizes => !prizes.Contains(null!));
        set => Set(PrefsKeyConst.passPrizes, value);
    }

    public bool IsRate { get => Get(PrefsKeyConst.isRate, false); set => Set(PrefsKeyConst.isRate, value); }

    public GuideBalance guideBalance { get => Get(PrefsKeyConst.guideBalance, static () => new GuideBalance()); set => Set(PrefsKeyConst.guideBalance, value); }

    public int LastQuitTimeStamp { get => Get(PrefsKeyConst.lastQuitTimeStamp, 0); set => Set(PrefsKeyConst.lastQuitTimeStamp, value); }

    public int SuperCount { get => Get(PrefsKeyConst.superCount, 0); set => Set(PrefsKeyConst.superCount, value); }

    public int MaxCountInterstitial { get => Get(PrefsKeyConst.maxCountInterstitial, 60); set => Set(PrefsKeyConst.maxCountInterstitial, value); }

    public int GoldBlockReward { get => Get(PrefsKeyConst.goldBlockReward, 0); set => Set(PrefsKeyConst.goldBlockReward, value); }

    public int RandomChestReward { get => Get(PrefsKeyConst.randomChestReward, 0); set => Set(PrefsKeyConst.randomChestReward, value); }

    public bool AdState { get => Get(PrefsKeyConst.adState, false); set => Set(PrefsKeyConst.adState, value); }

    /// <summary>True if players of this country may be asked to rate the game.</summary>
    public bool IsNeedRate => Model<LoginModel>().data?.ip_country is not { Length: > 0 } country || !QMAppCommonVOStatic.rateByCountrys.Any(country.Contains);

    public void SaveLastLevel() => LastLevel = LastLevel;

    public void SavePropCount() => PropCount = PropCount;

    public void SaveCurPropTimes() => CurPropTimes = CurPropTimes;

    public void SaveFetchedPassRewardLevel() => FetchedPassRewardLevel = FetchedPassRewardLevel;

    public void SavePassPrizes() => PassPrizes = PassPrizes;

    /// <summary>Marks the prizes of the current level as taken, so that they are not offered again.</summary>
    public void NotePassReward()
    {
        if (!FetchedPassRewardLevel.Contains(CurLevel))
            FetchedPassRewardLevel.Add(CurLevel);
        SaveFetchedPassRewardLevel();
    }

    public void SaveGuideBalance() => guideBalance = guideBalance;

    /// <summary>Returns false for a damaged list, which is replaced. After adding a tool, extend the stored lists, or players lose their tools.</summary>
    private static bool IsForTools(int[] counts) => counts.Length == 4;

    private T Get<T>(string key, T otherwise) where T : struct => (T)(cache.GetValueOrDefault(key) ?? Load(key, otherwise));

    private T Get<T>(string key, Func<T> otherwise, Func<T, bool>? isSound = null) where T : class =>
        (T)(cache.GetValueOrDefault(key) ?? Load(key, otherwise(), value => isSound?.Invoke((T)value) != false));

    private void Set(string key, object value)
    {
        Write(key, value);
        cache[key] = value;
    }

    /// <summary>Reads a stored value. A value that is missing or damaged is replaced by the default and stored.</summary>
    private object Load(string key, object otherwise, Func<object, bool>? isSound = null)
    {
        var value = PrefsUtil.HasKey(key) ? Read(key, otherwise) : null;
        if (value == null || isSound?.Invoke(value) == false)
            Write(key, value = otherwise);
        return cache[key] = value;
    }

    private static object? Read(string key, object otherwise) => otherwise switch
    {
        int number => PrefsUtil.ReadInt(key, number),
        bool flag => PrefsUtil.ReadBool(key, flag),
        _ => PrefsUtil.ReadObject(key, otherwise.GetType()),
    };

    private static void Write(string key, object value)
    {
        if (value is int number)
            PrefsUtil.WriteInt(key, number);
        else if (value is bool flag)
            PrefsUtil.WriteBool(key, flag);
        else
            PrefsUtil.WriteObject(key, value);
    }
}
