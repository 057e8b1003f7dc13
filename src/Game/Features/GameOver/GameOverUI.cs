using static Quillmoor.G005_gameOver;

namespace Quillmoor;

/// <summary>Opens when no move is left and the target was missed. The player repeats the level after a video, or starts over.</summary>
public sealed class GameOverUI : BaseUI<com_gameOver>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: "");

    protected override void OnCreate()
    {
        Panel.Revive.OnClick(() => RewardUtil.WatchVideoSucceed(Revive));
        Panel.GiveUp.OnClick(GiveUp);
    }

    protected override void OnOpenBefore()
    {
        var (score, target) = (ScoreSystem.CurrentScore, ScoreSystem.TargetScore());
        Panel.Score.SetText(ScoreSystem.TextOf(score));
        var best = PlayerDataMgr.Instance.maxScore;
        Panel.RecordPage.SelectedIndex = score > best ? 1 : 0;
        Panel.Best.SetVar("value", ScoreSystem.TextOf(best));
        Panel.Progress.Value = 100.0 * score / target;
        Panel.Missing.SetVar("value", ScoreSystem.TextOf(target - score));
        var data = QMLocalDataCtrl.Instance;
        Panel.Revive.Title = GetText("Play level {0} again", data.CurLevel.ToString(CultureInfo.InvariantCulture));
        Panel.Restart.SetText(GetText("You'll start with {0} points", ScoreSystem.TextOf(data.LevelStartScores)));
        AudioMgr.Instance.PlayJingle(GameAudioConst.GameOver);
        UIUtil.FadeInAfter(Panel.GiveUp, GameSettingConst.BtnDuration);
    }

    private static string GetText(string key, string number) => LangueText.GetText(key).Replace("{0}", number, StringComparison.Ordinal);

    private void Revive()
    {
        if (IsClosed)
            return;
        ChannelMgr.Instance.SendEvent(EventNames.game_over_ad_click);
        RequestClose();
        QMLocalDataCtrl.Instance.CurRevivalTimes++;
        GameDispatcher.Dispatch(GameMsg.GoRevival);
        // The player has paid with a video.
        PlayerDataMgr.Instance.Commit();
    }

    private void GiveUp()
    {
        RequestClose();
        ChannelMgr.Instance.SendEvent(EventNames.game_over_give_up);
        GameDispatcher.Dispatch(GameMsg.GoRestart);
    }
}

public sealed class GameOverUICtrl() : ScreenCtrl<GameOverUI>(UICtrlMsg.GameOverOpen, UICtrlMsg.GameOverClose);
