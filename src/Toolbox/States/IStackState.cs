namespace Quillmoor;

/// <summary>Reasons for a change of the top state.</summary>
public enum StackStateAction
{
    Push = 0,
    Pop = 1,

    /// <summary>The state machine is being disposed.</summary>
    Stop = 2,
}

/// <summary>A state of a <see cref="StackMachine{T}"/>. Its methods receive the reason for each change.</summary>
public interface IStackState : IState
{
    void OnEnter(IState? other, StackStateAction action, object? parameter);

    void OnLeave(IState? other, StackStateAction action, object? parameter);

    void IState.OnEnter(IState? other, object? first, object? second) => OnEnter(other, (StackStateAction)first!, second);

    void IState.OnLeave(IState? other, object? first, object? second) => OnLeave(other, (StackStateAction)first!, second);
}

/// <summary>Base class of stack states that are not components.</summary>
public abstract class BaseStackState : IStackState
{
    public uint StateId => 0;

    public abstract void OnRegister(object machine);

    public abstract void OnRemove(object machine);

    public abstract void OnEnter(IState? other, StackStateAction action, object? parameter);

    public abstract void OnLeave(IState? other, StackStateAction action, object? parameter);

    public abstract void OnUpdate();

    public abstract void OnFixedUpdate();

    public abstract void OnLateUpdate();
}
