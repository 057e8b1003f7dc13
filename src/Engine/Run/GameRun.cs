using System.Diagnostics;

namespace Quillmoor.Engine;

/// <summary>A running game. It holds all state that changes, so several games can run side by side.</summary>
public sealed class GameRun : IDisposable
{
    [ThreadStatic] private static GameRun? ofThread;
    private static readonly AsyncLocal<GameRun?> Flowing = new();
    private static int slotCount;

    private object?[] singles = [];
    private bool disposed;
    private long lastStamp, wholeStamp;

    public GameRun(IGameHost host, RunOptions options)
    {
        Host = host;
        Options = options;
        // Skia uses the faster instructions of the processor only after this call.
        SKGraphics.Init();
        Enter();
        Log = new Logger(this);
        Log.Written += options.Logged;
        Clock = new Clock(host);
        Random = new Random(options.Seed ?? Environment.TickCount);
        MainThread = new MainThreadQueue(this);
        Settings = new StoredSettings(this, Path.Combine(options.HomeFolder, "settings.json"));
        Resources = new ResourceStore(this, options.ContentFolder);
        Tweens = new Tweener(this);
        Input = new Input(this);
        Scene = new Scene(this);
        UI = new UIRoot(this);
        Sides = new WindowSides(this);
        Audio = new AudioDevice(this);
        Network = options.Network ?? new Network();
    }

    /// <summary>The game of this thread, or the game that started the current task.</summary>
    public static GameRun Current => Found ?? throw new InvalidOperationException("No game runs on this thread.");

    public static bool IsRunning => Found != null;

    /// <summary>The game of threads that no game has started, for example threads of a platform service.</summary>
    public static GameRun? OfForeignThreads { get; set; }

    private static GameRun? Found => ofThread ?? Flowing.Value ?? OfForeignThreads;

    public IGameHost Host { get; }

    public RunOptions Options { get; }

    public Logger Log { get; }

    public Clock Clock { get; }

    /// <summary>The only source of random numbers. A game with a fixed seed is reproducible.</summary>
    public Random Random { get; }

    public MainThreadQueue MainThread { get; }

    public StoredSettings Settings { get; }

    public ResourceStore Resources { get; }

    public Tweener Tweens { get; }

    public Input Input { get; }

    public Scene Scene { get; }

    public UIRoot UI { get; }

    public WindowSides Sides { get; }

    public AudioDevice Audio { get; }

    public Network Network { get; }

    /// <summary>True if something visible has changed since the last frame was drawn.</summary>
    public bool NeedsDraw { get; private set; } = true;

    public bool IsQuitting { get; private set; }

    /// <summary>Raised when the system is low on memory.</summary>
    public event Action? MemoryLow;

    /// <summary>Render scale. Below 1, fewer pixels are rendered and then enlarged.</summary>
    public float DrawScale
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = 1;

    /// <summary>Records what is drawn. Null if the whole frame is redrawn.</summary>
    internal DirtyRegions? DirtyRegions { get; set; }

    /// <summary>True if drawing waits until all images are sharp, for tests and previews.</summary>
    internal bool WaitsForImages { get; set; }

    /// <summary>Runs the tasks that render images. Tests replace it, so that they decide when an image is ready.</summary>
    internal TaskScheduler ImageScheduler { get; set; } = TaskScheduler.Default;

    /// <summary>The part of the window that shows the game.</summary>
    public Screen Screen => Screen.Of(Host.ScreenSize);

    /// <summary>Makes this game the current one on the calling thread.</summary>
    public void Enter()
    {
        ofThread = this;
        Flowing.Value = this;
    }

    /// <summary>Returns the game's only object of a class. Creates it on first use.</summary>
    public T Single<T>() where T : class, new()
    {
        ref var place = ref PlaceOf<T>();
        if (place is T made)
            return made;
        var created = new T();
        PlaceOf<T>() = created;
        return created;
    }

    public T? FindSingle<T>() where T : class => PlaceOf<T>() as T;

    public void SetSingle<T>(T? value) where T : class => PlaceOf<T>() = value;

    /// <summary>Removes the single objects that are not kept. The next use creates new ones.</summary>
    public void ForgetSingles(Func<object, bool> isKept)
    {
        for (var i = 0; i < singles.Length; i++)
        {
            if (singles[i] is { } single && !isKept(single))
                singles[i] = null;
        }
    }

    /// <summary>Redraws the whole frame.</summary>
    public void Invalidate()
    {
        wholeStamp = NewStamp();
        NeedsDraw = true;
    }

    /// <summary>Requests the next frame. It redraws only the objects that have moved, appeared, disappeared or called <c>Redraw</c>.</summary>
    internal void InvalidateChanged() => NeedsDraw = true;

    /// <summary>Returns a new version number for a visible object.</summary>
    internal long NewStamp() => ++lastStamp;

    public void SendMemoryLow() => MemoryLow?.Invoke();

    /// <summary>Ends the game after the current frame.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>Processes one frame without drawing it.</summary>
    public void Step(double delta)
    {
        Enter();
        Clock.Advance(delta);
        MainThread.Drain();
        Input.Deliver();
        Scene.Update();
        Tweens.Update();
        UI.Update();
        if (NeedsDraw)
            Guard(static world => world.FollowChanges(), Input.World, nameof(PointerSystem));
        Scene.EndFrame();
        Settings.SaveWhenDue();
        Audio.Update();
    }

    /// <summary>Draws the world and the UI.</summary>
    public void Draw(SKCanvas canvas) => Draw(canvas, null);

    /// <summary>Draws the world and the UI, and records in <paramref name="regions"/> what is drawn where.</summary>
    internal void Draw(SKCanvas canvas, DirtyRegions? regions)
    {
        Enter();
        NeedsDraw = false;
        regions?.Begin(wholeStamp);
        DirtyRegions = regions;
        Sides.Draw(canvas);
        Scene.Draw(canvas);
        UI.DrawAll(canvas);
        DirtyRegions = null;
    }

    /// <summary>Returns an image of the window's content.</summary>
    public SKImage Picture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Host.ScreenSize.Width, Host.ScreenSize.Height));
        surface.Canvas.Clear(SKColors.Black);
        Draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Calls a method. Logs an exception with the name of its owner and returns false.</summary>
    [StackTraceHidden]
    public bool Guard(Action call, object owner) => Guard([StackTraceHidden] static (run) => run(), call, owner);

    /// <summary>Calls a method with a state object, so that no closure is allocated in each frame.</summary>
    [StackTraceHidden]
    public bool Guard<T>(Action<T> call, T state, object owner)
    {
        try
        {
            call(state);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, owner.ToString() ?? "");
            return false;
        }
    }

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        Enter();
        Scene.Quit();
        Network.Dispose();
        UI.Dispose();
        Audio.Dispose();
        Settings.Save();
        Resources.Dispose();
        if (ofThread == this)
            ofThread = null;
        MainThread.Leave();
        if (OfForeignThreads == this)
            OfForeignThreads = null;
    }

    private ref object? PlaceOf<T>() where T : class
    {
        var slot = Slot<T>.Index;
        if (slot >= singles.Length)
            Array.Resize(ref singles, Math.Max(slot + 1, singles.Length * 2 + 32));
        return ref singles[slot];
    }

    private static class Slot<T>
    {
        public static readonly int Index = Interlocked.Increment(ref slotCount) - 1;
    }
}
