namespace Quillmoor;

/// <summary>Reads parts of a two-dimensional array. Positions are (x, y), in the order of its dimensions.</summary>
public static class GridUtil
{
    public static bool InBounds<T>(T[,]? grid, (int X, int Y) place) =>
        grid != null && place.X >= 0 && place.X < grid.GetLength(0) && place.Y >= 0 && place.Y < grid.GetLength(1);

    /// <summary>Copies a part of the grid. Cells outside the grid get the default value.</summary>
    public static T[,] SubGrid<T>(T[,] grid, (int X, int Y) start, (int X, int Y) size)
    {
        var part = new T[size.X, size.Y];
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++)
                if (InBounds(grid, (start.X + x, start.Y + y)))
                    part[x, y] = grid[start.X + x, start.Y + y];
        return part;
    }

    public static T[]? GetRow<T>(T[,] grid, int x) =>
        x < 0 || x >= grid.GetLength(0) ? null : [.. Enumerable.Range(0, grid.GetLength(1)).Select(y => grid[x, y])];

    public static T[]? GetColumn<T>(T[,] grid, int y) =>
        y < 0 || y >= grid.GetLength(1) ? null : [.. Enumerable.Range(0, grid.GetLength(0)).Select(x => grid[x, y])];

    public static List<T> GetList<T>(T[,]? grid, Func<T, bool> filter)
    {
        var found = new List<T>();
        ForEach(grid, item =>
        {
            if (filter(item))
                found.Add(item);
        });
        return found;
    }

    public static void ForEach<T>(T[,]? grid, Action<T> action)
    {
        if (grid == null)
            return;
        foreach (var item in grid)
            if (item is not null)
                action(item);
    }
}
