namespace Quillmoor;

/// <summary>A state of a state machine. The two arguments come from the caller that changes the state.</summary>
public interface IState
{
    uint StateId { get; }

    void OnRegister(object machine);

    void OnRemove(object machine);

    /// <summary>Called when the state becomes current. `other` is the previous state or null.</summary>
    void OnEnter(IState? other, object? first, object? second);

    /// <summary>Called when the state stops being current. `other` is the next state or null.</summary>
    void OnLeave(IState? other, object? first, object? second);

    void OnUpdate();

    void OnFixedUpdate();

    void OnLateUpdate();
}

/// <summary>Called when the state changes. Both states can be null.</summary>
public delegate void SwitchStateHandler(IState? from, IState? to, object? first, object? second);
