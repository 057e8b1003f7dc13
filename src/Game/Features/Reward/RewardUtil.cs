namespace Quillmoor;

/// <summary>Small services that many screens with rewards share.</summary>
public static class RewardUtil
{
    private const double FadeTime = 0.7;

    /// <summary>Fades the screen to black and back. The first action runs in the dark, the second at the end.</summary>
    public static void ShowBlackAnim(Action? inTheDark = null, Action? done = null)
    {
        var run = GameRun.Current;
        if (run.UI.Packages.Create("G001_main", "com_blackAnim") is not { } black)
            return;
        black.Size = run.UI.Size;
        black.Alpha = 0;
        UIMgr.Instance.SetUILayerAddTop(black, UILayer.System);
        run.Tweens.To(() => black.Alpha, value => black.Alpha = value, 1, FadeTime).With(Ease.Linear).Then(() =>
        {
            run.Guard(() => inTheDark?.Invoke(), nameof(RewardUtil));
            run.Tweens.To(() => black.Alpha, value => black.Alpha = value, 0, FadeTime).With(Ease.Linear).Then(() =>
            {
                black.Dispose();
                done?.Invoke();
            });
        });
    }
}
