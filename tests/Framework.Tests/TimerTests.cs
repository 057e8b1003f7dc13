namespace Quillmoor.Tests;

public sealed class TimerTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void Only_game_time_timers_stop_with_the_game()
    {
        host.Run.Clock.TimeScale = 0;
        TimerUtil.GetSimpleTimer().AddTimer(0.1, () => seen.Add("game"));
        TimerUtil.GetUnscaledSimpleTimer().AddTimer(0.1, () => seen.Add("unscaled"));
        TimerUtil.GetRealtimeSimpleTimer().AddTimer(0.1, () => seen.Add("real"));
        GPTimerUtil.GetTimer().AddTimer(0.1, _ => seen.Add("board"));
        host.Advance(1);
        Assert.Equal(["unscaled", "real"], seen);

        host.Run.Clock.TimeScale = 1;
        host.Advance(1);
        Assert.Equal(["unscaled", "real", "game", "board"], seen);
    }

    [Theory]
    [InlineData(1, 0.25, 1)]
    [InlineData(3, 0.25, 3)]
    [InlineData(3, 0, 1)]
    [InlineData(Timer.InfiniteLoop, 0.25, 8)]
    public void A_task_runs_the_requested_number_of_times(int count, double interval, int firings)
    {
        var fired = 0;
        TimerUtil.GetTimer().AddRepeatTimer(count, interval, _ => fired++);
        host.Advance(2.1);
        Assert.Equal(firings, fired);
    }

    [Fact]
    public void A_resumed_task_waits_its_whole_interval()
    {
        var task = TimerUtil.GetTimer().AddTimer(1, _ => seen.Add("fired"));
        host.Advance(0.8);
        task.SetActive(false);
        host.Advance(1);
        task.SetActive(true);
        host.Advance(0.9);
        Assert.Empty(seen);
        host.Advance(0.2);
        Assert.Equal(["fired"], seen);
    }

    [Fact]
    public void A_task_can_add_itself_again_and_a_failing_callback_stops_no_other()
    {
        var timer = TimerUtil.GetTimer();
        timer.AddTimer(0.1, _ => throw new InvalidOperationException("on purpose"));
        timer.AddTimer(0.1, task =>
        {
            seen.Add("again");
            task.RepeatCount = 1;
            if (seen.Count < 3)
                task.Timer.AddTimer(task);
        });
        host.Advance(1);
        Assert.Equal(["again", "again", "again"], seen);
        Assert.Single(host.Errors());
    }

    [Fact]
    public void Actions_that_are_due_in_the_same_frame_run_by_due_time()
    {
        var timer = TimerUtil.GetSimpleTimer();
        timer.AddTimer(0.005, () => seen.Add("later"));
        timer.AddTimer(0.002, () => seen.Add("sooner"));
        timer.AddTimer(0, () => seen.Add("now"));
        Assert.Equal(["now"], seen);
        host.Advance(0.1);
        Assert.Equal(["now", "sooner", "later"], seen);
    }

    [Fact]
    public void A_named_timer_can_be_paused_and_returns_the_time_left()
    {
        var timer = TimerUtil.GetHeavyTimer();
        Assert.True(timer.AddTimer("card_1", 10, () => seen.Add("done")));
        Assert.False(timer.AddRepeatTimer("card_2", 0, () => seen.Add("never")));
        host.Advance(2);
        timer.BreakTimerWithPrefix("card_");
        host.Advance(4);
        Assert.Equal(4, timer.GetTimerLeft("card_1"), 0.1);
        host.Advance(1);
        timer.ResumeTimerWithPrefix("card_");
        Assert.Equal(8, timer.GetTimerLeftWithPrefix("card"), 0.1);
        host.Advance(7.9);
        Assert.Empty(seen);
        host.Advance(0.3);
        Assert.Equal(["done"], seen);
        Assert.False(timer.IsRunning("card_1"));
    }

    [Fact]
    public void A_sequence_waits_for_each_step()
    {
        TaskStep? held = null;
        new TaskSequence(() => seen.Add("end"))
            .Add(false, _ => seen.Add("left out"))
            .AddDelay(0.5)
            .Add(step =>
            {
                seen.Add("step");
                held = step;
            })
            .Run();
        host.Advance(0.4);
        Assert.Empty(seen);
        host.Advance(1);
        Assert.Equal(["step"], seen);
        held!.Finish();
        Assert.Equal(["step", "end"], seen);
    }

    [Fact]
    public void Delayed_progress_is_shown_step_by_step()
    {
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIProgress, percent => seen.Add($"{percent}"));
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIProgressComplete, () => seen.Add("complete"));
        foreach (var percent in new[] { 10, 20, 30 })
            AppFacade.SetLoadingUIProgress(percent, delayed: true);
        AppFacade.SetLoadingUIProgressComplete(delayed: true);
        host.Advance(0.03);
        Assert.Equal(["10"], seen);
        host.Advance(0.1);
        Assert.Equal(["10", "20", "30"], seen);
        host.Advance(0.5);
        Assert.Equal(["10", "20", "30", "complete"], seen);
    }

    [Fact]
    public void A_removed_callback_does_not_run_even_if_it_is_due_in_the_same_frame()
    {
        var (simple, timer, heavy) = (TimerUtil.GetSimpleTimer(), TimerUtil.GetTimer(), TimerUtil.GetHeavyTimer());
        TimerTask? second = null;
        Action late = () => seen.Add("simple");
        simple.AddTimer(0.1, () => simple.RemoveTimer(late));
        simple.AddTimer(0.1, late);
        timer.AddTimer(0.1, _ => second!.Remove());
        second = timer.AddTimer(0.1, _ => seen.Add("task"));
        heavy.AddTimer("first", 0.1, () => heavy.RemoveTimer("second"));
        heavy.AddTimer("second", 0.1, () => seen.Add("named"));
        var sequence = new TaskSequence().Add(0.1, _ => seen.Add("step"));
        sequence.Run();
        sequence.Dispose();
        host.Advance(1);
        Assert.Empty(seen);
    }

    [Fact]
    public void A_finished_task_runs_once_more_when_it_is_added_again()
    {
        var task = TimerUtil.GetTimer().AddTimer(0.5, _ => seen.Add("fired"));
        task.Timer.AddTimer(task);
        host.Advance(1);
        task.Timer.AddTimer(task);
        host.Advance(0.4);
        Assert.Equal(["fired"], seen);
        host.Advance(2);
        Assert.Equal(["fired", "fired"], seen);
    }

    [Theory]
    [InlineData(0, 0, 6)]
    [InlineData(0, 3, 3)]
    [InlineData(0.025, 2, 2)]
    public void A_screen_timer_without_an_interval_runs_in_each_frame(double interval, int times, int calls)
    {
        var called = 0;
        UIUtil.AddTimer(interval, times, _ => called++);
        for (var i = 0; i < 6; i++)
            host.Run.Step(0.02);
        Assert.Equal(calls, called);
    }
}
