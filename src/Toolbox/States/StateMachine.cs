namespace Quillmoor;

/// <summary>A state machine. States have numbers, and at most one is current. The owner must call the three update methods.</summary>
public class StateMachine : IDisposable
{
    private readonly Dictionary<uint, IState> states = [];

    public SwitchStateHandler? BetweenSwitchState { get; set; }

    public IState? CurrentState { get; private set; }

    /// <summary>The number of the current state, or 0.</summary>
    public uint CurrentStateId => CurrentState?.StateId ?? 0;

    /// <summary>Game time in seconds since the last change.</summary>
    public double CurrentStateTime { get; private set; }

    public bool IsInState(uint id) => CurrentState?.StateId == id;

    public IState? GetState(uint id) => states.GetValueOrDefault(id);

    public bool RegisterState(IState? state)
    {
        if (state == null)
        {
            LogUtil.LogError("注册状态 不能为空");
            return false;
        }
        if (!states.TryAdd(state.StateId, state))
        {
            LogUtil.LogError("这个状态已经注册过了 不能重复注册" + state.StateId);
            return false;
        }
        state.OnRegister(this);
        return true;
    }

    /// <summary>Removes a state. Does not call its `OnLeave`, even if it is the current state.</summary>
    public bool RemoveState(uint id)
    {
        if (GetState(id) is not { } state)
            return false;
        state.OnRemove(this);
        states.Remove(id);
        if (IsInState(id))
            CurrentState = null;
        return true;
    }

    /// <summary>Changes the current state. Returns false if the state is unknown or already current.</summary>
    public bool ChangeState(uint id, object? first = null, object? second = null)
    {
        if (IsInState(id) || GetState(id) is not { } state)
            return false;
        var previous = CurrentState;
        CurrentState = state;
        previous?.OnLeave(state, first, second);
        // `OnLeave` may have changed the state or stopped the machine.
        CurrentState?.OnEnter(previous, first, second);
        OnStateChanged(state, previous, first, second);
        return true;
    }

    public void Stop(object? first = null, object? second = null)
    {
        CurrentState?.OnLeave(null, first, second);
        CurrentState = null;
    }

    public void Update()
    {
        if (CurrentState != null)
        {
            CurrentStateTime += GameRun.Current.Clock.Delta;
            CurrentState.OnUpdate();
        }
        OnUpdated();
    }

    public void FixedUpdate()
    {
        CurrentState?.OnFixedUpdate();
        OnFixedUpdated();
    }

    public void LateUpdate()
    {
        CurrentState?.OnLateUpdate();
        OnLateUpdated();
    }

    public void Dispose()
    {
        BetweenSwitchState = null;
        states.Clear();
        Stop();
        GC.SuppressFinalize(this);
    }

    protected virtual void OnStateChanged(IState state, IState? previous, object? first, object? second)
    {
        CurrentStateTime = 0;
        BetweenSwitchState?.Invoke(previous, state, first, second);
    }

    protected virtual void OnUpdated() { }

    protected virtual void OnFixedUpdated() { }

    protected virtual void OnLateUpdated() { }
}
