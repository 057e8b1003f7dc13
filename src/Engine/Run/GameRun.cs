using System.Diagnostics;

namespace Quillmoor.Engine;

/// <summary>One running game. Everything that changes while a game runs hangs off it, so several can run side by side.</summary>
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
        Audio = new AudioDevice(this);
        Network = options.Network ?? new Network();
    }

    /// <summary>The game of this thread, or the one that started the work which this thread does.</summary>
    public static GameRun Current => Found ?? throw new InvalidOperationException("No game runs on this thread.");

    public static bool IsRunning => Found != null;

    /// <summary>The game that a thread means which no game has started, such as one of the platform's services.</summary>
    public static GameRun? OfForeignThreads { get; set; }

    private static GameRun? Found => ofThread ?? Flowing.Value ?? OfForeignThreads;

    public IGameHost Host { get; }

    public RunOptions Options { get; }

    public Logger Log { get; }

    public Clock Clock { get; }

    /// <summary>The only source of random numbers; a run with a given seed repeats itself.</summary>
    public Random Random { get; }

    public MainThreadQueue MainThread { get; }

    public StoredSettings Settings { get; }

    public ResourceStore Resources { get; }

    public Tweener Tweens { get; }

    public Input Input { get; }

    public Scene Scene { get; }

    public UIRoot UI { get; }

    public AudioDevice Audio { get; }

    public Network Network { get; }

    /// <summary>True once the picture no longer matches what is shown; the host draws only then.</summary>
    public bool NeedsDraw { get; private set; } = true;

    public bool IsQuitting { get; private set; }

    /// <summary>The system asks for memory.</summary>
    public event Action? MemoryLow;

    /// <summary>Pixels that are drawn for one pixel of the window, in each direction.</summary>
    public float DrawScale
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = 1;

    /// <summary>A picture behind the game that goes on beside it when the window is wider.</summary>
    public Texture? Backdrop
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>Takes notes of what is drawn, when only what has changed will be.</summary>
    internal DirtyRegions? DirtyRegions { get; set; }

    /// <summary>Draws nothing before it is sharp, however long that takes.</summary>
    internal bool WaitsForImages { get; set; }

    /// <summary>The part of the window that the game fills.</summary>
    public Screen Screen => Screen.Of(Host.ScreenSize);

    /// <summary>Makes this game the current one of the calling thread.</summary>
    public void Enter()
    {
        ofThread = this;
        Flowing.Value = this;
    }

    /// <summary>The one object of a class in this game, made on first use.</summary>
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

    /// <summary>Forgets the single objects of the game that are not kept; the next use makes them anew.</summary>
    public void ForgetSingles(Func<object, bool> isKept)
    {
        for (var i = 0; i < singles.Length; i++)
        {
            if (singles[i] is { } single && !isKept(single))
                singles[i] = null;
        }
    }

    /// <summary>Asks for a new picture, all of it.</summary>
    public void Invalidate()
    {
        wholeStamp = NewStamp();
        NeedsDraw = true;
    }

    /// <summary>Asks for a new picture of something that has moved, come or gone, or has a new stamp; the rest may stay as it is.</summary>
    internal void InvalidateChanged() => NeedsDraw = true;

    /// <summary>A number for each change of what can be seen.</summary>
    internal long NewStamp() => ++lastStamp;

    public void SendMemoryLow() => MemoryLow?.Invoke();

    /// <summary>Asks the host to end; the frame that runs is finished first.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>One turn of the loop, without drawing.</summary>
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

    /// <summary>Draws world and UI into a picture of the given size in pixels.</summary>
    public void Draw(SKCanvas canvas) => Draw(canvas, null);

    /// <summary>The same, and the regions of the picture hear what is drawn where.</summary>
    internal void Draw(SKCanvas canvas, DirtyRegions? regions)
    {
        Enter();
        NeedsDraw = false;
        regions?.Begin(wholeStamp);
        DirtyRegions = regions;
        DrawSides(canvas);
        Scene.Draw(canvas);
        UI.DrawAll(canvas);
        DirtyRegions = null;
    }

    /// <summary>
    /// Fills what the window has beside the game. The middle of the backdrop lies behind the game, and where the window is still wider,
    /// each copy is the mirror of its neighbour, so that there is no seam.
    /// </summary>
    internal void DrawSides(SKCanvas canvas)
    {
        var screen = Screen;
        if (Backdrop == null || screen.Left == 0)
            return;
        var width = Backdrop.Width * screen.Height / Backdrop.Height;
        var copies = (int)MathF.Ceiling((screen.Left + screen.Width / 2f) / width - 0.5f);
        canvas.Save();
        canvas.ClipRect(SKRect.Create(screen.Left, screen.Top, screen.Width, screen.Height), SKClipOperation.Difference);
        for (var i = -copies; i <= copies; i++)
        {
            canvas.Save();
            canvas.Translate(screen.Left + screen.Width / 2f + i * width, 0);
            canvas.Scale(i % 2 == 0 ? 1 : -1, 1);
            Backdrop.Draw(canvas, new SKRect(-width / 2, 0, width / 2, screen.Height), SKColors.White);
            canvas.Restore();
        }
        canvas.Restore();
    }

    /// <summary>What the player sees now, in the size of the window.</summary>
    public SKImage Picture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Host.ScreenSize.Width, Host.ScreenSize.Height));
        surface.Canvas.Clear(SKColors.Black);
        Draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Runs a call that must not end the loop. A failure is logged with what it belonged to, and gives false.</summary>
    [StackTraceHidden]
    public bool Guard(Action call, object owner) => Guard([StackTraceHidden] static (run) => run(), call, owner);

    /// <summary>The same for a call that takes what it needs with it, so that a frame makes no garbage.</summary>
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
