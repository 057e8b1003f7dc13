using static Quillmoor.G001_topBar;

namespace Quillmoor;

/// <summary>Level, target and score above the board, the four tools below it.</summary>
public sealed class TopBarUI : BaseUI<com_topBar>
{
    private const double CountSeconds = 2;
    private UIButton[] props = [];
    private Tween? counting;
    private int shownScore;

    public void Refresh(bool animated)
    {
        RefreshPropCounts();
        Panel.Level.SetText(Text(QMLocalDataCtrl.Instance.CurLevel));
        Panel.Target.SetText(Text(ScoreSystem.TargetScore()));
        if (animated)
            SetScoreTextWithAnim(ScoreSystem.CurrentScore);
        else
            SetScoreText(ScoreSystem.CurrentScore);
    }

    public void RefreshPropCounts()
    {
        var counts = QMLocalDataCtrl.Instance.PropCount;
        for (var i = 0; i < Math.Min(counts.Length, props.Length); i++)
            props[i].Title = "x" + Text(counts[i]);
    }

    public void SetScoreText(int score)
    {
        shownScore = score;
        Panel.Score.SetText(Text(score));
    }

    /// <summary>Counts up from the number that is shown now.</summary>
    public void SetScoreTextWithAnim(int score)
    {
        counting?.Kill();
        counting = GameRun.Current.Tweens.To(() => shownScore, value => SetScoreText((int)value), score, CountSeconds).With(Ease.QuadOut).For(Panel);
    }

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        props = [Panel.Hammer, Panel.Brush, Panel.Swap, Panel.Meteor];
    }

    protected override void OnOpenBefore(object? param) => Refresh(animated: false);

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}

public sealed class TopBarUICtrl : ScreenCtrl<TopBarUI>
{
    protected override uint OpenId => UICtrlMsg.TopBarOpen;

    protected override uint CloseId => UICtrlMsg.TopBarClose;

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.RefreshScore, OnRefresh);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OpenUI);
    }

    protected override void RemoveListeners()
    {
        base.RemoveListeners();
        UICtrlDispatcher.RemoveListener(UICtrlMsg.RefreshScore, OnRefresh);
        CtrlDispatcher.RemoveListener(CtrlMsg.MainSceneStart, OpenUI);
    }

    private void OnRefresh(object? animated) => View?.Refresh(animated is true);
}
