namespace Quillmoor;

/// <summary>A dispatcher for messages that are declared as `Msg`.</summary>
public interface IMsgDispatcher : IListeners<BaseMsg>
{
    void Dispatch<P>(Msg<P> msg, P param);
}

public static class MsgDispatcherExtensions
{
    extension(IMsgDispatcher dispatcher)
    {
        public void Dispatch(Msg msg) => dispatcher.Dispatch(msg, default);
    }
}
