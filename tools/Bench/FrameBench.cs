using System.Diagnostics;
using System.Numerics;
using Quillmoor.Engine;
using Quillmoor.LocalServer;
using SkiaSharp;

namespace Quillmoor.Bench;

/// <summary>Measures frame times in a real window of 720 x 1280: with a full board and 400 particles, on an idle board, and during play.</summary>
internal static class FrameBench
{
    private const double Frame = 1 / 60.0;
    private const int Emitters = 10;
    private const int ParticlesEach = 40;
    private const int Taps = 8;
    private const double SettleSeconds = 4;
    private const double WaitSeconds = 10;
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan BackgroundWork = TimeSpan.FromSeconds(4);

    public static void Busy(Dictionary<string, string> values)
    {
        var home = TemporaryFolder.Create();
        using var host = Open(home, values);
        var run = host.Run;
        new SceneObject("Camera").Add<Camera>();
        Make("Prefab/Bg/Bg", Vector3.Zero);
        Make("Prefab/Bg/Board", Vector3.Zero);
        for (var i = 0; i < 100; i++)
        {
            var block = Make("Prefab/Block", new Vector3(i % 10 - 5, i / 10 - 5, 0) * 0.715f);
            block.Find("visual/star")!.Get<SpriteRenderer>()!.Sprite = run.Resources.Load<Texture>($"Sprite/Block/star_{i * 7 % 5 + 1}");
        }
        for (var i = 0; i < Emitters; i++)
        {
            var shards = new SceneObject("shards") { LocalPosition = new Vector3(i % 5 - 2, i / 5 * 2 - 1, 0) }.Add<ParticleRenderer>();
            shards.Sprite = run.Resources.Load<Texture>($"Sprite/Block/shard_{i % 5 + 1}");
            shards.Style = new ParticleStyle { Rate = ParticlesEach, Speed = new Vector2(1, 3), Gravity = -3, Spin = new Vector2(-400, 400), Size = new Vector2(0.2f, 0.3f) };
            shards.Play();
        }
        if (run.UI.Packages.Create("G001_topBar", "com_topBar") is { } bar)
            run.UI.AddChild(bar);
        Measure(host, 300);
        Figure.PrintP99("frame.busy.p99", Measure(host, 900));

        SceneObject Make(string path, Vector3 at)
        {
            var item = run.Resources.Load<Template>(path)!.Create();
            item.LocalPosition += at;
            return item;
        }
    }

    /// <summary>Runs the real game with its server. Measures an idle board first, then the removal of groups.</summary>
    public static void Play(Dictionary<string, string> values)
    {
        var home = TemporaryFolder.Create();
        using var server = LocalServerHost.Start(home, 28166);
        using var host = Open(home, new Dictionary<string, string>(values) { ["server"] = server.Address });
        Game.Start(host.Run);
        WaitForBoard(host);
        LetBackgroundWorkEnd(host);
        Measure(host, 300);
        var collections = GC.CollectionCount(0);
        Figure.PrintP99("frame.rest.p99", Measure(host, 3600));
        Figure.Print("collections.rest", GC.CollectionCount(0) - collections, "/min");

        var times = new List<double>();
        for (var i = 0; i < Taps; i++)
        {
            var cell = GamePlayWorld.Current!.LevelEntity.GetLargestGroup()[0];
            var screen = host.Run.Screen;
            var at = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition(cell)) * screen.Scale + new Vector2(screen.Left, screen.Top);
            host.Run.Input.Add(new InputEvent(InputKind.PointerDown, at));
            host.Run.Input.Add(new InputEvent(InputKind.PointerUp, at));
            times.AddRange(Measure(host, 120));
            WaitForBoard(host);
        }
        Figure.PrintP99("frame.play.p99", [.. times]);
        Figure.Print("wait", MeasureWait(host), "% of a core");
    }

    /// <summary>Measures the processor load in real time while the largest group glows and the player does nothing.</summary>
    private static double MeasureWait(WindowHost host)
    {
        using var process = Process.GetCurrentProcess();
        var (start, before) = (0L, TimeSpan.Zero);
        // A new level has the largest groups, which glow the most.
        GamePlayWorld.Current!.LevelGenerateSystem.GenerateLevel(GameSettingConst.NewDiffConfig[0]);
        GamePlayWorld.Current.LevelEntity.ShowBlocks();
        GamePlayWorld.Current.LevelEntity.ShowHint();
        host.Run.Tweens.Wait(SettleSeconds).Then(() => (start, before) = (Stopwatch.GetTimestamp(), process.TotalProcessorTime));
        host.Run.Tweens.Wait(SettleSeconds + WaitSeconds).Then(host.Run.Quit);
        host.Loop();
        process.Refresh();
        return (process.TotalProcessorTime - before) / Stopwatch.GetElapsedTime(start) * 100;
    }

    /// <summary>Closes all popups until the board can be clicked.</summary>
    private static void WaitForBoard(WindowHost host)
    {
        var start = Stopwatch.GetTimestamp();
        while (GamePlayWorld.Current is not { IsAtRest: true } || !CameraMgr.Instance.IsRaycastEnabled)
        {
            if (Stopwatch.GetElapsedTime(start) > Timeout)
                throw new TimeoutException("The board does not settle");
            Measure(host, 30);
            var popup = UIMgr.Instance.OpenUIs.LastOrDefault(static ui => ui is { IsOpen: true, UIInfo.HasMask: true });
            (popup?.Root?.GetChild("close") as UIButton)?.FireClick();
        }
    }

    /// <summary>Waits until the music is decoded, because decoding would distort the measurement.</summary>
    private static void LetBackgroundWorkEnd(WindowHost host)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < BackgroundWork;)
            host.RunFrame(0);
    }

    private static WindowHost Open(string home, Dictionary<string, string> values) =>
        new(new RunOptions { HomeFolder = home, Mute = true, Seed = 1, Values = values }, "Bench", new SKSizeI(720, 1280));

    private static double[] Measure(WindowHost host, int frames)
    {
        var times = new double[frames];
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            host.RunFrame(Frame);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times;
    }
}
