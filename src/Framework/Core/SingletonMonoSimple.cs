namespace Quillmoor;

/// <summary>A singleton that exists only where a scene or a template carries it.</summary>
public abstract class SingletonMonoSimple<T> : Component where T : SingletonMonoSimple<T>
{
    public static T? Instance => GameRun.Current.FindSingle<T>();

    protected override void OnWake() => GameRun.Current.SetSingle((T)this);

    protected override void OnDestroy() => GameRun.Current.SetSingle<T>(null);
}
