using System.Runtime.CompilerServices;

namespace Quillmoor.Tests;

public sealed class EventTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];
    private readonly EventNode node;

    public EventTests() => node = new SceneObject("node").Add<EventNode>();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Listeners_are_called_by_priority_and_can_stop_an_event()
    {
        node.AttachListener("42", Listener("first 5"), priority: 5);
        node.AttachListener(42, Listener("10"), priority: 10);
        node.AttachListener(42, Listener("second 5", consumes: true), priority: 5);
        node.AttachListener(42, Listener("once", consumes: true), dispatchOnce: true);
        node.QueueEvent(42);
        Assert.Empty(seen);
        host.Advance(0.1);
        node.QueueEvent(42);
        Assert.Equal(["10", "first 5", "second 5"], seen);
    }

    [Fact]
    public void Listeners_are_added_in_the_next_frame_and_only_once()
    {
        var late = Listener("late");
        node.AttachListener("go", e =>
        {
            seen.Add($"once {((ValueEvent<int>)e).Value}");
            node.AttachListener("go", late);
            node.AttachListener("go", late);
        }, dispatchOnce: true);
        host.Advance(0.1);
        node.QueueEvent("go", 1);
        node.QueueEvent("go", 2);
        host.Advance(0.1);
        node.QueueEvent("go", 3);
        node.DetachListener("go", late);
        host.Advance(0.1);
        node.QueueEvent("go", 4);
        Assert.Equal(["once 1", "late"], seen);
    }

    [Fact]
    public void A_thread_safe_node_dispatches_on_the_main_thread_while_it_is_active()
    {
        node.ThreadSafe = true;
        node.AttachListener("go", Listener("go"));
        host.Run.Step(0.02);
        node.QueueEvent("go");
        host.Run.Step(0.02);
        Assert.Empty(seen);
        node.Object.Active = false;
        host.Run.Step(0.02);
        Assert.Empty(seen);
        node.Object.Active = true;
        host.Run.Step(0.02);
        Assert.Equal(["go"], seen);
    }

    [Fact]
    public void Recorded_listeners_are_removed_together_even_before_they_are_active()
    {
        var recorder = new EventNodeListenerRecorder();
        var (a, b, c) = (Listener("a"), Listener("b"), Listener("c"));
        recorder.Add(node, a, 7);
        node.AttachListener("7", b);
        recorder.Remove(node, b, "7");
        host.Advance(0.1);
        recorder.Add(node, a, 7);
        Assert.Contains(host.Lines, static line => line.Message == "添加消息失败重复添加消息id=7");
        node.QueueEvent(7);
        recorder.Add(node, c, 7);
        recorder.RemoveAll();
        host.Advance(0.1);
        node.QueueEvent(7);
        Assert.Equal(["a"], seen);
    }

    [Fact]
    public void An_event_center_passes_all_arguments_to_its_listeners()
    {
        var center = Center.Instance;
        center.Dispatch(1, 2, "x");
        center.AddListener(1, Hear);
        center.Dispatch(1, 2, "x");
        Assert.Throws<InvalidCastException>(() => center.Dispatch(1));
        center.AddListener(1, Hear);
        center.AddListener(1, () => seen.Add("none"));
        center.Dispatch(1);
        Assert.Equal(["2 x", "none"], seen);
        Assert.Equal(2, host.Lines.Count(static line => line.Kind == LogKind.Exception));
        center.RemoveListener(1, Hear);
        Assert.Equal(2, center.GetListeners(1)!.Count);
        center.Dispose();
        Assert.Null(Center.Instance.GetListeners(1));

        void Hear(int number, string text) => seen.Add($"{number} {text}");
    }

    [Fact]
    public void A_weak_event_does_not_keep_its_listeners_alive()
    {
        var weak = new WeakEvent<string>();
        var kept = new Target(seen, "kept");
        AddLost(weak);
        weak.AddHandler(kept.Hear);
        weak.AddHandler(kept.Hear);
        weak.AddHandler(HearStatic);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        weak.Invoke("1");
        Assert.Equal(["kept 1", "kept 1"], seen);
        Assert.Equal(3, weak.Count);
        weak.RemoveHandler(kept.Hear);
        Assert.Equal(1, weak.Count);
        GC.KeepAlive(kept);
    }

    [Fact]
    public void A_listener_can_have_a_return_value()
    {
        var numbers = new HashSet<int> { 1, 2, 3 };
        Center.Instance.AddListener(1, () => numbers.Remove(1));
        Center.Instance.AddListener<int>(2, number => numbers.Remove(number));
        Center.Instance.AddListener<int, int, int, int>(3, (a, b, c, d) => numbers.Add(a + b + c + d));
        Center.Instance.Dispatch(1);
        Center.Instance.Dispatch(2, 3);
        Center.Instance.Dispatch(3, 1, 2, 3, 4);
        Assert.Equal([2, 10], numbers.Order());
    }

    [Fact]
    public void Listeners_can_be_removed_while_a_weak_event_is_raised()
    {
        var weak = new WeakEvent<string>();
        var (first, last) = (new Target(seen, "first"), new Target(seen, "last"));
        weak.AddHandler(first.Hear);
        Action<string> leave = text =>
        {
            seen.Add("leave");
            weak.RemoveHandler(first.Hear);
            weak.RemoveHandler(last.Hear);
        };
        weak.AddHandler(leave);
        weak.AddHandler(last.Hear);
        weak.Invoke("1");
        Assert.Equal(["last 1", "leave"], seen);
        Assert.Equal(1, weak.Count);
        GC.KeepAlive((first, last, leave));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void AddLost(WeakEvent<string> weak) => weak.AddHandler(new Target(seen, "lost").Hear);

    private static void HearStatic(string text) => Assert.Equal("1", text);

    private Action<BaseEvent> Listener(string name, bool consumes = false) => e =>
    {
        seen.Add(name);
        if (consumes)
            e.Consume();
    };

    private sealed class Center : EventCenter<Center>;

    private sealed class Target(List<string> seen, string name)
    {
        public void Hear(string text) => seen.Add($"{name} {text}");
    }
}
