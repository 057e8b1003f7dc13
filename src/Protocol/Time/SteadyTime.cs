namespace Quillmoor.Protocol;

/// <summary>Keeps time and date from going back when the system clock or the time zone does.</summary>
public static class SteadyTime
{
    /// <summary>Days by which clock and date may go back without effect. A clock that goes back further was ahead before.</summary>
    private const int Tolerance = 2;

    /// <summary>The Unix second before which the system clock is certainly wrong, as after an empty battery.</summary>
    private static readonly long FirstRelease = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>Returns true if the clock is behind and the last known time must continue instead. Both are Unix seconds.</summary>
    public static bool IsBehind(long clock, long last) => clock < last && (clock < FirstRelease || last - clock <= Tolerance * 24 * 3600);

    /// <summary>
    /// Returns true if today is a new day. If the last counted day is far in the future, the clock was ahead, and today replaces that day without
    /// being new. The replaced day is not new either when it comes.
    /// </summary>
    public static (bool IsNew, DateOnly Last, DateOnly Replaced) CountDay(DateOnly last, DateOnly replaced, DateOnly today)
    {
        if (last.DayNumber - today.DayNumber > Tolerance)
            return (false, today, last);
        return today > last ? (today != replaced, today, replaced) : (false, last, replaced);
    }
}
