namespace Quillmoor;

/// <summary>A part of an entity.</summary>
public abstract class BaseComponent<T> where T : BaseEntity
{
    public T? Entity { get; set; }

    public virtual void Dispose() { }
}

public abstract class BaseComponent : BaseComponent<BaseEntity>;

/// <summary>A part that begins switched off.</summary>
public abstract class BaseECSComponent : BaseComponent<BaseECSEntity>, IECSObject
{
    public bool Enabled { get; set; }
}

/// <summary>A component of an object that belongs to an entity.</summary>
public abstract class BaseMonoComponent<T> : Component where T : BaseEntity
{
    public T? BaseEntity { get; set; }

    public virtual void Dispose() { }
}

public class BaseMonoComponent : BaseMonoComponent<BaseEntity>;

public class BaseMonoComponentDelay : BaseMonoComponent<BaseECSEntity>;
