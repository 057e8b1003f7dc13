namespace Quillmoor;

/// <summary>The sky behind the board. Also covers blocks that are still above the board.</summary>
public sealed class SkyView : Component
{
    private Cover cover = null!;

    /// <summary>Hides blocks above the board while a new level drops in.</summary>
    public bool CoversBlocks { get => cover.Enabled; set => cover.Enabled = value; }

    protected override void OnWake()
    {
        Object.Add(new SpriteFullAdaptiveMB { Distance = Object.Position.Z, KeepsShape = true });
        cover = Object.Add<Cover>();
        cover.Enabled = false;
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.StageClear, Cheer);
    }

    private void Cheer()
    {
        var owlet = Object.Get<MotionPlayer>();
        owlet?.Play("cheer", times: 1);
        owlet?.Queue("blink");
    }

    /// <summary>Draws the sky above the board again, in front of the blocks.</summary>
    private sealed class Cover : Renderer
    {
        private const float BoardTop = 3.25f;

        public override SKRect Bounds => Object.Get<SpriteRenderer>()!.Bounds;

        protected override void OnWake() => SortingOrder = 10;

        protected override void Draw(SKCanvas canvas)
        {
            var area = new SKRect(Bounds.Left * 100, Bounds.Top * 100, Bounds.Right * 100, Bounds.Bottom * 100);
            canvas.Save();
            canvas.ClipRect(area with { Bottom = (Object.Position.Y - BoardTop) * 100 / Object.Scale.Y });
            Object.Get<SpriteRenderer>()!.Sprite?.Draw(canvas, area, SKColors.White);
            canvas.Restore();
        }
    }
}
