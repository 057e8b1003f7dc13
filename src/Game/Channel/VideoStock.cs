using System.Text.Json;

namespace Quillmoor;

/// <summary>
/// The videos that lie ready where no ad network brings any: for each placement as many as the server allows, and one more after some
/// seconds for each that was watched. A placement without a limit always has one.
/// </summary>
internal sealed class VideoStock
{
    private readonly Dictionary<string, Shelf> shelves = [];

    private static double Now => GameRun.Current.Clock.RealTime;

    /// <summary>Takes the limits of a login. What is missing already stays missing. Limits of another shape change nothing.</summary>
    public void SetLimits(string json)
    {
        Dictionary<string, AdLimit?> limits = [];
        try
        {
            limits = JsonUtil.FromJson<Dictionary<string, AdLimit?>>(json) ?? limits;
        }
        catch (JsonException e)
        {
            LogUtil.LogWarning("[VideoStock]The limits cannot be read: " + e.Message);
        }
        foreach (var (placement, limit) in limits)
        {
            if (limit == null)
                continue;
            if (!shelves.TryGetValue(placement, out var shelf))
                shelves[placement] = shelf = new Shelf();
            shelf.Limit = limit;
        }
    }

    public bool IsReady(string placement) =>
        !shelves.TryGetValue(placement, out var shelf)
        || (shelf.Limit.ready > 0 && shelf.FullAt <= Now + shelf.Limit.seconds * (shelf.Limit.ready - 1));

    public void Take(string placement)
    {
        if (shelves.TryGetValue(placement, out var shelf))
            shelf.FullAt = Math.Max(Now, shelf.FullAt) + shelf.Limit.seconds;
    }

    private sealed class Shelf
    {
        public AdLimit Limit { get; set; } = new();

        /// <summary>The moment at which nothing is missing any more.</summary>
        public double FullAt { get; set; }
    }
}
