using System.Collections;
using System.Numerics;
using Quillmoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class SceneTests
{
    [Fact]
    public void A_component_that_is_activated_during_an_update_starts_before_its_first_update()
    {
        using var host = TestHost.Create();
        var seen = new List<string>();
        var switching = new SceneObject("switch").Add<Calls>();
        var late = new SceneObject("late") { Active = false };
        late.Add<Calls>().Received = seen.Add;
        switching.Received = call => late.Active = call == "update";
        host.Advance(0.1);
        Assert.Equal(["start", "update"], seen.Take(2));
    }

    [Fact]
    public void An_exception_in_any_callback_is_logged_and_the_loop_continues()
    {
        using var host = TestHost.Create();
        new SceneObject("camera").Add<Camera>();
        var broken = new SceneObject("broken").Add<Calls>();
        broken.Received = static call => throw new InvalidOperationException(call);
        broken.StartRoutine(Wait(host.Run));
        new SceneObject("picture").Add<BrokenPicture>();
        var after = new SceneObject("after").Add<Calls>();
        var updates = 0;
        after.Received = _ => updates++;

        host.Advance(0.1);
        host.Run.Scene.SendPause(true);
        for (var i = 0; i < 3; i++)
            host.Picture().Dispose();
        broken.Object.Destroy();
        host.Advance(0.1);
        Assert.InRange(updates, 12, 20);
        string[] expected = ["start", "update", "pause", "destroy", "wait", "picture"];
        foreach (var fault in expected)
            Assert.Contains(host.Lines, line => line.Kind == LogKind.Exception && line.Message.EndsWith(fault, StringComparison.Ordinal));
        Assert.Single(host.Lines, static line => line.Message.EndsWith("picture", StringComparison.Ordinal));
    }

    [Fact]
    public void The_nearest_object_is_touched_and_released_when_input_is_disabled()
    {
        using var host = TestHost.Create();
        new SceneObject("camera").Add<Camera>();
        var seen = new List<string>();
        foreach (var (name, z) in new[] { ("far", 1), ("near", 0), ("nearest", 0), ("behind", 2) })
        {
            var item = new SceneObject(name) { LocalPosition = new Vector3(0, 0, z) };
            item.Add<BoxCollider>();
            item.Add<Touched>().Received = kind => seen.Add($"{name} {kind}");
        }
        var middle = new Vector2(360, 640);
        Assert.Equal(["nearest", "near", "far", "behind"], host.Run.Input.World.RaycastAll(middle).Select(static item => item.Name));

        host.Run.Input.Add(new InputEvent(InputKind.PointerDown, middle));
        host.Advance(0.1);
        host.Run.Input.Enabled = false;
        host.Run.Input.Add(new InputEvent(InputKind.PointerUp, middle));
        host.Advance(0.1);
        Assert.Equal(["nearest Down", "nearest Up"], seen);
        host.Run.Input.Enabled = true;
        host.Click(360, 640);
        Assert.Equal(["nearest Down", "nearest Up", "nearest Click"], seen.Skip(2));

        seen.Clear();
        host.Run.Scene.Find("nearest")!.Get<Touched>()!.Received += kind => host.Run.Input.Enabled = kind == PointerKind.Down;
        host.Click(360, 640);
        Assert.Equal(["nearest Down", "nearest Up"], seen);
    }

    [Fact]
    public void The_application_quits_before_all_other_components()
    {
        var seen = new List<string>();
        using (TestHost.Create())
        {
            new SceneObject("other").Add<Calls>().Received = call => seen.Add("other " + call);
            new SceneObject("application").Add<Application>().Quits = () => seen.Add("application");
        }
        Assert.Equal(["application", "other quit", "other destroy"], seen);
    }

    [Theory]
    [InlineData(0, 0, 1, 1)]
    [InlineData(0, 60, 0.5, 1)]
    [InlineData(0, 180, -1, 1)]
    [InlineData(60, 0, 1, 0.5)]
    public void A_rotation_around_x_or_y_makes_an_object_narrower_and_then_mirrors_it(float x, float y, float right, float up)
    {
        using var host = TestHost.Create();
        var item = new SceneObject("sign") { LocalRotation = new Vector3(x, y, 0) };
        Assert.True(Vector3.Distance(new Vector3(right, up, 0), item.ToWorld(Vector3.One) with { Z = 0 }) < 0.001f);
    }

    [Fact]
    public void A_child_added_to_a_parent_of_scale_zero_is_at_its_centre_when_it_grows()
    {
        using var host = TestHost.Create();
        var (growing, guest) = (new SceneObject("growing") { LocalScale = Vector3.Zero }, new SceneObject("guest") { Position = Vector3.One });
        guest.SetParent(growing);
        growing.LocalScale = Vector3.One;
        Assert.Equal(growing.Position, guest.Position with { Z = 0 });
    }

    [Fact]
    public void A_child_created_while_its_parent_is_destroyed_is_destroyed_too()
    {
        using var host = TestHost.Create();
        var seen = new List<string>();
        var item = new SceneObject("ending");
        item.Add<Calls>().Received = _ => new SceneObject("late", item).Add<Calls>().Received = seen.Add;
        item.DestroyNow();
        host.Advance(0.1);
        Assert.Equal(["destroy"], seen);
    }

    private static IEnumerator Wait(GameRun run)
    {
        yield return new WaitUntil(() => run.Clock.Frame > 2 ? throw new InvalidOperationException("wait") : false);
    }

    private sealed class Calls : Component
    {
        public Action<string>? Received { get; set; }

        protected override void OnStart() => Received?.Invoke("start");

        protected override void OnUpdate() => Received?.Invoke("update");

        protected override void OnPause(bool isPaused) => Received?.Invoke("pause");

        protected override void OnQuit() => Received?.Invoke("quit");

        protected override void OnDestroy() => Received?.Invoke("destroy");
    }

    private sealed class Application : Component
    {
        public Action? Quits { get; set; }

        protected override bool QuitsFirst => true;

        protected override void OnQuit() => Quits?.Invoke();
    }

    private sealed class BrokenPicture : Renderer
    {
        public override SKRect Bounds => default;

        protected override void Draw(SKCanvas canvas) => throw new InvalidOperationException("picture");
    }

    private sealed class Touched : Component, IPointerHandler
    {
        public Action<PointerKind>? Received { get; set; }

        public bool Handles(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

        public void OnPointer(PointerKind kind, PointerEvent pointer) => Received?.Invoke(kind);
    }
}
