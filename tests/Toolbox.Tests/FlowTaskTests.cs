namespace Quillmoor.Tests;

public sealed class FlowTaskTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    /// <summary>`steps` has the number of updates of each task. A task with a negative number fails.</summary>
    [Theory]
    [InlineData(ExecutionMode.RunInSequence, new int[0], true, new int[0])]
    [InlineData(ExecutionMode.RunInSequence, new[] { 1, 3, 1 }, true, new[] { 1, 3, 1 })]
    [InlineData(ExecutionMode.RunInSequence, new[] { 2, -1, 1 }, false, new[] { 2, 1, 0 })]
    [InlineData(ExecutionMode.RunInParallel, new[] { 1, 4 }, true, new[] { 1, 4 })]
    [InlineData(ExecutionMode.RunInParallel, new[] { 9, -2 }, false, new[] { 2, 2 })]
    public void A_group_succeeds_if_all_tasks_do_and_fails_with_the_first_failure(
        ExecutionMode mode, int[] steps, bool success, int[] updates)
    {
        bool? ended = null;
        var group = new FlowTaskGroup(mode);
        var tasks = steps.Select(static step => new CountedTask(step)).ToArray();
        foreach (var task in tasks)
            group.Add(task);
        group.Run(null, how => ended = how);
        host.Advance(1);
        Assert.Equal(success, ended);
        Assert.Equal(updates, tasks.Select(static task => task.Updates));
        Assert.Equal(success ? TaskState.Success : TaskState.Failure, group.State);
    }

    [Fact]
    public void A_result_is_returned_once_before_the_task_starts_again()
    {
        var task = new CountedTask(1);
        task.Finish(true);
        Assert.Equal((TaskState.None, 1), (task.State, task.Ignored));
        TaskState[] states = [task.Tick(null), task.Tick(null), task.Tick(null)];
        Assert.Equal([TaskState.Success, TaskState.Success, TaskState.Success], states);
        Assert.Equal((2, 1f), (task.Updates, task.Progress));
    }

    [Fact]
    public void A_task_that_throws_fails_and_can_run_again()
    {
        var ends = new List<bool>();
        var task = new CountedTask(1) { Fault = new IOException("on purpose") };
        var group = new FlowTaskGroup(ExecutionMode.RunInSequence);
        group.Add(task);
        for (var i = 0; i < 3; i++)
        {
            group.Run(null, ends.Add);
            host.Advance(0.1);
            task.Fault = null;
        }
        Assert.Equal([false, true, true], ends);
        Assert.Equal(2, task.Updates);
        Assert.Single(host.Errors());
    }

    [Fact]
    public void A_reset_task_stops_until_it_runs_again()
    {
        var ends = new List<string>();
        var task = new CountedTask(9);
        task.Run(null, _ => ends.Add("first"));
        task.Reset();
        host.Advance(1);
        Assert.Equal((TaskState.None, 1), (task.State, task.Updates));
        task.Run(null, _ => ends.Add("second"));
        host.Advance(1);
        Assert.Equal(9, task.Updates);
        Assert.Equal(["second"], ends);
    }

    private sealed class CountedTask(int end) : FlowTask
    {
        public int Updates { get; private set; }

        public int Ignored { get; private set; }

        public Exception? Fault { get; set; }

        protected override void OnUpdate()
        {
            if (Fault != null)
                throw Fault;
            if (++Updates >= Math.Abs(end))
                Finish(end > 0);
        }

        protected override void OnFinishIgnored() => Ignored++;
    }
}
