/*
 * Wraps a `StackMachine<T>` and drives it from the component's own update methods, so no caller
 * has to. In each of them the machine runs first, and the hook for subclasses then sees the stack
 * as the states left it. Destroying the component disposes the machine, which makes the top state
 * leave with `Stop`.
 */
namespace Quillmoor;

/// <summary>A component with a stack of states. The states are updated automatically.</summary>
public class StackMachineComponent<T> : Component where T : BaseStackStateComponent
{
    private readonly StackMachine<T> machine;

    /// <summary>
    /// Passes itself as owner, so states receive this component in `OnRegister` and `OnRemove`, not
    /// the inner machine.
    /// </summary>
    public StackMachineComponent() => machine = new StackMachine<T>(this);

    public SwitchStateHandler? BetweenSwitchState
    {
        get => machine.BetweenSwitchState;
        set => machine.BetweenSwitchState = value;
    }

    public double CurrentStateTime => machine.CurrentStateTime;

    public int StateNum => machine.StateNum;

    public T? CurrentState => machine.CurrentState;

    public T? UnderState => machine.UnderState;

    public T? GetState(int index) => machine.GetState(index);

    public void Push(T? state, object? parameter = null) => machine.Push(state, parameter);

    public void Pop(int count = 1, object? parameter = null) => machine.Pop(count, parameter);

    protected override void OnUpdate()
    {
        machine.Update();
        OnMachineUpdate();
    }

    protected override void OnLateUpdate()
    {
        machine.LateUpdate();
        OnMachineUpdate();
    }

    protected override void OnFixedUpdate()
    {
        machine.FixedUpdate();
        OnMachineFixedUpdate();
    }

    protected override void OnDestroy() => machine.Dispose();

    /// <summary>Called twice in each frame: after the state's update and after its late update.</summary>
    protected virtual void OnMachineUpdate() { }

    protected virtual void OnMachineFixedUpdate() { }
}
