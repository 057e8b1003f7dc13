namespace Quillmoor;

/// <summary>Plays the rest of a level on a copy of the board.</summary>
public sealed class BoardForecast
{
    /// <summary>The colours of the blocks, column by column from the left, each from the bottom up.</summary>
    private readonly List<List<int>> columns;

    public BoardForecast(LevelEntity board) =>
        columns = [.. LevelEntity.Cells.Where(board.IsCellActive).GroupBy(static cell => cell.X, cell => board.GetBlock(cell).Color).Select(Enumerable.ToList)];

    /// <summary>Removes a group and returns its points.</summary>
    public int Remove(List<(int X, int Y)> group)
    {
        foreach (var (x, y) in group.OrderByDescending(static cell => cell.Y))
            columns[x].RemoveAt(y);
        columns.RemoveAll(static column => column.Count == 0);
        return ScoreSystem.ScoreForCount(group.Count);
    }

    /// <summary>Always removes the largest group. Returns the points and the bonus.</summary>
    public int PlayLargestGroups()
    {
        var points = 0;
        while (FindLargestGroup() is { Count: > 1 } group)
            points += Remove(group);
        return points + ScoreSystem.BonusFor(columns.Sum(static column => column.Count));
    }

    /// <summary>Returns the largest group. If several have the same size, it is the one that the hint shows.</summary>
    private List<(int X, int Y)> FindLargestGroup()
    {
        List<(int X, int Y)> largest = [];
        HashSet<(int X, int Y)> seen = [];
        for (var x = 0; x < columns.Count; x++)
        {
            for (var y = columns[x].Count - 1; y >= 0; y--)
            {
                if (!seen.Add((x, y)))
                    continue;
                List<(int X, int Y)> group = [(x, y)];
                for (var i = 0; i < group.Count; i++)
                {
                    foreach (var step in WalkGround.Steps)
                    {
                        var next = (group[i].X + step.X, group[i].Y + step.Y);
                        if (ColorAt(next) == columns[x][y] && seen.Add(next))
                            group.Add(next);
                    }
                }
                if (group.Count > largest.Count)
                    largest = group;
            }
        }
        return largest;
    }

    private int ColorAt((int X, int Y) cell) => columns.ElementAtOrDefault(cell.X)?.ElementAtOrDefault(cell.Y) ?? 0;
}
