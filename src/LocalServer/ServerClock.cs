using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The server's time. It follows the system clock, but does not go back with it.</summary>
/// <param name="systemClock">Returns the present time with the player's time zone.</param>
/// <param name="lastTime">The last time that the server has stored.</param>
internal sealed class ServerClock(Func<DateTimeOffset> systemClock, DateTimeOffset lastTime)
{
    /// <summary>The longest time between two readings of a running server. If more has passed, the system clock was changed.</summary>
    private static readonly TimeSpan MaxPause = TimeSpan.FromSeconds(10);

    private DateTimeOffset lastReading;

    /// <summary>Returns the present time. While the system clock is behind, the last known time continues.</summary>
    public DateTimeOffset Read()
    {
        var reading = systemClock();
        var passed = reading - lastReading;
        lastReading = reading;
        if (passed > TimeSpan.Zero && passed < MaxPause)
            lastTime += passed;
        var isBehind = SteadyTime.IsBehind(reading.ToUnixTimeSeconds(), lastTime.ToUnixTimeSeconds());
        return lastTime = isBehind ? lastTime.ToOffset(reading.Offset) : reading;
    }
}
