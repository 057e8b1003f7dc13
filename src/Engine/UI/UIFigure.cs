namespace Quillmoor.Engine;

/// <summary>Shows an instance of a world template. It is animated while it is visible, even if the game is paused.</summary>
public sealed class UIFigure : UIGraph
{
    private const double ChangeSeconds = 0.3;
    private string clip = "";

    public UIFigure(Template template)
    {
        var made = template.Create();
        foreach (var player in made.GetAll<MotionPlayer>())
            player.IsUnscaled = true;
        NativeObject = made;
    }

    public MotionPlayer? Player => NativeObject?.Get<MotionPlayer>();

    /// <summary>The clip that is played in a loop. A visible figure blends into the new clip. An empty name changes nothing.</summary>
    public string Clip
    {
        get => clip;
        set
        {
            clip = value;
            if (clip.Length > 0)
                Player?.Play(clip, fade: IsSeenFromStage() ? ChangeSeconds : 0);
        }
    }

    /// <summary>Plays a clip as many times as the template defines.</summary>
    public void Start(string name) => Player?.Play(name, Player.Clips.GetValueOrDefault(name)?.Times ?? 1);

    public override bool Update(double seconds)
    {
        NativeObject?.Active = IsSeenFromStage();
        return base.Update(seconds);
    }

    public override void Dispose()
    {
        var made = NativeObject;
        base.Dispose();
        made?.Destroy();
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Width / 2, Height / 2);
        base.Draw(canvas);
    }

    protected internal override UIObject? HitTest(Vector2 point) => IsListening ? base.HitTest(point) : null;

    private bool IsSeenFromStage()
    {
        UIObject? item = this;
        while (item is { IsSeen: true, Parent: not null })
            item = item.Parent;
        return item == Run.UI;
    }
}
