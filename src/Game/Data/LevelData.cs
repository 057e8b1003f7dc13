namespace Quillmoor;

public enum BlockType
{
    Normal = 0,
    Gold = 1,
    Chest = 2,
    PPK = 3,
}

/// <summary>A stored board. The first index is the column, the second the row, both from the bottom left. Color 0 is an empty cell.</summary>
public sealed class LevelData
{
    public const int Size = 10;

    public int[][] blockColors = Grid<int>();
    public BlockType[][] blockTypes = Grid<BlockType>();

    public bool IsWhole() => IsGrid(blockColors, static color => color >= 0 && color < GameSettingConst.BlockColorEnd) && IsGrid(blockTypes, Enum.IsDefined);

    private static T[][] Grid<T>() => [.. Enumerable.Range(0, Size).Select(_ => new T[Size])];

    private static bool IsGrid<T>(T[][] grid, Func<T, bool> isSound) => grid.Length == Size && grid.All(column => column is { Length: Size } && column.All(isSound));
}

/// <summary>A hand-made board. Positions are multiples of 100 layout units from the centre.</summary>
public sealed class LevelInfo
{
    public int level;
    public List<GridIndex> gridIndexList = [];
}

public sealed class GridIndex
{
    public int xIndex, yIndex, type;
}
