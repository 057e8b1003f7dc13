namespace Quillmoor;

/// <summary>An entity that begins switched off.</summary>
public abstract class BaseECSEntity : BaseEntity, IECSObject
{
    public bool Enabled { get; set; }
}
