namespace Quillmoor;

/// <summary>The board during its generation. Each <see cref="Walker"/> takes some of its cells.</summary>
internal sealed class WalkGround
{
    public static readonly (int X, int Y)[] Steps = [(0, 1), (0, -1), (1, 0), (-1, 0)];

    public int[][] Colors { get; } = new LevelData().blockColors;

    /// <summary>Cells that a region has already taken.</summary>
    public bool[,] Taken { get; } = new bool[GameSettingConst.LevelSize, GameSettingConst.LevelSize];

    public static bool IsInside(int x, int y) => x is >= 0 and < GameSettingConst.LevelSize && y is >= 0 and < GameSettingConst.LevelSize;
}

/// <summary>Grows a region of one colour by a random walk. The region stays small if the walk traps itself.</summary>
internal sealed class Walker
{
    private readonly WalkGround ground;
    private readonly int color;
    private readonly List<(int X, int Y)> cells = [];
    private (int X, int Y) head;
    private bool isDead;

    public Walker(WalkGround ground, int x, int y, int color)
    {
        (this.ground, this.color) = (ground, color);
        head = (x, y);
        TryStep((0, 0));
    }

    public bool Grow(LevelGenerateVO row)
    {
        if (isDead)
            return false;
        var wants = cells.Count < row.maxBlockSize
            && (cells.Count < row.minBlockSize || MathUtil.Chance(row.largeSizeChance));
        if (wants)
        {
            var steps = WalkGround.Steps.ToArray();
            GameRun.Current.Random.Shuffle(steps);
            if (Array.Exists(steps, TryStep))
                return true;
        }
        isDead = true;
        return false;
    }

    public void Paint()
    {
        foreach (var (x, y) in cells)
            ground.Colors[x][y] = color;
    }

    private bool TryStep((int X, int Y) step)
    {
        var (x, y) = (head.X + step.X, head.Y + step.Y);
        if (!WalkGround.IsInside(x, y) || ground.Taken[x, y])
            return false;
        ground.Taken[x, y] = true;
        head = (x, y);
        cells.Add(head);
        return true;
    }
}
