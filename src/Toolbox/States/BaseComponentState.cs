namespace Quillmoor;

/// <summary>A state for a <see cref="StateMachine"/> that lies on an object and tells others when it comes and goes.</summary>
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

    /// <summary>Runs while the state is the current one, unlike the component's own update.</summary>
    protected abstract void OnStateUpdate();

    protected abstract void OnStateFixedUpdate();

    protected abstract void OnStateLateUpdate();

    protected override void OnDestroy() => OnEnterEvent = OnLeaveEvent = null;
}
