namespace Quillmoor;

/// <summary>Offers a free tool. It is told once whether the player took it.</summary>
public sealed record PropPushData(bool IsTips, bool IsReset, Action<bool> Callback);

/// <summary>The bonus at the end of a level, and the blocks that are still to go.</summary>
public sealed record PassRewardData(int Reward, int Remain);

public sealed partial class GamePlayWorld
{
    private const string Offer = "offer";
    private const int ManyBlocks = 20;
    private const int FewGroups = 3;
    private const double BonusStep = 0.12;
    private const double BonusPause = 0.5;

    /// <summary>The only place that asks whether the level can go on; it is asked when the board has come to rest.</summary>
    private void OnRest(bool isTipDue)
    {
        if (isTargetNew)
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.StageClear);
        isTargetNew = false;
        var groups = LevelEntity.GetEliminableGroups().Count;
        if (groups == 0)
            LogUtil.LogNotice("[GamePlayWorld] CantEliminate");
        if (groups == 0 && !TryPushProp(groups, isTips: false))
            EndGame();
        else if (groups > 0 && isTipDue)
            TryPushProp(groups, isTips: true);
    }

    /// <summary>Offers a tool once a level while the target is not reached: a tip while moves are left, a rescue when none is.</summary>
    private bool TryPushProp(int groups, bool isTips)
    {
        var blocks = LevelEntity.GetActiveCount();
        var isReset = blocks >= ManyBlocks && groups <= FewGroups;
        if ((isTips ? Data.IsTipsPushed : Data.IsFailedPushed) || ScoreSystem.IsTargetReached || blocks == 0 || (blocks > ManyBlocks && !isReset))
            return false;
        Hold(Offer);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PropPushOpen, new PropPushData(isTips, isReset, _ => OnOfferAnswered(isTips)));
        return true;
    }

    /// <summary>An offer counts when it is answered: whoever quits meanwhile gets it again.</summary>
    private void OnOfferAnswered(bool isTips)
    {
        if (!IsAlive)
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
        if (ScoreSystem.IsTargetReached)
        {
            ShowPassPopup();
            yield break;
        }
        Data.IsStartNewGame = true;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameOverOpen);
    }

    /// <summary>Takes away what is left, block by block, while the bonus shrinks.</summary>
    private IEnumerator CoPassReward()
    {
        var screens = UICtrlDispatcher.Instance;
        var cells = LevelEntity.GetActiveCells();
        var rewards = RewardScoresVOModel.Instance.GetVOList();
        var step = 0;
        screens.Dispatch(UICtrlMsg.PassRewardOpen, new PassRewardData(rewards[0].rewardScores, cells.Count));
        screens.Dispatch(UICtrlMsg.PassRewardShow);
        yield return new WaitSeconds(GameSettingConst.PassRewardFadeTimes * 2 * GameSettingConst.PassRewardFadeDuration);
        for (var i = 1; i <= GameSettingConst.PassRewardFadeTimes * 2; i++)
        {
            LevelEntity.Root.Active = i % 2 == 0;
            yield return new WaitSeconds(GameSettingConst.PassRewardFadeDuration);
        }
        for (var i = 0; i < cells.Count; i++)
        {
            LevelEntity.GetBlock(cells[i]).Eliminate(1, notify: false);
            var isLower = step + 1 < rewards.Count;
            if (isLower)
                step++;
            screens.Dispatch(UICtrlMsg.PassRewardUpdate, new PassRewardData(rewards[step].rewardScores, cells.Count - i - 1));
            if (isLower)
                yield return new WaitSeconds(BonusStep);
            else if (i == step)
                yield return new WaitSeconds(BonusPause);
        }
        var wasReached = ScoreSystem.IsTargetReached;
        ScoreSystem.CurrentScore += rewards[step].rewardScores;
        screens.Dispatch(UICtrlMsg.RefreshScore, true);
        yield return new WaitSeconds(rewards[step].rewardScores > 0 ? BonusPause : BonusPause * 2);
        screens.Dispatch(UICtrlMsg.PassRewardClose);
        if (wasReached || !ScoreSystem.IsTargetReached)
            yield break;
        screens.Dispatch(UICtrlMsg.StageClear);
        yield return new WaitSeconds(GameSettingConst.StageClearAniDuration);
    }

    private void ShowPassPopup()
    {
        if (Data.FetchedPassRewardLevel.Contains(Data.CurLevel))
            OnLevelPassed();
        else
            OpenReward(UICtrlMsg.FlopCardOpen, OnLevelPassed);
    }

    private void OnLevelPassed()
    {
        if (!IsAlive)
            return;
        ChannelMgr.Instance.EndTimedEvent(LevelTime);
        GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
    }

    /// <summary>Opens a reward popup and goes on when it closes. Without the cash features it is a gift of diamonds.</summary>
    private static void OpenReward(Msg<Action?> cashPopup, Action next) => UICtrlDispatcher.Instance.Dispatch(
        PlayerDataMgr.Instance.IsGiftsOn && UICtrlDispatcher.Instance.HasListener(cashPopup) ? cashPopup : UICtrlMsg.FreeDiamondOpen, next);
}
