namespace Quillmoor;

/// <summary>Counts its users.</summary>
public class RefCounted
{
    public int RefCount { get; set; }

    public void Retain() => RefCount++;

    public void Release()
    {
        if (RefCount-- == 1)
            OnRefZero();
    }

    /// <summary>The last user has gone.</summary>
    protected virtual void OnRefZero() { }
}
