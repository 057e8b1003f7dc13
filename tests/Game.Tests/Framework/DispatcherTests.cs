using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class DispatcherTests : IDisposable
{
    private const uint Msg = 7;
    private readonly HeadlessHost host = TestGame.CreateRun();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_tiers_are_called_in_order_and_a_failure_is_logged_beside_others()
    {
        var dispatcher = GameDispatcher.Instance;
        dispatcher.AddOnceListener(Msg, () => seen.Add("once"));
        dispatcher.AddLateListener(Msg, () => seen.Add("late"));
        dispatcher.AddListener(Msg, () => throw new InvalidOperationException("on purpose"));
        dispatcher.AddListener(Msg, param => seen.Add("normal " + param));
        dispatcher.AddPriorityListener(Msg, () => seen.Add("priority"));
        dispatcher.Dispatch(Msg, 5);
        dispatcher.Dispatch(Msg, 6);
        CtrlDispatcher.Instance.Dispatch(Msg);
        Assert.Equal(["priority", "normal 5", "late", "once", "priority", "normal 6", "late"], seen);
        Assert.Equal(2, host.Errors().Count());
    }

    [Fact]
    public void A_listener_counts_as_often_as_it_was_added_and_may_leave_while_it_is_called()
    {
        var dispatcher = GameDispatcher.Instance;
        dispatcher.AddListener(Msg, Leave);
        dispatcher.AddListener(Msg, Leave);
        dispatcher.Dispatch(Msg);
        dispatcher.Dispatch(Msg);
        Assert.Equal(["leave", "leave"], seen);

        void Leave()
        {
            seen.Add("leave");
            dispatcher.RemoveListener(Msg, Leave);
        }
    }

    [Fact]
    public void A_sole_listener_fails_to_the_sender_but_never_holds_up_the_application()
    {
        GameDispatcher.Instance.AddListener(Msg, Fail);
        Assert.Throws<InvalidOperationException>(() => GameDispatcher.Instance.Dispatch(Msg));
        AppDispatcher.Instance.AddListener(Msg, Fail);
        AppDispatcher.Instance.Dispatch(Msg);
        Assert.Single(host.Errors());

        static void Fail() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Messages_of_other_threads_arrive_on_the_main_one_in_the_next_frame()
    {
        var dispatcher = MainThreadDispatcher.Instance;
        dispatcher.Dispatch(Msg, "nobody hears this");
        dispatcher.AddListener(Msg, param => seen.Add($"{param} {host.Run.MainThread.IsHere}"));
        var other = new Thread(() => dispatcher.Dispatch(Msg, "hello"));
        other.Start();
        other.Join();
        Assert.Empty(seen);
        host.Advance(0.1);
        Assert.Equal(["hello True"], seen);
    }

    [Fact]
    public void Messages_can_be_sent_by_name()
    {
        CtrlDispatcher.Instance.AddListener(CtrlMsg.NewDay, () => seen.Add("new day"));
        MsgRegistry.Dispatch("CtrlMsg.NewDay");
        MsgRegistry.Dispatch("NoSuchTable.NewDay");
        Assert.Equal(["new day"], seen);
        Assert.Equal("CtrlMsg.NewDay", MsgRegistry.GetName(nameof(CtrlMsg), CtrlMsg.NewDay));
        Assert.Equal(0u, MsgRegistry.GetId("CtrlMsg.NoSuchMessage"));
    }
}
