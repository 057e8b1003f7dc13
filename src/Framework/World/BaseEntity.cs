namespace Quillmoor;

/// <summary>A thing of the board that is no component: the board itself, a block.</summary>
public abstract class BaseEntity
{
    public uint Id { get; protected set; }

    public int Kind { get; protected set; }

    public virtual void Init() { }

    public virtual void Dispose() { }
}
