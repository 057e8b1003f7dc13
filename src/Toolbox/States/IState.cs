namespace Quillmoor;

/// <summary>What a state machine switches between. Both arguments of a switch come from whoever asked for it.</summary>
public interface IState
{
    uint StateId { get; }

    void OnRegister(object machine);

    void OnRemove(object machine);

    /// <summary>Takes the state that was there before, if any.</summary>
    void OnEnter(IState? other, object? first, object? second);

    /// <summary>Takes the state that comes after, if any.</summary>
    void OnLeave(IState? other, object? first, object? second);

    void OnUpdate();

    void OnFixedUpdate();

    void OnLateUpdate();
}

/// <summary>Called on every switch; either state may be missing.</summary>
public delegate void SwitchStateHandler(IState? from, IState? to, object? first, object? second);
