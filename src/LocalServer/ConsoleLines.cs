using System.Collections.Concurrent;
using System.Text;

namespace Quillmoor.LocalServer;

/// <summary>
/// The console behind a thread of its own. When nobody reads there (a paused terminal, a launcher's pipe), lines are left out and nobody waits.
/// </summary>
public sealed class ConsoleLines : TextWriter
{
    private const int MostWaiting = 5000;
    private static readonly TimeSpan LastWords = TimeSpan.FromSeconds(0.5);
    private readonly BlockingCollection<string> waiting = new(MostWaiting);
    private readonly Thread writer;
    private int leftOut;

    public ConsoleLines()
    {
        writer = new Thread(WriteAll) { Name = "Console", IsBackground = true };
        writer.Start();
    }

    public override Encoding Encoding { get; } = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);

    public override void Write(char value) => Write(value.ToString());

    public override void Write(string? value)
    {
        if (!waiting.IsAddingCompleted && !waiting.TryAdd(value ?? ""))
            Interlocked.Increment(ref leftOut);
    }

    public override void WriteLine(string? value) => Write(value + "\n");

    protected override void Dispose(bool disposing)
    {
        if (disposing && !waiting.IsAddingCompleted)
        {
            waiting.CompleteAdding();
            writer.Join(LastWords);
        }
        base.Dispose(disposing);
    }

    private void WriteAll()
    {
        // Not by Console.Out, which would be locked for as long as a write takes.
        using var console = new StreamWriter(Console.OpenStandardOutput(), Encoding) { AutoFlush = true };
        foreach (var text in waiting.GetConsumingEnumerable())
        {
            try
            {
                if (Interlocked.Exchange(ref leftOut, 0) is > 0 and var count)
                    console.Write($"({count} lines are left out here)\n");
                console.Write(text);
            }
            catch (IOException)
            {
                // A closed terminal or a full disk behind the console is no reason to end.
            }
        }
    }
}
