namespace Quillmoor;

/// <summary>Calculates the y position at which its sprite touches the floor.</summary>
public sealed class PosSortingOrder2DMB : Component
{
    /// <summary>The height of the floor above the lower edge of the sprite.</summary>
    public float FloorHeight { get; set; }

    public float HalfWidth { get; private set; }

    public float HalfHeight { get; private set; }

    public float FloorY => Object.Position.Y - HalfHeight + FloorHeight;

    protected override void OnStart()
    {
        if (Object.Get<SpriteRenderer>() is not { } sprite)
            return;
        var bounds = ObjectUtil.GetBounds(sprite);
        (HalfWidth, HalfHeight) = (bounds.Width / 2, bounds.Height / 2);
    }
}
