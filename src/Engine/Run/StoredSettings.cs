using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor.Engine;

/// <summary>Small values by key that outlive the program. They save themselves about a second after a write.</summary>
public sealed class StoredSettings
{
    private const double SaveDelay = 1;
    private const double RetryDelay = 30;
    private readonly GameRun run;
    private readonly string file;
    private readonly Dictionary<string, object> values;
    private readonly HashSet<string> changed = [];
    private DateTime savedAt;
    private double? dueAt;
    private bool isUnwritten;
    private Task writing = Task.CompletedTask;

    internal StoredSettings(GameRun run, string file)
    {
        this.run = run;
        this.file = file;
        savedAt = File.GetLastWriteTimeUtc(file);
        values = Read(file) ?? Read(file + ".old") ?? [];
    }

    /// <summary>Comes before each write, for what is only put together then.</summary>
    public event Action? Saving;

    public bool Has(string key) => values.ContainsKey(key);

    public int GetInt(string key, int otherwise = 0) => values.GetValueOrDefault(key) switch
    {
        long n => (int)Math.Clamp(n, int.MinValue, int.MaxValue),
        double f => (int)f,
        _ => otherwise,
    };

    public double GetFloat(string key, double otherwise = 0) => values.GetValueOrDefault(key) switch
    {
        double f => f,
        long n => n,
        _ => otherwise,
    };

    public string GetText(string key, string otherwise = "") => values.GetValueOrDefault(key) as string ?? otherwise;

    public void SetInt(string key, int value) => Set(key, (long)value);

    public void SetFloat(string key, double value) => Set(key, double.IsFinite(value) ? value : 0);

    public void SetText(string key, string value) => Set(key, value);

    public void Delete(string key)
    {
        if (values.Remove(key))
            NoteChange(key);
    }

    public void DeleteAll()
    {
        foreach (var key in values.Keys.ToArray())
            Delete(key);
    }

    /// <summary>Writes about a second from now, though no value was set.</summary>
    public void SaveSoon() => dueAt ??= run.Clock.RealTime + SaveDelay;

    /// <summary>Writes at once what has changed.</summary>
    /// <param name="waitsForDisk">Without it the write takes no time and outlives the program, but not a loss of power; a full one follows.</param>
    public void Save(bool waitsForDisk = true)
    {
        Saving?.Invoke();
        writing.Wait();
        if (waitsForDisk ? dueAt == null : !isUnwritten)
            return;
        Write(Collect(), waitsForDisk);
        if (!waitsForDisk)
            SaveSoon();
    }

    /// <summary>Writes what has changed a while ago; the game does not wait for the disk.</summary>
    internal void SaveWhenDue()
    {
        if (dueAt > run.Clock.RealTime || dueAt == null || !writing.IsCompleted)
            return;
        Saving?.Invoke();
        var bytes = Collect();
        writing = Task.Run(() => Write(bytes, waitsForDisk: true));
    }

    private byte[] Collect()
    {
        dueAt = null;
        isUnwritten = false;
        TakeFromOthers();
        return JsonSerializer.SerializeToUtf8Bytes(values);
    }

    /// <summary>The new file is written beside the old one, which is then replaced and kept as a copy.</summary>
    private void Write(byte[] bytes, bool waitsForDisk)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var beside = $"{file}.{Environment.ProcessId}";
            using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write))
            {
                stream.Write(bytes);
                stream.Flush(waitsForDisk);
            }
            if (File.Exists(file))
                File.Move(file, file + ".old", overwrite: true);
            File.Move(beside, file, overwrite: true);
            savedAt = File.GetLastWriteTimeUtc(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            run.Log.Exception(e, nameof(StoredSettings));
            run.MainThread.Post(() => dueAt ??= run.Clock.RealTime + RetryDelay);
        }
    }

    private void Set(string key, object value)
    {
        if (values.TryGetValue(key, out var old) && old.Equals(value))
            return;
        values[key] = value;
        NoteChange(key);
    }

    private void NoteChange(string key)
    {
        changed.Add(key);
        isUnwritten = true;
        SaveSoon();
    }

    /// <summary>A second game of the same player may have written: what this one never changed is taken from there.</summary>
    private void TakeFromOthers()
    {
        if (File.GetLastWriteTimeUtc(file) == savedAt || Read(file) is not { } theirs)
            return;
        foreach (var (key, value) in theirs)
        {
            if (!changed.Contains(key))
                values[key] = value;
        }
    }

    private Dictionary<string, object>? Read(string path)
    {
        try
        {
            if (!File.Exists(path))
                return null;
            var read = new Dictionary<string, object>();
            foreach (var (key, node) in JsonNode.Parse(File.ReadAllBytes(path))!.AsObject())
            {
                if (node is not JsonValue value)
                    continue;
                if (value.TryGetValue(out string? text))
                    read[key] = text;
                else if (value.TryGetValue(out long whole))
                    read[key] = whole;
                else if (value.TryGetValue(out double number))
                    read[key] = number;
            }
            return read;
        }
        catch (Exception e) when (e is IOException or JsonException or InvalidOperationException or UnauthorizedAccessException or NullReferenceException or ArgumentException)
        {
            run.Log.Warning($"[StoredSettings]{Path.GetFileName(path)} cannot be read, the copy before it is used: {e.Message}");
            return null;
        }
    }
}
