namespace Quillmoor;

/// <summary>A component that a game has once, made on first use on an object of its own.</summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>, new()
{
    /// <summary>The one component. While the program ends none is made any more, and a missing one is null.</summary>
    public static T Instance
    {
        get
        {
            if (Existing is { } made)
                return made;
            if (GameRun.Current.Single<SingletonState>().IsQuitting)
                return null!;
            var created = new SceneObject(typeof(T).Name).Add<T>();
            GameRun.Current.SetSingle(created);
            FrameRoots.AttachToGroup(created.Object, created.GroupName);
            created.OnCreated();
            return created;
        }
    }

    /// <summary>The component if there is one; asking makes none.</summary>
    public static T? Existing => GameRun.Current.FindSingle<T>() is { IsAlive: true } made ? made : null;

    /// <summary>The object below "[EngineSingleton]" that holds this kind.</summary>
    protected virtual string GroupName => "";

    /// <summary>Forgets the component; its object stays.</summary>
    public virtual void Dispose() => GameRun.Current.SetSingle<T>(null);

    protected virtual void OnCreated() { }

    protected override void OnDestroy()
    {
        if (GameRun.Current.FindSingle<T>() == this)
            GameRun.Current.SetSingle<T>(null);
    }

    protected override void OnQuit()
    {
        GameRun.Current.Single<SingletonState>().IsQuitting = true;
        Object.Destroy();
    }
}

/// <summary>Whether the program ends, for all singleton components together.</summary>
internal sealed class SingletonState
{
    public bool IsQuitting { get; set; }
}
