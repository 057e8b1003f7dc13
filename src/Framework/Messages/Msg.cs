namespace Quillmoor;

/// <summary>Base class of messages: <see cref="Msg"/> without a payload, <see cref="Msg{P}"/> with one.</summary>
public abstract class BaseMsg(uint id)
{
    public uint Id { get; } = id;

    /// <summary>Sends the message without a payload. Listeners that expect one get its default value.</summary>
    public abstract void SendWithoutPayload(IMsgDispatcher dispatcher);
}

/// <summary>A message with a payload.</summary>
public class Msg<P>(uint id) : BaseMsg(id)
{
    public override void SendWithoutPayload(IMsgDispatcher dispatcher) => dispatcher.Dispatch(this, default!);
}

/// <summary>A message without a payload.</summary>
public sealed class Msg(uint id) : Msg<ValueTuple>(id);
