namespace Quillmoor;

/// <summary>Base class of singletons that are created by a scene or a template, not on first use.</summary>
public abstract class SingletonMonoSimple<T> : Component where T : SingletonMonoSimple<T>
{
    public static T? Instance => GameRun.Current.FindSingle<T>();

    protected override void OnWake() => GameRun.Current.SetSingle((T)this);

    protected override void OnDestroy() => GameRun.Current.SetSingle<T>(null);
}
