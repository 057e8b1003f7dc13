namespace Quillmoor;

/// <summary>An entity that is disabled at first.</summary>
public abstract class BaseECSEntity : BaseEntity, IECSObject
{
    public bool Enabled { get; set; }
}
