namespace Quillmoor;

/// <summary>Base class of entity components.</summary>
public abstract class BaseComponent<T> where T : BaseEntity
{
    public T? Entity { get; set; }

    public virtual void Dispose() { }
}

public abstract class BaseComponent : BaseComponent<BaseEntity>;

/// <summary>An entity component that is disabled at first.</summary>
public abstract class BaseECSComponent : BaseComponent<BaseECSEntity>, IECSObject
{
    public bool Enabled { get; set; }
}

/// <summary>A scene component that belongs to an entity.</summary>
public abstract class BaseMonoComponent<T> : Component where T : BaseEntity
{
    public T? BaseEntity { get; set; }

    public virtual void Dispose() { }
}

public class BaseMonoComponent : BaseMonoComponent<BaseEntity>;

public class BaseMonoComponentDelay : BaseMonoComponent<BaseECSEntity>;
