namespace Quillmoor;

/// <summary>Base class of entities such as the board or a block. They are not components.</summary>
public abstract class BaseEntity
{
    public uint Id { get; protected set; }

    public int Kind { get; protected set; }

    public virtual void Init() { }

    public virtual void Dispose() { }
}
