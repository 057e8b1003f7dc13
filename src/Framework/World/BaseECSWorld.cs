namespace Quillmoor;

/// <summary>Base class of worlds, which contain the entities and systems of a level.</summary>
public abstract class BaseECSWorld : Component;

/// <summary>Base class of systems, which contain the rules of a world. The world calls the update methods.</summary>
public abstract class BaseECSSystem(BaseECSWorld? world = null)
{
    public BaseECSWorld? World { get; } = world;

    public virtual void Dispose() { }

    public virtual void OnUpdate() { }

    public virtual void OnLateUpdate() { }

    public virtual void OnFixedUpdate() { }

    protected virtual void Init() { }
}
