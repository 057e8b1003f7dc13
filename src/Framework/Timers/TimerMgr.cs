namespace Quillmoor;

/// <summary>Creates timers. Each kind of timer has its own object in the scene.</summary>
public sealed class TimerMgr : BaseMonoMgr<TimerMgr>
{
    public SimpleTimer CreateSimpleTimer(string name, TimeType timeType) => Create<SimpleTimer>("SimpleTimers", name, timeType);

    public Timer CreateTimer(string name, TimeType timeType) => Create<Timer>("Timers", name, timeType);

    public HeavyTimer CreateHeavyTimer(string name, TimeType timeType) => Create<HeavyTimer>("HeavyTimers", name, timeType);

    internal T Create<T>(string group, string name, TimeType timeType) where T : BaseTimer, new()
    {
        // Finds or creates the object, because models and controllers create timers before `Init`.
        var timer = (Object.Find(group) ?? new SceneObject(group, Object)).Add<T>();
        timer.SetTimer(name, timeType);
        return timer;
    }
}
