namespace Quillmoor;

/// <summary>The server's time in UTC seconds, and conversions to the player's time zone.</summary>
public sealed class TimeMgr : BaseMgr<TimeMgr>
{
    public const float HeartbeatInterval = 6;

    private const int DaySeconds = 86400;
    private static readonly long FirstDay = DateTimeOffset.MinValue.AddDays(1).ToUnixTimeSeconds();
    private static readonly long LastDay = DateTimeOffset.MaxValue.AddDays(-1).ToUnixTimeSeconds();

    /// <summary>Start time of the program, calculated at the last synchronisation.</summary>
    private DateTimeOffset? start;

    /// <summary>The local clock minus the server's clock, in seconds.</summary>
    public long TimeOffset { get; set; }

    /// <summary>The server's time at the last synchronisation.</summary>
    public long ServerTime { get; set; }

    private static Clock Clock => GameRun.Current.Clock;

    /// <summary>The local time. Changes of the system clock since the last synchronisation are ignored.</summary>
    private DateTimeOffset SteadyNow => start?.AddSeconds(Clock.RealTime) ?? Clock.UtcNow;

    public long GetLocalTimestamp() => Clock.UtcNow.ToUnixTimeSeconds();

    public string GetLocalTimestampText() => GetLocalTimestamp().ToString(CultureInfo.InvariantCulture);

    public void SyncServerTime(long serverTimestamp)
    {
        ServerTime = serverTimestamp;
        start = Clock.UtcNow.AddSeconds(-Clock.RealTime);
        TimeOffset = GetLocalTimestamp() - serverTimestamp;
    }

    public long GetServerTimestamp() => SteadyNow.ToUnixTimeSeconds() - TimeOffset;

    public long GetServerMilliseconds() => SteadyNow.ToUnixTimeMilliseconds() - TimeOffset * 1000;

    public DateTime GetServerDateTime() => TimestampToDateTime(GetServerTimestamp());

    public DateTime GetLastServerDateTime() => TimestampToDateTime(ServerTime);

    /// <summary>Returns the seconds until a time. Negative if it has passed.</summary>
    public long GetRemainingSeconds(long timestamp) => timestamp - GetServerTimestamp();

    public int GetRemainingDays(long timestamp) => (int)Math.Ceiling(Math.Max(0, GetRemainingSeconds(timestamp)) / (double)DaySeconds);

    public DateTime GetNow() => TimeZoneInfo.ConvertTime(Clock.UtcNow, Clock.Zone).DateTime;

    public int GetUtcOffsetHours() => Clock.Zone.GetUtcOffset(Clock.UtcNow).Hours;

    /// <summary>Converts UTC seconds to the player's time zone. Times that `DateTime` cannot hold are limited to its range.</summary>
    public static DateTime TimestampToDateTime(long seconds) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(seconds, FirstDay, LastDay)), Clock.Zone).DateTime;

    /// <summary>Converts a time in the player's time zone to UTC seconds. Also accepts times that daylight saving skips.</summary>
    public static double DateTimeToTimestamp(DateTime local)
    {
        local = DateTime.SpecifyKind(local, DateTimeKind.Unspecified);
        return (local - Clock.Zone.GetUtcOffset(local) - DateTime.UnixEpoch).TotalSeconds;
    }

    public static double DateTimeToMilliseconds(DateTime local) => DateTimeToTimestamp(local) * 1000;

    public static float MillisecondsToSeconds(ulong milliseconds) => milliseconds / 1000f;

    /// <summary>Parses a date such as "20251231".</summary>
    public static DateTime ParseDate(string text) => DateTime.ParseExact(text, "yyyyMMdd", CultureInfo.InvariantCulture);

    public static int GetYear(string date) => ParseDate(date).Year;

    public static int GetMonth(string date) => ParseDate(date).Month;

    public static int GetDay(string date) => ParseDate(date).Day;

    public static int MonthsBetween(string from, string to) => MonthsBetween(ParseDate(from), ParseDate(to));

    public static int MonthsBetween(DateTime from, DateTime to) => (to.Year - from.Year) * 12 + to.Month - from.Month;

    public static DateTime FirstDayOfMonth(DateTime date) => date.AddDays(1 - date.Day);

    public static (long Hours, long Minutes, long Seconds) SplitHms(long seconds) => (seconds / 3600, seconds / 60 % 60, seconds % 60);

    public static (long Minutes, long Seconds) SplitMs(long seconds) => (seconds / 60, seconds % 60);

    /// <summary>Formats a duration as "27:46:40". Hours can exceed 24.</summary>
    public static string FormatHms(long seconds)
    {
        var (h, m, s) = SplitHms(seconds);
        return string.Create(CultureInfo.InvariantCulture, $"{h:00}:{m:00}:{s:00}");
    }

    /// <summary>Formats a duration as "01:15", without the hours.</summary>
    public static string FormatCountdown(long seconds)
    {
        var (m, s) = SplitMs(seconds % 3600);
        return seconds < 0 ? "0" : string.Create(CultureInfo.InvariantCulture, $"{m:00}:{s:00}");
    }

    public static string FormatDate(DateTime date) => date.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture);

    public static string FormatCompactDate(DateTime date) => date.ToString("yyyyMMdd", CultureInfo.InvariantCulture);

    public static string FormatDateTime(DateTime date) => date.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);

    public static string FormatTimestampDate(long timestamp) => FormatDate(TimestampToDateTime(timestamp));

    public static string FormatTimestampDateTime(long timestamp) => FormatDateTime(TimestampToDateTime(timestamp));
}
