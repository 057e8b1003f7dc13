namespace Quillmoor;

/// <summary>A thing of the board that is no component: the board itself, a block.</summary>
public abstract class BaseEntity
{
    public uint Id { get; protected set; }

    public int Kind { get; protected set; }

    public virtual void Init() { }

    public virtual void Dispose() { }
}

/// <summary>A component that belongs to an entity.</summary>
public class BaseMonoComponent : Component
{
    public BaseEntity? BaseEntity { get; set; }

    public virtual void Dispose() { }
}

/// <summary>The world that a level's entities and systems live in.</summary>
public abstract class BaseECSWorld : Component;

/// <summary>One set of rules of a world.</summary>
public abstract class BaseECSSystem(BaseECSWorld? world = null)
{
    public BaseECSWorld? World { get; } = world;

    public virtual void Dispose() { }

    protected virtual void Init() { }
}
