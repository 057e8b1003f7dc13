/*
 * Keeps a tree of world objects with 2D placement and components. Parents and children are linked
 * both ways, and an object without a parent is registered as a root of the run's scene, so links
 * change only through SetParent and DestroyNow. World matrices are calculated on demand and
 * cached; each change of placement or parent goes through Moved, which drops the cache of the
 * whole subtree and invalidates the run. Activity works the other way: RefreshActive pushes it
 * down at once, to components and then children. Components enter through Add and leave through
 * Remove, which run their callbacks.
 */
namespace Quillmoor.Engine;

/// <summary>A world object: a position, children and components. One world unit is 100 design pixels. The y axis points up.</summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private Vector3 position;
    private Vector3 scale = Vector3.One;
    private Vector3 rotation;
    private Matrix3x2 world;
    /// <summary>
    /// False when world is outdated. It must be cleared for descendants too, because their matrices
    /// include this one.
    /// </summary>
    private bool worldValid;
    private bool active = true;
    private bool inUI;

    public SceneObject(string name, SceneObject? parent = null, GameRun? run = null)
    {
        Name = name;
        Run = run ?? parent?.Run ?? GameRun.Current;
        Id = Run.Scene.NextId();
        // Starts as true so that RefreshActive, called by SetParent, sees a change if the parent
        // is inactive.
        ActiveInHierarchy = true;
        if (parent == null)
            Run.Scene.AddRoot(this);
        else
            SetParent(parent, keepWorld: false);
    }

    public GameRun Run { get; }

    public int Id { get; }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>Layer number. A camera draws the layers in its <see cref="Camera.CullingMask"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            field = value;
            Run.InvalidateChanged();
        }
    }

    /// <summary>False after the object was destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>Keeps the object when the scene changes.</summary>
    public bool IsPersistent { get; set; }

    /// <summary>True if an object of the UI draws this object and its descendants, instead of a camera.</summary>
    public bool IsInUI
    {
        // An ancestor's flag wins: setting false here has no effect while an ancestor is in the
        // UI.
        get => inUI || (Parent?.IsInUI ?? false);
        set => inUI = value;
    }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    public SceneObject Root => Parent?.Root ?? this;

    public bool ActiveInHierarchy { get; private set; }

    /// <summary>
    /// The object's own switch. It can be true while ActiveInHierarchy is false, because an
    /// ancestor is inactive or the object was destroyed.
    /// </summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            RefreshActive();
        }
    }

    public Vector3 LocalPosition { get => position; set => Place(ref position, value); }

    /// <summary>Rotation around the three axes in degrees. A rotation around x or y makes the object look narrower, then mirrored.</summary>
    public Vector3 LocalRotation { get => rotation; set => Place(ref rotation, value); }

    public Vector3 LocalScale { get => scale; set => Place(ref scale, value); }

    public Vector3 Position
    {
        get
        {
            var place = World.Translation;
            // Depth is a plain sum along the parents, unaffected by their scale or rotation: 2
            // under a parent at 5 gives 7.
            return new Vector3(place.X, place.Y, position.Z + (Parent?.Position.Z ?? 0));
        }
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    /// <summary>
    /// Sum of the z rotations up to the root, in degrees. Setting 45 under a parent at 30 stores 15
    /// locally and keeps the x and y rotations.
    /// </summary>
    public float Rotation
    {
        get => rotation.Z + (Parent?.Rotation ?? 0);
        set => LocalRotation = rotation with { Z = value - (Parent?.Rotation ?? 0) };
    }

    public Vector3 Scale => Parent == null ? scale : scale * Parent.Scale;

    /// <summary>Transforms local space to world space.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (worldValid)
                return world;
            // Vectors are rows, so the order is scale, rotate, translate, then the parent's
            // matrix. Another order would let the object's scale or rotation distort its own
            // position.
            world = Matrix3x2.CreateScale(scale.X * Seen(rotation.Y), scale.Y * Seen(rotation.X))
                * Matrix3x2.CreateRotation(rotation.Z * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(position.X, position.Y);
            if (Parent != null)
                world *= Parent.World;
            worldValid = true;
            return world;
        }
    }

    public Vector3 ToWorld(Vector3 local)
    {
        var place = Vector2.Transform(new Vector2(local.X, local.Y), World);
        return new Vector3(place.X, place.Y, Position.Z + local.Z);
    }

    /// <summary>Transforms world space to local space. Returns the origin if the scale is 0.</summary>
    public Vector3 ToLocal(Vector3 point)
    {
        var place = Matrix3x2.Invert(World, out var back) ? Vector2.Transform(new Vector2(point.X, point.Y), back) : Vector2.Zero;
        return new Vector3(place.X, place.Y, point.Z - Position.Z);
    }

    /// <summary>
    /// Moves the object to another parent, or to the roots if null. With keepWorld, the local
    /// values are recalculated from the old world position, z rotation and scale; otherwise they
    /// stay and the object may jump.
    /// </summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent && parent != null)
            return;
        // A cycle would make the recursive walks, such as World and Root, endless.
        if (parent != null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"'{Name}' cannot be a child of itself.");
        // Read before Parent changes, because all three are calculated through the parent.
        var (place, turn, size) = (Position, Rotation, Scale);
        if (Parent == null)
            Run.Scene.RemoveRoot(this);
        else
            Parent.children.Remove(this);
        Parent = parent;
        if (parent == null)
            Run.Scene.AddRoot(this);
        else
            parent.children.Add(this);
        // Needed even if the local values stay the same: Place returns early for equal values, but
        // the world matrix depends on the new parent.
        Moved();
        if (keepWorld)
        {
            Position = place;
            Rotation = turn;
            var above = parent?.Scale ?? Vector3.One;
            // A world scale of 3 under a parent scale of 2 becomes 1.5. A parent scale of 0
            // divides by 1 instead.
            LocalScale = new Vector3(size.X / NotZero(above.X), size.Y / NotZero(above.Y), size.Z / NotZero(above.Z));
        }
        RefreshActive();
    }

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            // The limit is the count after the removal: with three children, index 5 becomes 2,
            // the last place.
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Run.InvalidateChanged();
        }
    }

    /// <summary>Finds a descendant by a path of names, "a/b/c".</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        var first = slash < 0 ? path : path[..slash];
        // Takes the first child of that name and does not go back: with two children "a", "a/b"
        // searches only the first.
        var found = children.Find(child => child.Name == first);
        return slash < 0 ? found : found?.Find(path[(slash + 1)..]);
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        component.Object = this;
        component.IsAlive = true;
        // The component is alive, attached and listed before OnWake, so the callback can already
        // find it with Get. Its active state is refreshed only after waking.
        components.Add(component);
        Run.Scene.Register(component);
        Run.Guard(component.OnWake, component.GetType().Name);
        component.RefreshActive();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the components of a type on this object and its descendants.</summary>
    public IEnumerable<T> GetAll<T>(bool onlyActive = false) where T : class
    {
        if (onlyActive && !ActiveInHierarchy)
            yield break;
        foreach (var component in components)
        {
            if (component is T found)
                yield return found;
        }
        foreach (var child in children)
        {
            foreach (var found in child.GetAll<T>(onlyActive))
                yield return found;
        }
    }

    /// <summary>Destroys the object at the end of the frame, or after some seconds of game time.</summary>
    public void Destroy(double afterSeconds = 0) => Run.Scene.DestroyLater(this, afterSeconds);

    /// <summary>
    /// Destroys descendants first, then the components, and unlinks the object last, so callbacks
    /// still see its parent. A second call does nothing.
    /// </summary>
    public void DestroyNow()
    {
        if (!IsAlive)
            return;
        DestroyParts();
        IsAlive = false;
        ActiveInHierarchy = false;
        // Callbacks may have added new children or components.
        DestroyParts();
        if (Parent == null)
            Run.Scene.RemoveRoot(this);
        else
            Parent.children.Remove(this);
        Run.InvalidateChanged();
    }

    public override string ToString() => Name;

    internal void Remove(Component component)
    {
        if (!component.IsAlive)
            return;
        // Cleared first, so that a callback that removes the component again returns at once. The
        // component stays listed until OnDestroy has run.
        component.IsAlive = false;
        component.RefreshActive();
        Run.Scene.Routines.StopAll(component);
        Run.Guard(component.OnDestroy, component.GetType().Name);
        components.Remove(component);
    }

    private void DestroyParts()
    {
        // Iterates over copies, because each call removes its item from the list.
        foreach (var child in children.ToArray())
            child.DestroyNow();
        foreach (var component in components.ToArray())
            Remove(component);
    }

    private bool IsBelow(SceneObject other) => Parent != null && (Parent == other || Parent.IsBelow(other));

    private void Place(ref Vector3 part, Vector3 value)
    {
        if (part == value)
            return;
        part = value;
        Moved();
    }

    private void Moved()
    {
        Run.InvalidateChanged();
        ForgetWorld();
    }

    private void ForgetWorld()
    {
        worldValid = false;
        foreach (var child in children)
            child.ForgetWorld();
    }

    private void RefreshActive()
    {
        var now = active && IsAlive && (Parent?.ActiveInHierarchy ?? true);
        // Descendants depend on this value alone, so an unchanged value ends the walk. It is
        // stored before the children refresh, because they read it from their parent.
        if (now == ActiveInHierarchy)
            return;
        ActiveInHierarchy = now;
        foreach (var component in components.ToArray())
            component.RefreshActive();
        foreach (var child in children.ToArray())
            child.RefreshActive();
    }

    /// <summary>
    /// Apparent size factor of a tilted side: 60 degrees give 0.5, 90 about 0, and 180 give -1,
    /// which mirrors it.
    /// </summary>
    private static float Seen(float turn) => MathF.Cos(turn * MathF.PI / 180);

    private static float NotZero(float value) => value == 0 ? 1 : value;
}
