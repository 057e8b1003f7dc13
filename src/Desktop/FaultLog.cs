using System.Reflection;
using System.Runtime.InteropServices;
using Quillmoor.Engine;

namespace Quillmoor.Desktop;

/// <summary>Keeps the warnings and errors of this session and the last one, for whoever looks for the cause of a fault afterwards.</summary>
internal sealed class FaultLog : IDisposable
{
    private const string Name = "faults.log";
    private const string LastName = "faults.last.log";
    private const int MostBytes = 1 << 20;
    private readonly Lock gate = new();
    private readonly StreamWriter? file;

    public FaultLog(string home, WindowHost window)
    {
        try
        {
            var path = Path.Combine(home, Name);
            if (File.Exists(path))
                StoredFile.Move(path, Path.Combine(home, LastName));
            file = new StreamWriter(StoredFile.Create(path, FileMode.Create)) { AutoFlush = true, NewLine = "\n" };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            window.Run.Log.Warning($"[FaultLog]Faults are not kept: {e.Message}");
        }
        var version = typeof(FaultLog).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        Write($"Quillmoor {version}, {RuntimeInformation.OSDescription} ({RuntimeInformation.RuntimeIdentifier}), drawn by {window.GraphicsCard}");
        window.Run.Log.Written += Write;
    }

    public void Dispose() => file?.Dispose();

    private void Write(LogEntry entry)
    {
        if (entry.IsFault)
            Write($"{entry.Time:yyyy-MM-dd HH:mm:ss} {entry.Kind}: {entry.Message}\n{entry.Stack}");
    }

    private void Write(string text)
    {
        lock (gate)
        {
            try
            {
                if (file?.BaseStream is { CanWrite: true, Length: < MostBytes })
                    file.WriteLine(text);
            }
            catch (IOException)
            {
                // A full disk costs the log, not the game.
            }
        }
    }
}
