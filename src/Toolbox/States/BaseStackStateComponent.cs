namespace Quillmoor;

/// <summary>Base class of stack states that are components. Has events for entering and leaving.</summary>
public abstract class BaseStackStateComponent : Component, IStackState
{
    public event Action<IStackState?, StackStateAction, object?>? OnEnterEvent;

    public event Action<IStackState?, StackStateAction, object?>? OnLeaveEvent;

    public virtual uint StateId => 0;

    void IState.OnEnter(IState? other, object? first, object? second)
    {
        OnEnterEvent?.Invoke(other as IStackState, (StackStateAction)first!, second);
        OnEnter(other, (StackStateAction)first!, second);
    }

    void IState.OnLeave(IState? other, object? first, object? second)
    {
        OnLeaveEvent?.Invoke(other as IStackState, (StackStateAction)first!, second);
        OnLeave(other, (StackStateAction)first!, second);
    }

    public abstract void OnRegister(object machine);

    public abstract void OnRemove(object machine);

    public abstract void OnEnter(IState? other, StackStateAction action, object? parameter);

    public abstract void OnLeave(IState? other, StackStateAction action, object? parameter);

    void IState.OnUpdate() => OnStateUpdate();

    void IState.OnFixedUpdate() => OnStateFixedUpdate();

    void IState.OnLateUpdate() => OnStateLateUpdate();

    /// <summary>Called in each frame while this is the top state. The component's own update is always called.</summary>
    protected virtual void OnStateUpdate() { }

    protected virtual void OnStateFixedUpdate() { }

    protected virtual void OnStateLateUpdate() { }

    protected override void OnDestroy() => OnEnterEvent = OnLeaveEvent = null;
}
