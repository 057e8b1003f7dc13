namespace Quillmoor;

/// <summary>Base class of singleton components. Each running game has its own instance, created on first use on a new object.</summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>, new()
{
    /// <summary>
    /// The instance, created on first use. Only the main thread creates it, because a new object would disturb a restart. During a restart,
    /// other threads get the old instance. Null if the program is quitting.
    /// </summary>
    public static T Instance
    {
        get
        {
            if (Existing is { } made)
                return made;
            if (!GameRun.Current.MainThread.IsHere)
                return GameRun.Current.FindSingle<T>()!;
            if (GameRun.Current.Single<SingletonState>().IsQuitting)
                return null!;
            var created = new SceneObject(typeof(T).Name).Add<T>();
            GameRun.Current.SetSingle(created);
            FrameRoots.AttachToGroup(created.Object, created.GroupName);
            created.OnCreated();
            return created;
        }
    }

    /// <summary>The instance, or null. Does not create one.</summary>
    public static T? Existing => GameRun.Current.FindSingle<T>() is { IsAlive: true } made ? made : null;

    /// <summary>Name of the parent object, a child of "[EngineSingleton]".</summary>
    protected virtual string GroupName => "";

    /// <summary>Removes the instance but keeps its object.</summary>
    public virtual void Dispose() => GameRun.Current.SetSingle<T>(null);

    protected virtual void OnCreated() { }

    protected override void OnQuit()
    {
        GameRun.Current.Single<SingletonState>().IsQuitting = true;
        Object.Destroy();
    }
}

/// <summary>State that all singleton components of a game share.</summary>
internal sealed class SingletonState
{
    public bool IsQuitting { get; set; }
}
