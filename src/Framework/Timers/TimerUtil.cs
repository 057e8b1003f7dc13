namespace Quillmoor;

/// <summary>Shared timers: three kinds with three clocks each, created on first use.</summary>
public abstract class SharedTimers<TOwner> where TOwner : SharedTimers<TOwner>
{
    public static SimpleTimer GetSimpleTimer() => Get<SimpleTimer>(TimeType.Time);

    public static Timer GetTimer() => Get<Timer>(TimeType.Time);

    public static HeavyTimer GetHeavyTimer() => Get<HeavyTimer>(TimeType.Time);

    public static SimpleTimer GetUnscaledSimpleTimer() => Get<SimpleTimer>(TimeType.UnscaledTime);

    public static Timer GetUnscaledTimer() => Get<Timer>(TimeType.UnscaledTime);

    public static HeavyTimer GetUnscaledHeavyTimer() => Get<HeavyTimer>(TimeType.UnscaledTime);

    public static SimpleTimer GetRealtimeSimpleTimer() => Get<SimpleTimer>(TimeType.RealtimeSinceStartup);

    public static Timer GetRealtimeTimer() => Get<Timer>(TimeType.RealtimeSinceStartup);

    public static HeavyTimer GetRealtimeHeavyTimer() => Get<HeavyTimer>(TimeType.RealtimeSinceStartup);

    private static T Get<T>(TimeType timeType) where T : BaseTimer, new()
    {
        var timers = GameRun.Current.Single<Slots<T>>().Timers;
        if (timers.GetValueOrDefault(timeType) is not { IsAlive: true } timer)
            timers[timeType] = timer = TimerMgr.Instance.Create<T>(typeof(T).Name + "s", typeof(TOwner).Name, timeType);
        return timer;
    }

    private sealed class Slots<T>
    {
        public Dictionary<TimeType, T> Timers { get; } = [];
    }
}

/// <summary>The timers of the framework and of the screens.</summary>
public sealed class TimerUtil : SharedTimers<TimerUtil>;

/// <summary>The timers of the board.</summary>
public sealed class GPTimerUtil : SharedTimers<GPTimerUtil>;
