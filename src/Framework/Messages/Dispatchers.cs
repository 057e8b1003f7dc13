namespace Quillmoor;

/// <summary>Sends <see cref="AppMsg"/>: application, start stages, loading and waiting screens, connection, opened and closed screens.</summary>
public sealed class AppDispatcher() : MsgDispatcher<AppDispatcher>(isGuarded: true);

/// <summary>Sends <c>CtrlMsg</c>, the messages between controllers.</summary>
public sealed class CtrlDispatcher : MsgDispatcher<CtrlDispatcher>;

/// <summary>Sends <c>UICtrlMsg</c>, which open and close screens. A faulty screen does not stop the board that opens it.</summary>
public sealed class UICtrlDispatcher() : MsgDispatcher<UICtrlDispatcher>(isGuarded: true);

/// <summary>Sends <c>ModelMsg</c>, which report changed balances. A faulty listener does not stop the payment.</summary>
public sealed class ModelDispatcher() : MsgDispatcher<ModelDispatcher>(isGuarded: true);

/// <summary>Sends <c>GameMsg</c>, the messages of the board. A faulty listener does not stop the removal of blocks.</summary>
public sealed class GameDispatcher() : MsgDispatcher<GameDispatcher>(isGuarded: true);

/// <summary>
/// Reports a changed field of the stored data. The message is the key of the field ("Preferences_maxScore"). A faulty listener does not stop the code
/// that changes the field.
/// </summary>
public sealed class DataDispatcher() : BaseDispatcher<DataDispatcher, string, ValueTuple>(isGuarded: true);

/// <summary>Reports a server timer that has ended. The message is the tag of the timer.</summary>
public sealed class NetTimerDispatcher : BaseDispatcher<NetTimerDispatcher, string, TimerCallBackData>;

/// <summary>The value of a field before and after a change. The object is reused, so listeners must copy the values that they keep.</summary>
public sealed class ValueChange<V>(V oldValue = default!, V newValue = default!)
{
    public V OldValue { get; set; } = oldValue;

    public V NewValue { get; set; } = newValue;
}

/// <summary>Base class of dispatchers that report the old and the new value of a field.</summary>
public abstract class ChangeDispatcher<T, V>() : BaseDispatcher<T, string, ValueChange<V>>(isGuarded: true) where T : ChangeDispatcher<T, V>, new()
{
    private readonly ValueChange<V> change = new();

    public void Dispatch(string key, V oldValue, V newValue)
    {
        // Restore the values afterwards, because a listener may change another field before the remaining listeners are called.
        var outer = (change.OldValue, change.NewValue);
        (change.OldValue, change.NewValue) = (oldValue, newValue);
        Dispatch(key, change);
        (change.OldValue, change.NewValue) = outer;
    }
}

/// <summary>Reports changes of the player's record ("Preferences_…").</summary>
public sealed class ValueChangeDispatcher<V> : ChangeDispatcher<ValueChangeDispatcher<V>, V>;

/// <summary>Reports changes of the game data ("GameData_…").</summary>
public sealed class GameDataChangeDispatcher<V> : ChangeDispatcher<GameDataChangeDispatcher<V>, V>;
