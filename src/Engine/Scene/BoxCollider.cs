namespace Quillmoor.Engine;

/// <summary>The clickable area of an object, in its local space.</summary>
public sealed class BoxCollider : Component
{
    public Vector2 Size { get; set; } = Vector2.One;

    public Vector2 Offset { get; set; }

    public bool Contains(Vector3 point)
    {
        var local = Object.ToLocal(point);
        return Math.Abs(local.X - Offset.X) <= Size.X / 2 && Math.Abs(local.Y - Offset.Y) <= Size.Y / 2;
    }

    protected internal override void OnWake() => Run.Input.World.Add(this);

    protected internal override void OnDestroy() => Run.Input.World.Remove(this);
}
