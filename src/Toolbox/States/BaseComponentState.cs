namespace Quillmoor;

/// <summary>Base class of <see cref="StateMachine"/> states that are components. Has events for entering and leaving.</summary>
public abstract class BaseComponentState : Component, IState
{
    public event Action<IState?, object?, object?>? OnEnterEvent;

    public event Action<IState?, object?, object?>? OnLeaveEvent;

    public abstract uint StateId { get; }

    public virtual void OnEnter(IState? other, object? first, object? second) => OnEnterEvent?.Invoke(other, first, second);

    public virtual void OnLeave(IState? other, object? first, object? second) => OnLeaveEvent?.Invoke(other, first, second);

    public abstract void OnRegister(object machine);

    public abstract void OnRemove(object machine);

    void IState.OnUpdate() => OnStateUpdate();

    void IState.OnFixedUpdate() => OnStateFixedUpdate();

    void IState.OnLateUpdate() => OnStateLateUpdate();

    /// <summary>Called in each frame while this is the current state. The component's own update is always called.</summary>
    protected abstract void OnStateUpdate();

    protected abstract void OnStateFixedUpdate();

    protected abstract void OnStateLateUpdate();

    protected override void OnDestroy() => OnEnterEvent = OnLeaveEvent = null;
}
