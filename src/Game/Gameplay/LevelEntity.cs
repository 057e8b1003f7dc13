namespace Quillmoor;

/// <summary>The board: a grid of 10 by 10 blocks.</summary>
public sealed class LevelEntity : BaseEntity
{
    private readonly BlockUnit[,] blocks = new BlockUnit[GameSettingConst.LevelSize, GameSettingConst.LevelSize];
    private TweenSequence? dropIn;

    public LevelEntity(SceneObject parent)
    {
        Root = new SceneObject("levelRoot", parent);
        foreach (var (x, y) in Cells)
        {
            var block = new BlockUnit(GameSettingConst.BlockColorStart) { Cell = (x, y) };
            block.BlockObject.Name = $"blockUnit[{x}][{y}]";
            block.BlockObject.SetParent(Root, keepWorld: false);
            block.BlockObject.LocalPosition = GetCellPosition(x, y);
            block.BlockObject.Active = false;
            blocks[x, y] = block;
        }
    }

    /// <summary>All cells, column by column from the left, each from the bottom up.</summary>
    public static IEnumerable<(int X, int Y)> Cells { get; } =
        [.. from x in Enumerable.Range(0, GameSettingConst.LevelSize) from y in Enumerable.Range(0, GameSettingConst.LevelSize) select (x, y)];

    public SceneObject Root { get; }

    public static Vector3 GetCellPosition(int x, int y) => new Vector3(x - 5, y - 5, 0) * GameSettingConst.BlockUnitSize;

    public BlockUnit GetBlock(int x, int y) => blocks[x, y];

    public void PlaceBlock(int x, int y, int color, BlockType type)
    {
        var block = blocks[x, y];
        block.SetBlockType(type);
        block.SetColor(color);
    }

    /// <summary>Lets all blocks fall into their places, column by column a little apart.</summary>
    public void PlayDropIn()
    {
        dropIn?.Kill(complete: true);
        var run = GameRun.Current;
        dropIn = run.Tweens.Sequence();
        var reach = new float[GameSettingConst.LevelSize];
        foreach (var (x, y) in Cells)
        {
            var block = blocks[x, y];
            if (block.Color == 0)
                continue;
            var item = block.BlockObject;
            var angle = (10 * x + 90 * y) * MathF.PI / 180;
            reach[x] += 0.5f + run.Random.NextSingle() * (1 + MathF.Abs(MathF.Sin(angle)));
            var offset = reach[x] + GameSettingConst.BlockStartAniOffset;
            var home = item.LocalPosition;
            item.Active = true;
            item.LocalPosition = home + new Vector3(0, offset, 0);
            dropIn.Insert(0, run.Tweens.MoveLocal(item, home, offset / GameSettingConst.BlockStartAniSpeed).With(Ease.SineInOut));
        }
        AudioMgr.Instance.PlayDynamicEffect("BlockDrop");
    }
}
