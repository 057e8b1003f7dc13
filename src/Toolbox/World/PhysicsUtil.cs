namespace Quillmoor;

/// <summary>Collision queries for the colliders of the world.</summary>
public static class PhysicsUtil
{
    private static Input Input => GameRun.Current.Input;

    /// <summary>Returns the centre of a collider in world coordinates.</summary>
    public static Vector3 GetWorldCenter(BoxCollider area) => area.Object.ToWorld(new Vector3(area.Offset, 0));

    /// <summary>Returns the nearest point of a collider, as if its object had another position and rotation.</summary>
    public static Vector2 ClosestPoint(Vector2 point, BoxCollider area, Vector2 position, float rotation)
    {
        var scale = area.Object.Scale;
        var place = Matrix3x2.CreateScale(scale.X, scale.Y)
            * Matrix3x2.CreateRotation(rotation * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(position);
        return ClosestPoint(point, area, place);
    }

    /// <summary>Returns true if the object is the first hit under the pointer. `hits` gets all objects there.</summary>
    public static bool IsPointerOver(Camera camera, int layerMask, SceneObject item, List<SceneObject>? hits = null)
    {
        hits ??= [];
        hits.Clear();
        hits.AddRange(Input.World.Raycast(camera, Input.Pointer, layerMask));
        return hits.FirstOrDefault() == item;
    }

    /// <summary>Returns true if a moving circle touches a collider. `hits` gets all touched colliders, the nearest first.</summary>
    public static bool CircleCast2D(
        Vector2 origin, float radius, Vector2 direction, float distance, int layerMask, List<BoxCollider>? hits = null)
    {
        var way = direction == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(direction);
        var touched = Input.World.Areas
            .Where(area => area.IsActive && (layerMask >> area.Object.Layer & 1) != 0 && Touches(area, origin, way, distance, radius))
            .OrderBy(area => Gap(area, origin));
        if (hits == null)
            return touched.Any();
        hits.Clear();
        hits.AddRange(touched);
        return hits.Count > 0;
    }

    /// <summary>Finds the smallest distance along the path with a ternary search. The distance first decreases, then increases.</summary>
    private static bool Touches(BoxCollider area, Vector2 origin, Vector2 way, float distance, float radius)
    {
        // Limits the search, because the distance only increases beyond the far side of the collider.
        var (middle, right, up) = Shape(area, area.Object.World);
        var (low, high) = (0f, Math.Min(distance, Vector2.Distance(origin, middle) + right.Length() + up.Length()));
        for (var i = 0; i < 32; i++)
        {
            var third = (high - low) / 3;
            if (Gap(area, origin + way * (low + third)) <= Gap(area, origin + way * (high - third)))
                high -= third;
            else
                low += third;
        }
        return Gap(area, origin + way * low) <= radius;
    }

    private static float Gap(BoxCollider area, Vector2 point) => Vector2.Distance(point, ClosestPoint(point, area, area.Object.World));

    private static Vector2 ClosestPoint(Vector2 point, BoxCollider area, Matrix3x2 place)
    {
        var (middle, right, up) = Shape(area, place);
        return middle + Towards(right) + Towards(up);

        Vector2 Towards(Vector2 side) =>
            side == Vector2.Zero ? side : side * Math.Clamp(Vector2.Dot(point - middle, side) / side.LengthSquared(), -1, 1);
    }

    /// <summary>Returns the centre of a collider and the vectors from there to its right and upper edge.</summary>
    private static (Vector2 Middle, Vector2 Right, Vector2 Up) Shape(BoxCollider area, Matrix3x2 place) => (
        Vector2.Transform(area.Offset, place),
        new Vector2(place.M11, place.M12) * area.Size.X / 2,
        new Vector2(place.M21, place.M22) * area.Size.Y / 2);
}
