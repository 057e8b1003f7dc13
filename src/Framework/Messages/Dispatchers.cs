namespace Quillmoor;

/// <summary>
/// <see cref="AppMsg"/>: life of the application, start stages, loading and waiting screens, connection, opened and closed screens.
/// </summary>
public sealed class AppDispatcher : MsgDispatcher<AppDispatcher>
{
    /// <summary>Logs an exception of a listener instead of passing it to the sender.</summary>
    public override void Dispatch<P>(Msg<P> msg, P param) => GameRun.Current.Guard(() => base.Dispatch(msg, param), nameof(AppDispatcher));
}

/// <summary><c>CtrlMsg</c>: between controllers.</summary>
public sealed class CtrlDispatcher : MsgDispatcher<CtrlDispatcher>;

/// <summary><c>UICtrlMsg</c>: opens and closes screens.</summary>
public sealed class UICtrlDispatcher : MsgDispatcher<UICtrlDispatcher>
{
    /// <summary>Logs an exception of a listener, so that a faulty screen does not stop the board that opens it.</summary>
    public override void Dispatch<P>(Msg<P> msg, P param) => GameRun.Current.Guard(() => base.Dispatch(msg, param), nameof(UICtrlDispatcher));
}

/// <summary><c>ModelMsg</c>: changed balances.</summary>
public sealed class ModelDispatcher : MsgDispatcher<ModelDispatcher>;

/// <summary><c>GameMsg</c>: the board.</summary>
public sealed class GameDispatcher : MsgDispatcher<GameDispatcher>
{
    /// <summary>Logs an exception of a listener, so that a removal always ends and the board can be played again.</summary>
    public override void Dispatch<P>(Msg<P> msg, P param) => GameRun.Current.Guard(() => base.Dispatch(msg, param), nameof(GameDispatcher));
}

/// <summary>A stored field changed; the message is its key ("Preferences_maxScore"), without a payload.</summary>
public sealed class DataDispatcher : BaseDispatcher<DataDispatcher, string, ValueTuple>;

/// <summary>A timer of the server is over; the message is its tag.</summary>
public sealed class NetTimerDispatcher : BaseDispatcher<NetTimerDispatcher, string, TimerCallBackData>;

/// <summary>The value of a field before and after a change. One record serves all messages, so a listener copies what it keeps.</summary>
public sealed class ValueChange<V>(V oldValue = default!, V newValue = default!)
{
    public V OldValue { get; set; } = oldValue;

    public V NewValue { get; set; } = newValue;
}

/// <summary>Old and new value of a changed field by its key.</summary>
public abstract class ChangeDispatcher<T, V> : BaseDispatcher<T, string, ValueChange<V>> where T : ChangeDispatcher<T, V>, new()
{
    private readonly ValueChange<V> change = new();

    public void Dispatch(string key, V oldValue, V newValue)
    {
        // A listener may change another field; the listeners after it still see this change.
        var outer = (change.OldValue, change.NewValue);
        (change.OldValue, change.NewValue) = (oldValue, newValue);
        Dispatch(key, change);
        (change.OldValue, change.NewValue) = outer;
    }
}

/// <summary>The player's record ("Preferences_…").</summary>
public sealed class ValueChangeDispatcher<V> : ChangeDispatcher<ValueChangeDispatcher<V>, V>;

/// <summary>The game's own data ("GameData_…").</summary>
public sealed class GameDataChangeDispatcher<V> : ChangeDispatcher<GameDataChangeDispatcher<V>, V>;
