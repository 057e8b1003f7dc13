using static Quillmoor.G001_topBar;

namespace Quillmoor;

/// <summary>Shows level, target and score above the board, and the four tools below it.</summary>
public sealed class TopBarUI : BaseUI<com_topBar>
{
    private const double CountSeconds = 2;
    private const double PulseSeconds = 0.5;
    private const double PulseStep = 0.03;

    /// <summary>Seconds until disabled tools turn grey. Most removals are shorter.</summary>
    private const double GrayDelay = 0.5;
    private static readonly Vector2 MarkOffset = new(0, 10);

    private FlyingScores flyingScores = null!;
    private UIButton[] props = [];
    private (string Title, string Description) propTip;
    private Tween? counting;
    private Tween? pulse;
    private int shownScore;
    private double lastRest;

    /// <summary>Start position of a meteor, in coordinates of the UI root.</summary>
    public Vector2 MeteorMark => Panel.Meteor.StartMark.LocalToRoot(Vector2.Zero);

    public void Refresh(bool animated)
    {
        RefreshPropCounts();
        Panel.Level.SetText(QMLocalDataCtrl.Instance.CurLevel);
        Panel.Target.SetText(ScoreSystem.TextOf(ScoreSystem.TargetScore()));
        if (animated)
        {
            // `ShowGoalReached` shows the tick later.
            SetScoreTextWithAnim(ScoreSystem.CurrentScore);
            return;
        }
        Panel.GoalPage.SelectedIndex = ScoreSystem.IsTargetReached ? 1 : 0;
        SetScoreText(ScoreSystem.CurrentScore);
    }

    public void RefreshPropCounts()
    {
        var counts = QMLocalDataCtrl.Instance.PropCount;
        for (var i = 0; i < Math.Min(counts.Length, props.Length); i++)
            props[i].Title = "x" + counts[i].ToString(CultureInfo.InvariantCulture);
    }

    public void SetScoreText(int score)
    {
        counting?.Kill();
        ShowScore(score);
    }

    /// <summary>Counts up from the number that is shown now.</summary>
    public void SetScoreTextWithAnim(int score)
    {
        counting?.Kill();
        counting = GameRun.Current.Tweens.To(() => shownScore, value => ShowScore((int)value), score, CountSeconds).With(Ease.QuadOut).For(Panel);
    }

    /// <summary>Shows the name of the active tool and what to do with it.</summary>
    /// <param name="title">The key of a text.</param>
    /// <param name="description">The key of a text.</param>
    public void ShowPropTip(string title, string description)
    {
        propTip = (title, description);
        Panel.Tip.SetText($"{LangueText.GetText(title)}: {LangueText.GetText(description)}");
        Panel.ToolPage.SelectedIndex = 1;
    }

    public void HidePropTip() => Panel.ToolPage.SelectedIndex = 0;

    public void PulsePropButton(int index)
    {
        StopPropPulse();
        if (props.ElementAtOrDefault(index) is not { } button)
            return;
        SetActive(button, true);
        button.Scale = new Vector2(0.95f);
        pulse = GameRun.Current.Tweens.To(() => button.Scale, value => button.Scale = value, new Vector2(1.05f), PulseSeconds)
            .With(Ease.SineInOut).Loop(-1, backAndForth: true).Every(PulseStep).For(button);
    }

    public void StopPropPulse()
    {
        pulse?.Kill();
        foreach (var prop in props)
        {
            SetActive(prop, false);
            prop.Scale = Vector2.One;
        }
    }

    /// <summary>Announces the number and the target of the level that begins.</summary>
    public void PlayHintTargetTra()
    {
        Panel.LevelLine.SetText($"{LangueText.GetText("Level")}: {QMLocalDataCtrl.Instance.CurLevel}");
        Panel.TargetLine.SetText($"{LangueText.GetText("Target")}: {ScoreSystem.TextOf(ScoreSystem.TargetScore())}");
        Panel.IntroMove.SetHook("readyGo", static () => AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.ReadyGo));
        Panel.IntroMove.Play();
    }

    /// <summary>Ticks off the target. The tick stays until the next level.</summary>
    public void ShowGoalReached()
    {
        Panel.GoalPage.SelectedIndex = 1;
        Panel.GoalMove.Play();
    }

    public void PlayEliminateEachTextUi(Vector2 at, int score, SKColor color) =>
        flyingScores.ShowBlock(score, color, at, Panel.ScoreMark.LocalToRoot(MarkOffset));

    public void PlayEliminateFinalEachTextUi(Vector2 at, int score, SKColor color) => flyingScores.ShowGroup(score, color, at);

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Normal;
        info.NeedUpdate = true;
    }

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        flyingScores = new FlyingScores(Panel, () => Panel.BumpMove.Play());
        flyingScores.Prepare();
        props = [Panel.Hammer, Panel.Brush, Panel.Swap, Panel.Meteor];
        for (var i = 0; i < props.Length; i++)
        {
            var index = i;
            props[i].Sound = AssetLoader.SyncLoadAudio("Audio/" + GameAudioConst.PropClick);
            // Ignores the second click of a double click, because it would deselect the tool.
            UIUtil.OnFirstClick(props[i], () => Ctrl<TopBarUICtrl>().SelectProp(index));
        }
    }

    protected override void OnOpenBefore()
    {
        Panel.HeaderPage.SelectedIndex = UIMgr.GetDynamicUI(nameof(BasicInfoUI)) == null ? 0 : 1;
        Refresh(animated: false);
    }

    protected override void AddListeners()
    {
        AppDispatcher.AddListener(AppMsg.UIOpened, MakeRoom);
        AppDispatcher.AddListener(AppMsg.UIClosed, MakeRoom);
    }

    /// <summary>Disables the tools until the board is idle.</summary>
    protected override void OnRefresh()
    {
        var isUsable = GamePlayWorld.Current is { IsAtRest: true };
        var time = GameRun.Current.Clock.Time;
        if (isUsable)
            lastRest = time;
        foreach (var prop in props)
            (prop.Touchable, prop.Grayed) = (isUsable, time - lastRest > GrayDelay);
    }

    protected override void OnLanguageChanged()
    {
        if (Panel.ToolPage.SelectedIndex == 1)
            ShowPropTip(propTip.Title, propTip.Description);
    }

    protected override void OnDestroy() => flyingScores.Dispose();

    private static void SetActive(UIButton prop, bool isActive) => prop.GetController("active")!.SelectedIndex = isActive ? 1 : 0;

    /// <summary>Moves the score down while the second balance bar is open, which covers its usual position.</summary>
    private void MakeRoom(BaseUI screen)
    {
        if (screen is BasicInfoUI)
            Panel.HeaderPage.SelectedIndex = screen.IsClosed ? 0 : 1;
    }

    private void ShowScore(int score)
    {
        shownScore = score;
        Panel.Score.SetText(ScoreSystem.TextOf(score));
    }
}
