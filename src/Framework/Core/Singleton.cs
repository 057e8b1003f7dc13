namespace Quillmoor;

/// <summary>An object that a game has once, without a life cycle of its own.</summary>
public abstract class Singleton<T> : IDisposable where T : Singleton<T>, new()
{
    public static T Instance => GameRun.Current.Single<T>();

    public virtual void Dispose()
    {
        GameRun.Current.SetSingle<T>(null);
        GC.SuppressFinalize(this);
    }
}
