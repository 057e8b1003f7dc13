namespace Quillmoor;

/// <summary>Base class of singletons without a lifecycle. Each running game has its own instance.</summary>
public abstract class Singleton<T> : IDisposable where T : Singleton<T>, new()
{
    public static T Instance => GameRun.Current.Single<T>();

    public virtual void Dispose()
    {
        GameRun.Current.SetSingle<T>(null);
        GC.SuppressFinalize(this);
    }
}
