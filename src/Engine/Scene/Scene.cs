/*
 * Drives all components through a frame. Register enters a new component in the lists; Update
 * starts new components, then runs fixed steps, updates, routines and late updates. EndFrame
 * resumes the last routines before it destroys what DestroyLater has collected, so those targets
 * still take part in the rest of their frame. Draw then needs only the cameras and the list of
 * renderers.
 */
namespace Quillmoor.Engine;

/// <summary>The world objects of a game. Calls their components in each frame.</summary>
public sealed class Scene(GameRun run)
{
    private readonly List<SceneObject> roots = [];
    private readonly List<Component> starting = [];
    private readonly CallList updates = new(nameof(Component.OnUpdate)) { OnlyStarted = true };
    private readonly CallList lateUpdates = new(nameof(Component.OnLateUpdate)) { OnlyStarted = true };
    private readonly CallList fixedUpdates = new(nameof(Component.OnFixedUpdate)) { OnlyStarted = true };
    private readonly CallList notices = new(nameof(Component.OnFocus), nameof(Component.OnPause), nameof(Component.OnQuit));
    private readonly List<(object Target, double At)> doomed = [];
    private readonly List<Renderer> renderers = [];
    private readonly SceneDrawing drawing = new();
    private double fixedTime;
    private int lastId;
    private bool quit;

    /// <summary>Name of the current scene.</summary>
    public string Name { get; set; } = "";

    public IReadOnlyList<SceneObject> Roots => roots;

    public RoutineRunner Routines { get; } = new(run);

    public List<Camera> Cameras { get; } = [];

    /// <summary>
    /// Evaluated lazily from roots, so a loop that adds or removes roots needs a copy.
    /// </summary>
    public IEnumerable<SceneObject> AllObjects() => roots.SelectMany(Below);

    /// <summary>Finds an object by a path of names that begins at a root.</summary>
    public SceneObject? Find(string path)
    {
        // For "a/b/c", the root a is asked to find "b/c". The first root with the name counts.
        var slash = path.IndexOf('/');
        var root = roots.Find(item => item.Name == (slash < 0 ? path : path[..slash]));
        return slash < 0 ? root : root?.Find(path[(slash + 1)..]);
    }

    public void SendFocus(bool hasFocus) => notices.Call(component => component.OnFocus(hasFocus), run);

    public void SendPause(bool isPaused) => notices.Call(component => component.OnPause(isPaused), run);

    internal int NextId() => ++lastId;

    internal void AddRoot(SceneObject item) => roots.Add(item);

    internal void RemoveRoot(SceneObject item) => roots.Remove(item);

    internal void Register(Component component)
    {
        starting.Add(component);
        updates.Add(component);
        lateUpdates.Add(component);
        fixedUpdates.Add(component);
        notices.Add(component);
        if (component is Renderer renderer)
            renderers.Add(renderer);
    }

    internal void DestroyLater(object target, double afterSeconds = 0) =>
        doomed.Add((target, afterSeconds <= 0 ? double.MinValue : run.Clock.Time + afterSeconds));

    internal void Update()
    {
        // OnStart has to come first, because the update lists skip components that are not
        // started.
        StartNew();
        fixedTime += run.Clock.Delta;
        // The rest is carried over: with a step of 0.02 and a Delta of 0.05, two steps run and
        // 0.01 remains.
        while (fixedTime >= run.Clock.FixedStep)
        {
            fixedTime -= run.Clock.FixedStep;
            fixedUpdates.Call(static component => component.OnFixedUpdate(), run);
            Routines.Resume(WaitPhase.FixedStep);
        }
        updates.Call(static component => component.OnUpdate(), run);
        Routines.Resume(WaitPhase.Update);
        lateUpdates.Call(static component => component.OnLateUpdate(), run);
    }

    internal void EndFrame()
    {
        Routines.Resume(WaitPhase.EndOfFrame);
        for (var i = 0; i < doomed.Count; i++)
        {
            var (target, at) = doomed[i];
            if (at > run.Clock.Time)
                continue;
            // Removed before the call, because destroying can add entries; the loop reads Count
            // again and also handles new ones that are due.
            doomed.RemoveAt(i--);
            if (target is SceneObject item)
                item.DestroyNow();
            else if (target is Component component)
                component.DestroyNow();
        }
        // Dead renderers are dropped only here, and notices is called too rarely to clean itself.
        renderers.RemoveAll(static renderer => !renderer.IsAlive);
        notices.RemoveDead();
    }

    /// <summary>
    /// Calls <see cref="Component.OnQuit"/> of all components, those with <see cref="Component.QuitsFirst"/> first. Then destroys all objects.
    /// </summary>
    internal void Quit()
    {
        if (quit)
            return;
        // Set first, so that an OnQuit that quits again does not start over.
        quit = true;
        foreach (var isFirst in (bool[])[true, false])
        {
            notices.Call(component =>
            {
                if (component.QuitsFirst == isFirst)
                    component.OnQuit();
            }, run);
        }
        foreach (var root in roots.ToArray())
            root.DestroyNow();
    }

    internal void Draw(SKCanvas canvas)
    {
        // Camera keeps this list sorted by Depth, so the highest is drawn last.
        foreach (var camera in Cameras)
            drawing.Draw(camera, renderers, canvas);
    }

    /// <summary>Draws an object and its descendants as a part of the UI, centred on the canvas' origin, in design pixels.</summary>
    internal void DrawInUI(SceneObject item, SKCanvas canvas) => drawing.Draw(item, canvas);

    private void StartNew()
    {
        // Count is read again each time, so active components added by an OnStart start in the
        // same pass.
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            // An inactive component stays listed and starts in the first frame that finds it
            // active.
            if (component.IsAlive && !component.IsActive)
                continue;
            starting.RemoveAt(i--);
            if (!component.IsAlive)
                continue;
            // Set before the call, so a component whose OnStart throws is still updated.
            component.Started = true;
            run.Guard(component.OnStart, component.GetType().Name);
        }
    }

    private static IEnumerable<SceneObject> Below(SceneObject item) => item.Children.SelectMany(Below).Prepend(item);
}
