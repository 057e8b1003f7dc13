using System.Collections.Concurrent;
using System.Text;

namespace Quillmoor.LocalServer;

/// <summary>
/// Writes to the console on another thread. If the console does not accept text, for example in a paused terminal, lines are dropped
/// instead of blocking the game.
/// </summary>
public sealed class ConsoleLines : TextWriter
{
    private const int MaxLines = 5000;
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(0.5);
    private readonly BlockingCollection<string> waiting = new(MaxLines);
    private readonly Thread writer;
    private int dropped;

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
            Interlocked.Increment(ref dropped);
    }

    public override void WriteLine(string? value) => Write(value + "\n");

    protected override void Dispose(bool disposing)
    {
        if (disposing && !waiting.IsAddingCompleted)
        {
            waiting.CompleteAdding();
            writer.Join(CloseTimeout);
        }
        base.Dispose(disposing);
    }

    private void WriteAll()
    {
        // Opens its own stream, because `Console.Out` stays locked during a write.
        using var console = new StreamWriter(Console.OpenStandardOutput(), Encoding) { AutoFlush = true };
        foreach (var text in waiting.GetConsumingEnumerable())
        {
            try
            {
                if (Interlocked.Exchange(ref dropped, 0) is > 0 and var count)
                    console.Write($"({count} lines were dropped here)\n");
                console.Write(text);
            }
            catch (IOException)
            {
                // The terminal is closed, or the output goes to a file on a full disk.
            }
        }
    }
}
