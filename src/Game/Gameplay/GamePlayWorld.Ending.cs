namespace Quillmoor;

/// <summary>An offer of a free tool. The callback runs once and receives true if the player took the tool.</summary>
public sealed record PropPushData(bool IsTips, bool IsReset, Action<bool> Callback);

/// <summary>The current bonus at the end of a level, and the number of blocks that are still to be removed.</summary>
public sealed record PassRewardData(int Reward, int Remain);

public sealed partial class GamePlayWorld
{
    private const string Offer = "offer";
    private const int ManyBlocks = 20;
    private const int FewGroups = 3;
    private const int LargeGroup = 10;
    private const double BonusStep = 0.12;
    private const double BonusPause = 0.5;

    private static readonly Wait BoardSeen = new WaitUntil(static () => IsBoardSeen);

    /// <summary>True while the popup with the prizes of a passed level is open.</summary>
    public bool IsPassRewardOpen { get; private set; }

    /// <summary>Continues the level, ends it, or offers a tool. Runs each time the board settles.</summary>
    private void OnRest(bool isTipDue)
    {
        if (ScoreSystem.TakeNewTarget())
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.StageClear);
        var groups = LevelEntity.GetEliminableGroups();
        if (groups.Count == 0)
            LogUtil.LogNotice("[GamePlayWorld] CantEliminate");
        if (groups.Count == 0 && !TryPushProp(groups, isTips: false))
            EndGame();
        else if (groups.Count > 0 && isTipDue)
            TryPushProp(groups, isTips: true);
    }

    /// <summary>Offers a free tool that can help: as a tip while moves are left, otherwise as a rescue. Each is offered once a level.</summary>
    private bool TryPushProp(List<List<(int X, int Y)>> groups, bool isTips)
    {
        var blocks = LevelEntity.GetActiveCount();
        var isReset = blocks >= ManyBlocks && groups.Count <= FewGroups;
        if ((isTips ? Data.IsTipsPushed : Data.IsFailedPushed) || blocks == 0 || (blocks > ManyBlocks && !isReset))
            return false;
        if (!IsSwitchedOn(UICtrlMsg.PropPushOpen) || !CanHelp(groups, isReset))
            return false;
        Hold(Offer);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PropPushOpen, new PropPushData(isTips, isReset, _ => OnOfferAnswered(isTips)));
        return true;
    }

    /// <summary>Returns true if the target is out of reach for a player who always removes the largest group, and a shuffle or a meteor can change that.</summary>
    private bool CanHelp(List<List<(int X, int Y)>> groups, bool isReset)
    {
        var missing = ScoreSystem.TargetScore() - ScoreSystem.CurrentScore;
        if (new BoardForecast(LevelEntity).PlayLargestGroups() >= missing)
            return false;
        if (!isReset)
            return EstimateMeteor() >= missing;
        // A shuffle would break up a large group.
        return EstimateShuffle() >= missing && groups.TrueForAll(static group => group.Count < LargeGroup);
    }

    /// <summary>Returns the points after a lucky meteor. It strikes the rarest colours, and each other colour forms one group.</summary>
    private int EstimateMeteor()
    {
        var (points, strikes) = (ScoreSystem.ScoreForCount(PropSystem.MeteorCount), PropSystem.MeteorCount);
        foreach (var count in CountColors().Order())
        {
            var left = Math.Max(0, count - strikes);
            strikes -= count - left;
            points += left > 1 ? ScoreSystem.ScoreForCount(left) : 0;
        }
        // A single block cannot be removed, so it lowers the bonus.
        return points + ScoreSystem.BonusFor(LevelEntity.GetActiveCount() == PropSystem.MeteorCount + 1 ? 1 : 0);
    }

    /// <summary>Returns the points after a lucky shuffle. Each colour forms one group, but one block of it is left and lowers the bonus.</summary>
    private int EstimateShuffle()
    {
        var counts = CountColors();
        return counts.Sum(static count => ScoreSystem.ScoreForCount(count - 1)) + ScoreSystem.BonusFor(counts.Length);
    }

    /// <summary>Returns the number of blocks of each colour on the board.</summary>
    private int[] CountColors() => [.. LevelEntity.GetActiveCells().CountBy(cell => LevelEntity.GetBlock(cell).Color).Select(static color => color.Value)];

    /// <summary>Marks the offer as made. This happens only after the answer, so that a player who quits before sees the offer again.</summary>
    private void OnOfferAnswered(bool isTips)
    {
        // The run may have ended meanwhile.
        if (!IsAlive || !holds.Contains(Offer))
            return;
        if (isTips)
            Data.IsTipsPushed = true;
        else
            Data.IsFailedPushed = true;
        Release(Offer);
    }

    private void EndGame()
    {
        Hold(Ending);
        SaveSystem.SaveLevel();
        StartRoutine(EndGameRoutine());
    }

    private IEnumerator EndGameRoutine()
    {
        yield return CoPassReward();
        yield return BoardSeen;
        if (!ScoreSystem.IsTargetReached)
        {
            Data.IsStartNewGame = true;
            if (IsSwitchedOn(UICtrlMsg.GameOverOpen))
                UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameOverOpen);
            else
                GameDispatcher.Instance.Dispatch(GameMsg.GoRestart);
            yield break;
        }
        if (!Data.FetchedPassRewardLevel.Contains(Data.CurLevel))
        {
            IsPassRewardOpen = true;
            yield return CoReward(UICtrlMsg.FlopCardOpen);
        }
        ChannelMgr.Instance.EndTimedEvent(LevelTime);
        GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
    }

    /// <summary>Removes the remaining blocks one by one. Each of them lowers the bonus.</summary>
    private IEnumerator CoPassReward()
    {
        var screens = UICtrlDispatcher.Instance;
        var cells = LevelEntity.GetActiveCells();
        var lastStep = RewardScoresVOModel.Instance.GetVOList().Count;
        var bonus = ScoreSystem.BonusFor(0);
        screens.Dispatch(UICtrlMsg.PassRewardOpen, new PassRewardData(bonus, cells.Count));
        screens.Dispatch(UICtrlMsg.PassRewardShow);
        yield return new WaitSeconds(GameSettingConst.PassRewardFadeTimes * 2 * GameSettingConst.PassRewardFadeDuration);
        for (var i = 1; i <= GameSettingConst.PassRewardFadeTimes * 2; i++)
        {
            LevelEntity.Root.Active = i % 2 == 0;
            yield return new WaitSeconds(GameSettingConst.PassRewardFadeDuration);
        }
        for (var removed = 1; removed <= cells.Count; removed++)
        {
            LevelEntity.GetBlock(cells[removed - 1]).Eliminate(1, notify: false);
            bonus = ScoreSystem.BonusFor(removed);
            screens.Dispatch(UICtrlMsg.PassRewardUpdate, new PassRewardData(bonus, cells.Count - removed));
            if (removed < lastStep)
                yield return new WaitSeconds(BonusStep);
            else if (removed == lastStep)
                yield return new WaitSeconds(BonusPause);
        }
        ScoreSystem.Add(bonus);
        screens.Dispatch(UICtrlMsg.RefreshScore, true);
        yield return new WaitSeconds(bonus > 0 ? BonusPause : BonusPause * 2);
        screens.Dispatch(UICtrlMsg.PassRewardClose);
        if (!ScoreSystem.TakeNewTarget())
            yield break;
        screens.Dispatch(UICtrlMsg.StageClear);
        yield return new WaitSeconds(GameSettingConst.StageClearAniDuration);
    }

    /// <summary>
    /// Opens a reward popup as soon as no screen covers the board, and waits until it closes. If the cash features are off, the reward is diamonds.
    /// </summary>
    private static IEnumerator CoReward(Msg<Action?> cashPopup)
    {
        yield return BoardSeen;
        var popup = CommonUtil.Instance.IsGiftsOn() && IsSwitchedOn(cashPopup) ? cashPopup : UICtrlMsg.FreeDiamondOpen;
        if (!IsSwitchedOn(popup))
            yield break;
        var isClosed = false;
        UICtrlDispatcher.Instance.Dispatch(popup, () => isClosed = true);
        yield return new WaitUntil(() => isClosed);
    }

    /// <summary>Returns false if a popup is switched off. The board must not wait for such a popup, because it never answers.</summary>
    private static bool IsSwitchedOn(BaseMsg popup) => UICtrlDispatcher.Instance.HasListener(popup);
}
