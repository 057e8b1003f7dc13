namespace Quillmoor.Tests;

public sealed class StateTests : IDisposable
{
    private static readonly List<string> Unused = [];
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_state_stack_enters_and_leaves_its_states()
    {
        var machine = new StackMachine<StackState>();
        var (a, b, c) = (new StackState("a", seen), new StackState("b", seen), new StackState("c", seen));
        machine.Push(a);
        machine.Push(b, "p");
        Assert.Equal(["a registered", "a entered from - Push", "a left for b Push p", "b registered", "b entered from a Push p"], seen);
        Assert.Equal((b, a, null), (machine.CurrentState, machine.UnderState, machine.GetState(2)));

        machine.Push(c);
        machine.BetweenSwitchState = (from, to, action, _) => seen.Add($"{from?.ToString() ?? "-"} to {to?.ToString() ?? "-"} {action}");
        seen.Clear();
        machine.Pop(2);
        Assert.Equal(["c left for a Pop", "c removed", "b left for a Pop", "b removed", "a entered from b Pop", "b to a Pop"], seen);
        seen.Clear();
        machine.Pop();
        machine.Push(a);
        machine.Dispose();
        Assert.Equal(
            ["a left for - Pop", "a removed", "a to - Pop", "- to a Push", "a registered", "a entered from - Push", "a left for - Stop"],
            seen);
        Assert.Equal("压入堆栈的状态不能是空状态", Assert.ThrowsAny<Exception>(() => machine.Push(null)).Message);
        Assert.Equal("要弹出的个数超出总个数", Assert.ThrowsAny<Exception>(() => machine.Pop()).Message);
    }

    [Fact]
    public void Only_the_top_state_of_a_component_is_updated()
    {
        var item = new SceneObject("machine");
        var machine = item.Add<StackMachineComponent<ComponentState>>();
        var (lower, upper) = (item.Add<ComponentState>(), item.Add<ComponentState>());
        upper.OnEnterEvent += (_, action, parameter) => seen.Add($"{action} {parameter}");
        machine.Push(lower);
        machine.Push(upper, "p");
        host.Run.Step(0.1);
        host.Run.Step(0.1);
        Assert.Same(machine, upper.Machine);
        Assert.Equal((0, 2), (lower.Updates, upper.Updates));
        Assert.Equal(0.2, machine.CurrentStateTime, 0.001);
        machine.Pop();
        host.Run.Step(0.1);
        Assert.Equal((1, 2), (lower.Updates, upper.Updates));
        Assert.Equal(0.3, machine.CurrentStateTime, 0.001);
        Assert.Equal(["Push p"], seen);
    }

    [Fact]
    public void A_state_machine_changes_between_registered_states()
    {
        var machine = new StateMachine();
        Assert.True(machine.RegisterState(new NumberedState(1, seen)));
        Assert.True(machine.RegisterState(new NumberedState(2, seen)));
        Assert.False(machine.RegisterState(new NumberedState(2, Unused)));
        Assert.False(machine.RegisterState(null));
        Assert.Equal(["这个状态已经注册过了 不能重复注册2", "注册状态 不能为空"], host.Lines.Select(static line => line.Message));
        Assert.Equal((0u, false), (machine.CurrentStateId, machine.IsInState(0)));
        bool[] switched = [machine.ChangeState(1, "x"), machine.ChangeState(1), machine.ChangeState(3), machine.ChangeState(2)];
        Assert.Equal([true, false, false, true], switched);
        Assert.Equal(["1 entered x", "1 left ", "2 entered "], seen);

        machine.Update();
        Assert.True(machine.RemoveState(2));
        Assert.Null(machine.CurrentState);
        Assert.Equal("2 updated", seen[^1]);
    }

    private sealed class StackState(string name, List<string> seen) : BaseStackState
    {
        public override void OnRegister(object machine) => seen.Add(name + " registered");

        public override void OnRemove(object machine) => seen.Add(name + " removed");

        public override void OnEnter(IState? other, StackStateAction action, object? parameter) =>
            seen.Add($"{name} entered from {other?.ToString() ?? "-"} {action} {parameter}".TrimEnd());

        public override void OnLeave(IState? other, StackStateAction action, object? parameter) =>
            seen.Add($"{name} left for {other?.ToString() ?? "-"} {action} {parameter}".TrimEnd());

        public override void OnUpdate() { }

        public override void OnFixedUpdate() { }

        public override void OnLateUpdate() { }

        public override string ToString() => name;
    }

    private sealed class ComponentState : BaseStackStateComponent
    {
        public int Updates { get; private set; }

        public object? Machine { get; private set; }

        public override void OnRegister(object machine) => Machine = machine;

        public override void OnRemove(object machine) { }

        public override void OnEnter(IState? other, StackStateAction action, object? parameter) { }

        public override void OnLeave(IState? other, StackStateAction action, object? parameter) { }

        protected override void OnStateUpdate() => Updates++;
    }

    private sealed class NumberedState(uint id, List<string> seen) : IState
    {
        public uint StateId => id;

        public void OnRegister(object machine) { }

        public void OnRemove(object machine) { }

        public void OnEnter(IState? other, object? first, object? second) => seen.Add($"{id} entered {first}");

        public void OnLeave(IState? other, object? first, object? second) => seen.Add($"{id} left {first}");

        public void OnUpdate() => seen.Add($"{id} updated");

        public void OnFixedUpdate() { }

        public void OnLateUpdate() { }
    }
}
