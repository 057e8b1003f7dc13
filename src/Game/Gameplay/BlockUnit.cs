namespace Quillmoor;

/// <summary>Cell, score and colour of a removed block, for its texts and rewards.</summary>
public sealed record BlockScoreInfo((int X, int Y) Cell, int Score, int Color = 0);

/// <summary>One block of the board. Blocks are created once and reused in all levels.</summary>
public sealed class BlockUnit : BaseEntity
{
    /// <summary>Path prefix of the effect, followed by the number of the colour.</summary>
    public const string EliminateEffect = "Prefab/EliminateEffect/EliminateEffect";

    private const float PulseScale = 0.85f;
    private const double PulseSeconds = 0.6;
    private const double PulseStep = 0.05;
    private const double EffectSeconds = 3;
    private const float ShakeWidth = 0.06f;
    private const double ShakeSeconds = 0.25;

    private const double LandSeconds = 0.16;

    /// <summary>Fraction of its height by which a landing block is squashed. The block does not get wider, because that would need larger images.</summary>
    private const float LandHeight = 0.2f;

    private readonly LevelEntity board;
    private readonly SceneObject visual;
    private readonly SpriteRenderer star;
    private readonly SpriteRenderer gold;
    private readonly SceneObject chest;
    private readonly SceneObject highlight;
    private Tween? pulse;

    public BlockUnit(int color, LevelEntity board)
    {
        this.board = board;
        BlockObject = SceneMgr.Instance.AssetLoader.SyncLoadCacheInstance("Prefab/Block")!;
        visual = BlockObject.Children[0];
        star = visual.Find("star")!.Get<SpriteRenderer>()!;
        gold = visual.Find("gold")!.Get<SpriteRenderer>()!;
        chest = visual.Find("chest")!;
        highlight = visual.Find("highlight")!;
        SetColor(color);
        PointerListener.GetForm2D<ClickListener>(BlockObject, addCollider: true).OnClickDown +=
            _ => GameDispatcher.Instance.Dispatch(GameMsg.CellClick, Cell);
        BlockObject.Get<BoxCollider>()!.Size = new Vector2(GameSettingConst.BlockUnitSize);
    }

    public SceneObject BlockObject { get; }

    /// <summary>Column and row, counted from the bottom left.</summary>
    public (int X, int Y) Cell { get; set; }

    /// <summary>Number of the colour, or 0 for an empty cell.</summary>
    public int Color { get; private set; }

    public BlockType BlockType { get; private set; }

    /// <summary>True while the block waits for its removal.</summary>
    public bool IsEliminating { get; set; }

    /// <summary>Changes the colour. A hidden block stays hidden.</summary>
    public void SetColor(int color)
    {
        if (color == Color)
            return;
        Color = color;
        if (color == 0)
        {
            BlockObject.Active = false;
            return;
        }
        star.Sprite = LoadSprite("star_" + color);
        gold.Sprite = LoadSprite("gold_" + color);
    }

    public void SetBlockType(BlockType type)
    {
        BlockType = type;
        star.Object.Active = type == BlockType.Normal;
        gold.Object.Active = type == BlockType.Gold;
        chest.Active = type is BlockType.Chest or BlockType.PPK;
    }

    /// <summary>Starts or stops the pulse of a hinted or chosen block.</summary>
    public void SetPulse(bool isOn)
    {
        if (isOn == (pulse != null))
            return;
        highlight.Active = isOn;
        if (isOn)
        {
            pulse = GameRun.Current.Tweens.Run(PulseSeconds, Pulse).For(visual).With(Ease.SineInOut).Loop(-1, backAndForth: true).Every(PulseStep);
            return;
        }
        pulse!.Kill();
        pulse = null;
        visual.LocalScale = Vector3.One;
    }

    /// <summary>Shakes a block that a tap cannot remove, for players without sound.</summary>
    public void Shake() => GameRun.Current.Tweens.Run(ShakeSeconds, part =>
        visual.LocalPosition = new Vector3(ShakeWidth * (1 - part) * MathF.Sin(part * 4 * MathF.PI), 0, 0)).For(visual);

    /// <summary>Presses the block flat for a moment. The board does not wait for it.</summary>
    public void Land() => GameRun.Current.Tweens.Run(LandSeconds, part =>
    {
        var press = MathF.Sin(part * MathF.PI) * (1 - part * 0.5f);
        visual.LocalScale = new Vector3(1, 1 - LandHeight * press, 1);
        visual.LocalPosition = new Vector3(0, -LandHeight / 2 * press * GameSettingConst.BlockUnitSize, 0);
    }).For(visual);

    /// <summary>
    /// Removes the block. Its position in the group sets its score and sound. If <paramref name="notify"/> is false, the removal brings neither score
    /// nor reward.
    /// </summary>
    public void Eliminate(int position, bool notify = true)
    {
        var info = new BlockScoreInfo(Cell, ScoreSystem.ScoreOfBlock(position), Color);
        var messages = GameDispatcher.Instance;
        messages.Dispatch(GameMsg.PlayEffect, new PlayEffectData(EliminateEffect + Color, BlockObject.Position, EffectSeconds));
        board.PlayEliminateSound(position);
        SetPulse(false);
        SetColor(0);
        IsEliminating = false;
        if (!notify)
            return;
        messages.Dispatch(GameMsg.BlockScoreShow, info);
        if (BlockType != BlockType.Normal)
            messages.Dispatch(BlockType switch { BlockType.Gold => GameMsg.GoldEliminated, BlockType.Chest => GameMsg.ChestEliminated, _ => GameMsg.PPKEliminated }, info);
    }

    /// <summary>Sets the size of a pulsing block. Does nothing behind a screen, because each step redraws the frame.</summary>
    private void Pulse(float part)
    {
        if (GamePlayWorld.IsBoardSeen)
            visual.LocalScale = new Vector3(1 - (1 - PulseScale) * part);
    }

    private static Texture? LoadSprite(string name) => SceneMgr.Instance.AssetLoader.SyncLoadCacheAsset<Texture>("Sprite/Block/" + name, LoadKind.Sprite);
}
