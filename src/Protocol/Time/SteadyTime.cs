namespace Quillmoor.Protocol;

/// <summary>Keeps time and date from going back when the system clock or the time zone does.</summary>
public static class SteadyTime
{
    /// <summary>The days that clock and date may go back without effect. A clock that goes back further was ahead before.</summary>
    private const int Tolerance = 2;

    /// <summary>The Unix second before which the system clock is certainly wrong, as after an empty battery.</summary>
    private static readonly long FirstRelease = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>Returns true if the clock is behind the last known time, which then goes on. Both are Unix seconds.</summary>
    public static bool IsBehind(long clock, long last) => clock < last && (clock < FirstRelease || last - clock <= Tolerance * 24 * 3600);

    /// <summary>Returns true if today is later than the last day. Today also replaces a last day that is too far ahead.</summary>
    public static bool BeginDay(ref DateOnly last, DateOnly today)
    {
        var isNew = today > last;
        if (isNew || last.DayNumber - today.DayNumber > Tolerance)
            last = today;
        return isNew;
    }
}
