using System.Reflection;
using System.Runtime.InteropServices;
using Quillmoor.Engine;

namespace Quillmoor.Desktop;

/// <summary>Saves the warnings and errors of this session and the last one in the home folder.</summary>
internal sealed class FaultLog : IDisposable
{
    private const string Name = "faults.log";
    private const string LastName = "faults.last.log";
    private const int MaxBytes = 1 << 20;
    private readonly Lock gate = new();
    private readonly StreamWriter? file;

    public FaultLog(string home, TextWriter console)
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
            console.WriteLine($"Warnings and errors are not saved: {e.Message}");
        }
        var version = typeof(FaultLog).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        Write($"Quillmoor {version}, {RuntimeInformation.OSDescription} ({RuntimeInformation.RuntimeIdentifier})");
    }

    public void Write(LogEntry entry)
    {
        if (entry.IsFault)
            Write($"{entry.Time:yyyy-MM-dd HH:mm:ss} {entry.Kind}: {entry.Message}\n{entry.Stack}");
    }

    public void Write(string text)
    {
        lock (gate)
        {
            try
            {
                if (file?.BaseStream is { CanWrite: true, Length: < MaxBytes })
                    file.WriteLine(text);
            }
            catch (IOException)
            {
                // A full disk must not end the game.
            }
        }
    }

    public void Dispose() => file?.Dispose();
}
