namespace Quillmoor.Engine;

/// <summary>An animated object with its original, current and next pose.</summary>
internal sealed class MotionBone
{
    private readonly SceneObject item;
    private readonly MotionBone? parent;
    private readonly Vector3 place;
    private readonly Pose designed;
    private Pose shown, kept, next;
    private float strength = 1;

    public MotionBone(SceneObject item, MotionBone? parent)
    {
        (this.item, this.parent, place) = (item, parent, item.LocalPosition);
        var size = new Vector2(item.LocalScale.X, item.LocalScale.Y);
        designed = shown = new Pose(Vector2.Zero, size, item.LocalRotation.Z, 1, item.Active, item.Get<SpriteRenderer>()?.Sprite);
    }

    /// <summary>Returns true if the object has this name. An empty name means the object that contains the player.</summary>
    public bool IsNamed(string name) => name.Length == 0 ? parent == null : parent != null && item.Name == name;

    /// <summary>The player of this object, for steps that play a clip of a child.</summary>
    public MotionPlayer? Player => item.Get<MotionPlayer>();

    /// <summary>Saves the current pose as the start of a cross-fade.</summary>
    public void Keep() => kept = shown;

    public void Begin() => next = designed;

    public void Lay(UIStep step, double since)
    {
        var value = Vector2.Lerp(step.From, step.To, step.PartAt(since));
        next = step.Kind switch
        {
            UIStepKind.Move => next with { Shift = value },
            UIStepKind.Scale => next with { Scale = value },
            UIStepKind.Rotate => next with { Turn = value.X },
            UIStepKind.Alpha => next with { Alpha = value.X },
            UIStepKind.Visible => next with { IsVisible = value.X > 0 },
            UIStepKind.Picture => next with { Picture = item.Run.UI.Packages.Picture(step.Text) },
            _ => next,
        };
    }

    /// <summary>
    /// Applies the next pose. If <paramref name="part"/> is below 1, blends it with the saved one. Properties that no clip animates keep the values
    /// that the game has set.
    /// </summary>
    public void Show(float part)
    {
        var pose = part < 1 ? Pose.Between(kept, next, part) : next;
        if (pose.Shift != shown.Shift)
            item.LocalPosition = place + new Vector3(pose.Shift, 0);
        if (pose.Scale != shown.Scale)
            item.LocalScale = Sized(pose.Scale);
        if (pose.Turn != shown.Turn)
            item.LocalRotation = item.LocalRotation with { Z = pose.Turn };
        if (pose.IsVisible != shown.IsVisible)
            item.Active = pose.IsVisible;
        if (pose.Picture != shown.Picture)
            item.Get<SpriteRenderer>()?.Sprite = pose.Picture;
        shown = pose;
        ShowStrength();
    }

    /// <summary>Restores the original pose, even for properties that the game has changed.</summary>
    public void Reset()
    {
        (item.LocalPosition, item.LocalScale) = (place, Sized(designed.Scale));
        (item.LocalRotation, item.Active) = (item.LocalRotation with { Z = designed.Turn }, designed.IsVisible);
        item.Get<SpriteRenderer>()?.Sprite = designed.Picture;
        shown = designed;
        ShowStrength();
    }

    /// <summary>Keeps the object mirrored if the game has mirrored it. This also works with a width of 0, because of its sign.</summary>
    private Vector3 Sized(Vector2 scale)
    {
        var isFlipped = float.IsNegative(item.LocalScale.X) != float.IsNegative(shown.Scale.X);
        return new Vector3(isFlipped ? -scale.X : scale.X, scale.Y, item.LocalScale.Z);
    }

    /// <summary>Fades the descendants too.</summary>
    private void ShowStrength()
    {
        var now = shown.Alpha * (parent?.strength ?? 1);
        if (now == strength)
            return;
        strength = now;
        foreach (var component in item.Components)
            (component as Renderer)?.Strength = now;
    }

    private readonly record struct Pose(Vector2 Shift, Vector2 Scale, float Turn, float Alpha, bool IsVisible, Texture? Picture)
    {
        public static Pose Between(Pose from, Pose to, float part) => to with
        {
            Shift = Vector2.Lerp(from.Shift, to.Shift, part),
            Scale = Vector2.Lerp(from.Scale, to.Scale, part),
            Turn = float.Lerp(from.Turn, to.Turn, part),
            Alpha = float.Lerp(from.Alpha, to.Alpha, part),
        };
    }
}
