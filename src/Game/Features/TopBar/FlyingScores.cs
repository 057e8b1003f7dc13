namespace Quillmoor;

/// <summary>Numbers that rise from removed blocks. Their texts are kept for the next ones.</summary>
internal sealed class FlyingScores : IDisposable
{
    private const float Overshoot = 1.2f;
    private const float FlySpeed = 1600;
    private const double ShrinkSeconds = 0.1;
    private const double AppearSeconds = 0.3;
    private const double StaySeconds = 0.8;

    private readonly Stack<UIText> spare = [];

    private static Tweener Tweens => GameRun.Current.Tweens;

    /// <summary>A small number that flies to where the score is shown.</summary>
    public void ShowBlock(int score, SKColor color, Vector2 from, Vector2 to)
    {
        var text = Take(score, color, 48, from);
        var seconds = Vector2.Distance(from, to) / FlySpeed + 0.4;
        Scale(text, 0.3f, seconds).With(Ease.BackIn, Overshoot);
        Tweens.To(() => text.Position, value => text.Position = value, to, seconds).With(Ease.SineOut).For(text)
            .Then(() => Scale(text, 0, ShrinkSeconds).With(Ease.QuadIn).Then(() => Return(text)));
    }

    /// <summary>The worth of a whole group, where its last block was.</summary>
    public void ShowGroup(int score, SKColor color, Vector2 at)
    {
        var text = Take(score, color, 70, at);
        text.Scale = UIAnimConfig.OpenAnimStartScale;
        Scale(text, 1, AppearSeconds).With(Ease.BackOut)
            .Then(() => Scale(text, 0.8f, StaySeconds).With(Ease.BackIn, Overshoot)
                .Then(() => Tweens.To(() => text.Alpha, value => text.Alpha = value, 0, ShrinkSeconds).For(text).Then(() => Return(text))));
    }

    public void Dispose()
    {
        while (spare.TryPop(out var text))
            text.Dispose();
    }

    private static Tween Scale(UIText text, float end, double seconds) =>
        Tweens.To(() => text.Scale, value => text.Scale = value, new Vector2(end), seconds).For(text);

    private UIText Take(int score, SKColor color, float size, Vector2 at)
    {
        if (!spare.TryPop(out var text))
            text = new UIText { Name = "score", Touchable = false, Pivot = new Vector2(0.5f, 0), PivotAsAnchor = true };
        text.Look = new TextStyle { Font = "Carter One", Size = size, Color = color, Outline = SKColors.White, OutlineWidth = 3 };
        text.SetText(score);
        (text.Scale, text.Alpha, text.Position) = (Vector2.One, 1, at);
        UIMgr.Instance.SetUILayerAddTop(text, UILayer.Animation);
        return text;
    }

    private void Return(UIText text)
    {
        text.RemoveFromParent();
        spare.Push(text);
    }
}
