namespace Quillmoor.Tests;

public sealed class DispatcherTests : IDisposable
{
    private static readonly Msg Plain = new(7);
    private static readonly Msg<int> Number = new(8);
    private static readonly Msg<string> Text = new(9);
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void Listeners_are_called_by_tier_and_one_of_several_may_fail()
    {
        var dispatcher = GameDispatcher.Instance;
        dispatcher.AddOnceListener(Number, () => seen.Add("once"));
        dispatcher.AddLateListener(Number, () => seen.Add("late"));
        dispatcher.AddListener(Number, () => throw new InvalidOperationException("on purpose"));
        dispatcher.AddListener(Number, param => seen.Add("normal " + param));
        dispatcher.AddPriorityListener(Number, () => seen.Add("priority"));
        dispatcher.Dispatch(Number, 5);
        dispatcher.Dispatch(Number, 6);
        CtrlDispatcher.Instance.Dispatch(Number, 7);
        Assert.Equal(["priority", "normal 5", "late", "once", "priority", "normal 6", "late"], seen);
        Assert.Equal(2, host.Errors().Count());
    }

    [Fact]
    public void A_listener_added_twice_is_called_twice_and_can_remove_itself()
    {
        var dispatcher = GameDispatcher.Instance;
        dispatcher.AddListener(Plain, Leave);
        dispatcher.AddListener(Plain, Leave);
        dispatcher.Dispatch(Plain);
        dispatcher.Dispatch(Plain);
        Assert.Equal(["leave", "leave"], seen);

        void Leave()
        {
            seen.Add("leave");
            dispatcher.RemoveListener(Plain, Leave);
        }
    }

    [Fact]
    public void The_exception_of_a_single_listener_reaches_the_sender_except_on_guarded_dispatchers()
    {
        CtrlDispatcher.Instance.AddListener(Plain, Fail);
        Assert.Throws<InvalidOperationException>(() => CtrlDispatcher.Instance.Dispatch(Plain));
        IMsgDispatcher[] guarded = [AppDispatcher.Instance, GameDispatcher.Instance, ModelDispatcher.Instance, UICtrlDispatcher.Instance];
        foreach (var dispatcher in guarded)
        {
            dispatcher.AddPriorityListener(Plain, Fail);
            dispatcher.AddOnceListener(Plain, () => seen.Add("once"));
            dispatcher.Dispatch(Plain);
        }
        Assert.Equal((guarded.Length, guarded.Length), (host.Errors().Count(), seen.Count));

        static void Fail() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Messages_from_other_threads_arrive_on_the_main_thread_in_the_next_frame()
    {
        var dispatcher = MainThreadDispatcher.Instance;
        dispatcher.Dispatch(Text, "nobody hears this");
        dispatcher.AddListener(Text, param => seen.Add($"{param} {host.Run.MainThread.IsHere}"));
        var other = new Thread(() => dispatcher.Dispatch(Text, "hello"));
        other.Start();
        other.Join();
        Assert.Empty(seen);
        host.Advance(0.1);
        Assert.Equal(["hello True"], seen);
    }

    [Fact]
    public void A_listener_table_works_without_a_dispatcher()
    {
        var table = new KeyedListenerTable<int>();
        table.AddOnceListener(5, param => seen.Add($"once {param}"));
        table.AddListener(5, Hear);
        table.AddPriorityListener(5, () => seen.Add("priority"));
        table.Dispatch(5, 7);
        table.RemoveListener(5, Hear);
        table.Dispatch(5, "x");
        Assert.Equal(["priority", "normal 7", "once 7", "priority"], seen);

        void Hear(object? param) => seen.Add($"normal {param}");
    }
}
