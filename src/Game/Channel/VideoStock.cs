using System.Text.Json;

namespace Quillmoor;

/// <summary>
/// Counts the videos that can be watched on a platform without an ad network. Each placement has as many as the server allows. A watched video is
/// replaced after some seconds. A placement without a limit never runs out.
/// </summary>
internal sealed class VideoStock
{
    private readonly Dictionary<string, AdLimit> limits = [];

    /// <summary>Time at which each placement is full again, in UTC seconds. Stored, so that a restart brings no new videos.</summary>
    private Dictionary<string, double>? fullTimes;

    private static double Now => GameRun.Current.Clock.UtcNow.ToUnixTimeMilliseconds() / 1000.0;

    private Dictionary<string, double> FullTimes => fullTimes ??= PrefsUtil.ReadObject<Dictionary<string, double>>(PrefsKeyConst.VideoStock_fullTimes) ?? [];

    /// <summary>Applies the limits that the server sends at login. If they cannot be read, the old ones stay.</summary>
    public void SetLimits(string json)
    {
        try
        {
            foreach (var (placement, limit) in JsonUtil.FromJson<Dictionary<string, AdLimit?>>(json) ?? [])
            {
                if (limit != null)
                    limits[placement] = limit;
            }
        }
        catch (JsonException e)
        {
            LogUtil.LogWarning("[VideoStock]The limits cannot be read: " + e.Message);
        }
    }

    public bool IsReady(string placement) =>
        !limits.TryGetValue(placement, out var limit) || (limit.ready > 0 && GetWait(placement, limit) <= limit.seconds * (limit.ready - 1));

    public void Take(string placement)
    {
        if (!limits.TryGetValue(placement, out var limit))
            return;
        FullTimes[placement] = Now + GetWait(placement, limit) + limit.seconds;
        PrefsUtil.WriteObject(PrefsKeyConst.VideoStock_fullTimes, FullTimes);
    }

    /// <summary>Returns the seconds until the placement is full.</summary>
    private double GetWait(string placement, AdLimit limit)
    {
        var wait = FullTimes.GetValueOrDefault(placement) - Now;
        var maxWait = Math.Max(0, limit.seconds * limit.ready);
        if (wait <= maxWait)
            return Math.Max(0, wait);
        // The system clock was set back, or the limit is lower now. The wait starts again, because it would not end otherwise.
        FullTimes[placement] = Now + maxWait;
        return maxWait;
    }
}
