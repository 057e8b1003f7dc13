namespace Quillmoor;

/// <summary>Score numbers that appear over removed blocks. The images of block scores are cached.</summary>
internal sealed class FlyingScores(UIComponent parent, Action arrived) : IDisposable
{
    private const float BlockSize = 48;
    private const float GroupSize = 70;
    private const float FlySpeed = 1600;
    private const double ShrinkSeconds = 0.1;
    private const double AppearSeconds = 0.3;
    private const double StaySeconds = 0.8;

    /// <summary>A dark rim around the white outline. It separates a number from bright blocks and their white emblems.</summary>
    private static readonly SKColor RimColor = new(0x20, 0x06, 0x3a);

    private readonly Stack<UIImage> spare = [];
    private readonly Dictionary<(int Score, SKColor Color), Texture> textures = [];
    private readonly UIText text = new();

    private static Tweener Tweens => GameRun.Current.Tweens;

    /// <summary>Renders the first number of each colour in advance, so that it does not delay the player's first move.</summary>
    public void Prepare()
    {
        foreach (var color in GameSettingConst.BlockColors)
            GetTexture(ScoreSystem.ScoreOfBlock(1), color);
    }

    /// <summary>Shows the score of one block. The number flies to the total score.</summary>
    public void ShowBlock(int score, SKColor color, Vector2 from, Vector2 to)
    {
        var number = Take(GetTexture(score, color), from);
        var seconds = Vector2.Distance(from, to) / FlySpeed + 0.4;
        Scale(number, 0.3f, seconds).With(Ease.BackIn, GameSettingConst.ScoreFlySpeed);
        Tweens.To(() => number.Position, value => number.Position = value, to, seconds).With(Ease.SineOut).For(number)
            .Then(() =>
            {
                arrived();
                Scale(number, 0, ShrinkSeconds).With(Ease.QuadIn).Then(() => Return(number));
            });
    }

    /// <summary>Shows the score of a whole group at the position of its last block.</summary>
    public void ShowGroup(int score, SKColor color, Vector2 at)
    {
        var texture = Render(score, color, GroupSize);
        var room = GameRun.Current.UI.Size.X - texture.Width / 2;
        var number = Take(texture, new Vector2(Math.Clamp(at.X, texture.Width / 2, room), at.Y - texture.Height / 2));
        number.Scale = UIAnimConfig.OpenAnimStartScale;
        Scale(number, 1, AppearSeconds).With(Ease.BackOut)
            .Then(() => Scale(number, 0.8f, StaySeconds).With(Ease.BackIn, GameSettingConst.ScoreFlySpeed)
                .Then(() => Tweens.To(() => number.Alpha, value => number.Alpha = value, 0, ShrinkSeconds).For(number).Then(() =>
                {
                    Return(number);
                    texture.Dispose();
                })));
    }

    public void Dispose()
    {
        while (spare.TryPop(out var number))
            number.Dispose();
        foreach (var texture in textures.Values)
            texture.Dispose();
        text.Dispose();
    }

    private static Tween Scale(UIObject number, float end, double seconds) =>
        Tweens.To(() => number.Scale, value => number.Scale = value, new Vector2(end), seconds).For(number);

    private Texture GetTexture(int score, SKColor color)
    {
        if (!textures.TryGetValue((score, color), out var texture))
            textures[(score, color)] = texture = Render(score, color, BlockSize);
        return texture;
    }

    private Texture Render(int score, SKColor color, float size)
    {
        text.Look = new TextStyle
        {
            Font = "Carter One",
            Size = size,
            Color = color,
            Outline = SKColors.White,
            OutlineWidth = 3,
            Rim = RimColor,
            RimWidth = 3,
        };
        text.SetText(ScoreSystem.TextOf(score));
        return text.ToTexture();
    }

    private UIImage Take(Texture texture, Vector2 at)
    {
        if (!spare.TryPop(out var number))
            number = new UIImage { Name = "score", Touchable = false, Pivot = new Vector2(0.5f, 0), PivotAsAnchor = true };
        number.Texture = texture;
        (number.Size, number.Scale, number.Alpha, number.Position) = (new Vector2(texture.Width, texture.Height), Vector2.One, 1, at);
        parent.AddChild(number);
        return number;
    }

    private void Return(UIImage number)
    {
        number.RemoveFromParent();
        number.Texture = null;
        spare.Push(number);
    }
}
