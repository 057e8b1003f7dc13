namespace Quillmoor;

/// <summary>Base class of objects that count their users.</summary>
public class RefCounted
{
    public int RefCount { get; set; }

    public void Retain() => RefCount++;

    public void Release()
    {
        if (RefCount-- == 1)
            OnRefZero();
    }

    /// <summary>Called when the last user releases the object.</summary>
    protected virtual void OnRefZero() { }
}
