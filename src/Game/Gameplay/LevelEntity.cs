namespace Quillmoor;

/// <summary>The board: a grid of 10 by 10 blocks. An empty cell keeps its block hidden, so that no block is created during play.</summary>
public sealed partial class LevelEntity : BaseEntity
{
    private const int Size = GameSettingConst.LevelSize;
    private const double HintDelay = 3;

    private readonly BlockUnit[,] blocks = new BlockUnit[Size, Size];
    private readonly Component owner;
    private List<BlockUnit> hinted = [];
    private Tween? dropIn;

    /// <summary>Creates the blocks. The board's routines run on its owner.</summary>
    public LevelEntity(Component owner)
    {
        this.owner = owner;
        Root = new SceneObject("levelRoot", owner.Object);
        foreach (var (x, y) in Cells)
        {
            var block = new BlockUnit(GameSettingConst.BlockColorStart, this) { Cell = (x, y) };
            block.BlockObject.Name = $"blockUnit[{x}][{y}]";
            block.BlockObject.SetParent(Root, keepWorld: false);
            block.BlockObject.LocalPosition = GetCellPosition((x, y));
            block.BlockObject.Active = false;
            blocks[x, y] = block;
        }
    }

    /// <summary>All cells, column by column from the left, each from the bottom up.</summary>
    public static IReadOnlyList<(int X, int Y)> Cells { get; } = [.. from x in Enumerable.Range(0, Size) from y in Enumerable.Range(0, Size) select (x, y)];

    public SceneObject Root { get; }

    public static Vector3 GetCellPosition((int X, int Y) cell) => new Vector3(cell.X - 5, cell.Y - 5, 0) * GameSettingConst.BlockUnitSize;

    public BlockUnit GetBlock((int X, int Y) cell) => blocks[cell.X, cell.Y];

    public bool IsCellActive((int X, int Y) cell) => WalkGround.IsInside(cell.X, cell.Y) && GetBlock(cell).Color != 0;

    /// <summary>Returns the cells with a block, column by column from the left, each from the top down.</summary>
    public List<(int X, int Y)> GetActiveCells() => [.. Cells.Where(IsCellActive).OrderBy(static cell => cell.X).ThenByDescending(static cell => cell.Y)];

    public int GetActiveCount() => Cells.Count(IsCellActive);

    /// <summary>Fills a cell, or empties it if the colour is 0.</summary>
    public void PlaceBlock((int X, int Y) cell, int color, BlockType type)
    {
        var block = GetBlock(cell);
        block.IsEliminating = false;
        block.SetPulse(false);
        block.SetBlockType(type);
        block.SetColor(color);
        GameRun.Current.Tweens.Kill(block.BlockObject);
        block.BlockObject.LocalPosition = GetCellPosition(cell);
    }

    public void ClearBlocks()
    {
        dropIn?.Kill();
        HideHint();
        foreach (var block in blocks)
            block.BlockObject.Active = false;
    }

    public void ShowBlocks()
    {
        foreach (var block in blocks)
            block.BlockObject.Active = block.Color != 0;
    }

    /// <summary>Returns the group of a block: all touching blocks of its colour, the nearest first.</summary>
    public List<(int X, int Y)> FindConnected((int X, int Y) start)
    {
        if (!IsCellActive(start))
            return [];
        var color = GetBlock(start).Color;
        List<(int X, int Y)> group = [start];
        var steps = WalkGround.Steps.ToArray();
        for (var i = 0; i < group.Count; i++)
        {
            GameRun.Current.Random.Shuffle(steps);
            foreach (var step in steps)
            {
                var next = (group[i].X + step.X, group[i].Y + step.Y);
                if (IsCellActive(next) && GetBlock(next).Color == color && !group.Contains(next))
                    group.Add(next);
            }
        }
        return group;
    }

    /// <summary>Returns all groups that a tap can remove.</summary>
    public List<List<(int X, int Y)>> GetEliminableGroups()
    {
        List<List<(int X, int Y)>> groups = [];
        var left = GetActiveCells();
        while (left.Count > 0)
        {
            var group = FindConnected(left[0]);
            left.RemoveAll(group.Contains);
            if (group.Count > 1)
                groups.Add(group);
        }
        return groups;
    }

    public List<(int X, int Y)> GetLargestGroup() => GetEliminableGroups().MaxBy(static group => group.Count) ?? [];

    /// <summary>Returns true if no neighbour has the block's colour.</summary>
    public bool IsIsolated((int X, int Y) cell) => FindConnected(cell).Count == 1;

    /// <summary>Picks random blocks. Blocks that do not match the filter are used only if there are too few others.</summary>
    public List<(int X, int Y)> PickRandomCells(int count, Func<(int X, int Y), bool> filter)
    {
        var cells = GetActiveCells();
        MathUtil.Shuffle(cells);
        return [.. cells.OrderBy(cell => !filter(cell)).Take(count)];
    }

    /// <summary>Shows a hint after a few seconds, unless the player acts before.</summary>
    public void StartHintTimer() => GPTimerUtil.GetSimpleTimer().AddTimer(HintDelay, ShowHint);

    public void ShowHint()
    {
        HideHint();
        hinted = [.. GetLargestGroup().Select(GetBlock)];
        hinted.ForEach(static block => block.SetPulse(true));
    }

    public void HideHint()
    {
        GPTimerUtil.GetSimpleTimer().RemoveTimer(ShowHint);
        hinted.ForEach(static block => block.SetPulse(false));
        hinted = [];
    }
}
