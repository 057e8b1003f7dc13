using System.Collections.Concurrent;

namespace Quillmoor.Engine;

/// <summary>Queues work of any thread for the start of the next frame.</summary>
public sealed class MainThreadQueue(GameRun run) : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> waiting = new();
    private readonly Thread thread = Thread.CurrentThread;

    public bool IsHere => Thread.CurrentThread == thread;

    public void Post(Action call) => waiting.Enqueue((static state => ((Action)state!)(), call));

    public override void Post(SendOrPostCallback d, object? state) => waiting.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsHere)
            d(state);
        else
            throw new NotSupportedException("Use Post, because no thread may wait for the game loop.");
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Removes the queue from the thread, so that later awaits on this thread do not use it.</summary>
    internal void Leave()
    {
        if (Current == this)
            SetSynchronizationContext(null);
    }

    internal void Drain()
    {
        SetSynchronizationContext(this);
        for (var left = waiting.Count; left > 0 && waiting.TryDequeue(out var work); left--)
        {
            try
            {
                work.Call(work.State);
            }
            catch (Exception e)
            {
                run.Log.Exception(e, "MainThread");
            }
        }
    }
}
