using System.Diagnostics;
using System.Runtime.ExceptionServices;

namespace Quillmoor.Engine;

/// <summary>
/// Draws the tiles of a frame on several threads. They are not from the thread pool, because its threads start so late that the caller would have
/// drawn most tiles by then.
/// </summary>
internal sealed class DrawingThreads : IDisposable
{
    /// <summary>Time for which an awake thread spins before it sleeps again.</summary>
    private static readonly TimeSpan SpinTime = TimeSpan.FromMilliseconds(2);

    private readonly object gate = new();
    private readonly Thread[] helpers;
    private volatile Job? newest;
    private volatile bool isEnding;

    /// <summary>Starts one thread fewer than <paramref name="count"/>, because the calling thread draws too.</summary>
    public DrawingThreads(int count)
    {
        helpers = new Thread[count - 1];
        for (var i = 0; i < helpers.Length; i++)
        {
            helpers[i] = new Thread(Help) { IsBackground = true, Name = "Drawing" };
            helpers[i].Start();
        }
    }

    /// <summary>Wakes the threads shortly before there is something to draw.</summary>
    public void Wake()
    {
        lock (gate)
            Monitor.PulseAll(gate);
    }

    /// <summary>Calls <paramref name="piece"/> with each number below <paramref name="pieces"/> and returns when all calls have ended.</summary>
    /// <param name="isAlone">Whether only the calling thread draws.</param>
    public void Draw(int pieces, bool isAlone, Action<int> piece)
    {
        if (isAlone)
        {
            for (var i = 0; i < pieces; i++)
                piece(i);
            return;
        }
        var job = newest = new Job(pieces, piece);
        Wake();
        job.DrawPieces();
        job.WaitForOthers();
    }

    public void Dispose()
    {
        isEnding = true;
        Wake();
        foreach (var helper in helpers)
            helper.Join();
    }

    private void Help()
    {
        Job? last = null;
        while (!isEnding)
        {
            var start = Stopwatch.GetTimestamp();
            for (var spin = new SpinWait(); newest == last && !isEnding && Stopwatch.GetElapsedTime(start) < SpinTime;)
                spin.SpinOnce(sleep1Threshold: -1);
            if (newest is { } job && job != last)
            {
                job.DrawPieces();
                last = job;
            }
            lock (gate)
            {
                if (newest == last && !isEnding)
                    Monitor.Wait(gate);
            }
        }
    }

    private sealed class Job(int pieces, Action<int> piece)
    {
        private int taken;
        private int done;
        private Exception? fault;

        public void DrawPieces()
        {
            for (int i; (i = Interlocked.Increment(ref taken) - 1) < pieces; Interlocked.Increment(ref done))
            {
                try
                {
                    piece(i);
                }
                catch (Exception e)
                {
                    fault = e;
                }
            }
        }

        public void WaitForOthers()
        {
            for (var spin = new SpinWait(); Volatile.Read(ref done) < pieces;)
                spin.SpinOnce(sleep1Threshold: -1);
            if (fault != null)
                ExceptionDispatchInfo.Throw(fault);
        }
    }
}
