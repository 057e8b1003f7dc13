/*
 * Keeps an object placed or sized relative to a target by listening to the target's SizeChanged
 * and Moved events. A UIFollower handles one relation of one item: Grow answers a resize and Move
 * a shift. UIObject creates it in AddRelation and calls End when the relation is removed or the
 * item is disposed.
 */
namespace Quillmoor.Engine;

/// <summary>The property that an object keeps relative to another one.</summary>
public enum UIRelation
{
    /// <summary>Keeps the distance to this edge or centre line of the other object.</summary>
    Left, Center, Right, Top, Middle, Bottom,

    /// <summary>Grows by the same amount as the other object.</summary>
    Width, Height,
}

/// <summary>Adjusts an object when another one moves or is resized.</summary>
internal sealed class UIFollower
{
    /// <summary>
    /// Indexed by the value of UIRelation, so the order must match the enum. Place is the share of
    /// the target's growth by which the item moves: when the target grows from 100 to 130, Center
    /// moves it by 15 and Right by 30.
    /// </summary>
    private static readonly (Vector2 Place, Vector2 Growth)[] Kinds =
    [
        (Vector2.Zero, Vector2.Zero), (new Vector2(0.5f, 0), Vector2.Zero), (Vector2.UnitX, Vector2.Zero),
        (Vector2.Zero, Vector2.Zero), (new Vector2(0, 0.5f), Vector2.Zero), (Vector2.UnitY, Vector2.Zero),
        (Vector2.Zero, Vector2.UnitX), (Vector2.Zero, Vector2.UnitY),
    ];

    private readonly UIObject item, target;
    private readonly bool asPart;
    /// <summary>
    /// The target's size at the last Grow, needed because SizeChanged does not pass the old one.
    /// </summary>
    private Vector2 size;

    public UIFollower(UIObject item, UIObject target, UIRelation kind, bool asPart)
    {
        (this.item, this.target, this.asPart, Kind, size) = (item, target, asPart, kind, target.Size);
        target.SizeChanged += Grow;
        target.Moved += Move;
    }

    public UIRelation Kind { get; }

    public UIObject Target => target;

    public void End()
    {
        target.SizeChanged -= Grow;
        target.Moved -= Move;
    }

    private void Grow()
    {
        var (before, grown) = (size, target.Size - size);
        size = target.Size;
        var (place, growth) = Kinds[(int)Kind];
        if (asPart)
        {
            // New size divided by old, or 1 if the old one was 0. From 100 to 150 it is 1.5: Width
            // turns 40 into 60, while Left, Center and Right alike turn an X of 20 into 30.
            var factor = new Vector2(before.X > 0 ? size.X / before.X : 1, before.Y > 0 ? size.Y / before.Y : 1);
            item.Size *= Vector2.One + growth * (factor - Vector2.One);
            item.Position += item.Position * (factor - Vector2.One) * Axis;
            return;
        }
        item.Position += place * grown;
        item.Size += growth * grown;
    }

    private void Move(Vector2 distance)
    {
        // A child's position counts from its parent's corner, so it already moves along with the
        // parent.
        if (target != item.Parent)
            item.Position += distance * Axis;
    }

    private Vector2 Axis => Kind switch
    {
        UIRelation.Left or UIRelation.Center or UIRelation.Right => Vector2.UnitX,
        UIRelation.Top or UIRelation.Middle or UIRelation.Bottom => Vector2.UnitY,
        _ => Vector2.Zero,
    };
}
