namespace Quillmoor;

/// <summary>A message as the tables declare it: <see cref="Msg"/>, or <see cref="Msg{P}"/> where it carries something.</summary>
public abstract class BaseMsg(uint id)
{
    public uint Id { get; } = id;

    /// <summary>Sends the message by itself, also where listeners expect something with it.</summary>
    public abstract void SendAlone(IMsgDispatcher dispatcher);
}

/// <summary>A message that carries a payload.</summary>
public class Msg<P>(uint id) : BaseMsg(id)
{
    public override void SendAlone(IMsgDispatcher dispatcher) => dispatcher.Dispatch(this, default!);
}

/// <summary>A message that says everything by its name: its payload is the empty tuple.</summary>
public sealed class Msg(uint id) : Msg<ValueTuple>(id);
