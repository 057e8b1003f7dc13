namespace Quillmoor;

/// <summary>The world that a level's entities and systems live in.</summary>
public abstract class BaseECSWorld : Component;

/// <summary>One set of rules of a world, which calls the three updates when it wants them.</summary>
public abstract class BaseECSSystem(BaseECSWorld? world = null)
{
    public BaseECSWorld? World { get; } = world;

    public virtual void Dispose() { }

    public virtual void OnUpdate() { }

    public virtual void OnLateUpdate() { }

    public virtual void OnFixedUpdate() { }

    protected virtual void Init() { }
}
