namespace Quillmoor.Engine;

/// <summary>A template of the world in the middle of its place. It moves while it is seen, whatever the game's time does.</summary>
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

    /// <summary>The clip that it plays without end; what is seen already changes over softly. Empty leaves it as it stands.</summary>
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

    /// <summary>Plays a clip as often as its template says.</summary>
    public void Start(string name) => Player?.Play(name, Player.Clips.GetValueOrDefault(name)?.Times ?? 1);

    public override bool MoveOn(double seconds)
    {
        NativeObject?.Active = IsSeenFromStage();
        return base.MoveOn(seconds);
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
