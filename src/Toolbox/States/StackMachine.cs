/*
 * Keeps states in a list whose last element is the top. `Push` and `Pop` tell the states about a
 * change, with the action as first argument and the caller's parameter as second; `IStackState`
 * casts the action back to its type. Covered states stay registered until they are popped.
 */
namespace Quillmoor;

/// <summary>A stack of states. Only the top state is updated. The owner must call the three update methods.</summary>
public class StackMachine<T>(object? owner = null) : IDisposable where T : class, IState
{
    private readonly List<T> states = [];

    public SwitchStateHandler? BetweenSwitchState { get; set; }

    /// <summary>Game time in seconds since the last push.</summary>
    public double CurrentStateTime { get; private set; }

    public int StateNum => states.Count;

    public T? CurrentState => states.LastOrDefault();

    public T? UnderState => StateNum < 2 ? null : states[^2];

    /// <summary>
    /// States get this object in `OnRegister` and `OnRemove`, so a wrapper that owns the machine
    /// can show itself instead.
    /// </summary>
    private object Machine => owner ?? this;

    /// <summary>Returns a state by its index from the bottom.</summary>
    public T? GetState(int index) => index < StateNum ? states[index] : null;

    public void Push(T? state, object? parameter = null)
    {
        if (state == null)
            throw new InvalidOperationException("压入堆栈的状态不能是空状态");
        var previous = CurrentState;
        previous?.OnLeave(state, StackStateAction.Push, parameter);
        BetweenSwitchState?.Invoke(previous, state, StackStateAction.Push, parameter);
        CurrentStateTime = 0;
        states.Add(state);
        state.OnRegister(Machine);
        CurrentState?.OnEnter(previous, StackStateAction.Push, parameter);
    }

    /// <summary>Removes states from the top. With a count of 0, the top state is entered again.</summary>
    public void Pop(int count = 1, object? parameter = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        if (StateNum < count)
            throw new InvalidOperationException("要弹出的个数超出总个数");
        // Chosen before anything is removed, because each leaving state is told what comes next.
        // For A, B, C and a count of 2 this is A: C and B leave towards A, then A is entered from
        // B.
        var uncovered = count < StateNum ? states[^(count + 1)] : null;
        T? last = null;
        for (; count > 0; count--)
        {
            last = states[^1];
            last.OnLeave(uncovered, StackStateAction.Pop, parameter);
            last.OnRemove(Machine);
            // `OnLeave` or `OnRemove` may have pushed another state, so the popped one is searched
            // for, from the top because one object can be in the stack twice.
            states.RemoveAt(states.LastIndexOf(last));
        }
        uncovered?.OnEnter(last, StackStateAction.Pop, parameter);
        BetweenSwitchState?.Invoke(last, uncovered, StackStateAction.Pop, parameter);
    }

    public void Update()
    {
        if (CurrentState is { } state)
        {
            CurrentStateTime += GameRun.Current.Clock.Delta;
            state.OnUpdate();
        }
        OnUpdated();
    }

    public void LateUpdate()
    {
        CurrentState?.OnLateUpdate();
        OnLateUpdated();
    }

    public void FixedUpdate()
    {
        CurrentState?.OnFixedUpdate();
        OnFixedUpdated();
    }

    public void Dispose()
    {
        // The states below got their `OnLeave` when they were covered.
        CurrentState?.OnLeave(null, StackStateAction.Stop, null);
        states.Clear();
        GC.SuppressFinalize(this);
    }

    protected virtual void OnUpdated() { }

    protected virtual void OnLateUpdated() { }

    protected virtual void OnFixedUpdated() { }
}
