using System.Buffers;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor.Engine;

/// <summary>Stores small values by key. Changes are saved after about a second.</summary>
public sealed class StoredSettings
{
    private const string Copy = ".old";
    private const double SaveDelay = 1;
    private const double RetryDelay = 5;
    private readonly GameRun run;
    private readonly string file;
    private readonly Dictionary<string, object> values;
    private double? dueAt;
    private bool isUnwritten;
    private volatile bool hasFailed;
    private Task writing = Task.CompletedTask;

    internal StoredSettings(GameRun run, string file)
    {
        this.run = run;
        this.file = file;
        var isFirstStart = !Path.Exists(file) && !Path.Exists(file + Copy);
        // A killed game can leave an unfinished file. If it is older than the settings, another home folder was copied over it, so it is not read.
        var isNewer = File.GetLastWriteTimeUtc(file + StoredFile.Beside) >= File.GetLastWriteTimeUtc(file);
        var read = (isNewer ? Read(file + StoredFile.Beside) : null) ?? Read(file) ?? Read(file + Copy);
        WereLost = read == null && !isFirstStart;
        values = read ?? [];
    }

    /// <summary>True if settings of earlier sessions exist but none of them could be read.</summary>
    public bool WereLost { get; }

    /// <summary>Raised before each save, for values that are only collected then.</summary>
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
            NoteChange();
    }

    public void DeleteAll()
    {
        foreach (var key in values.Keys.ToArray())
            Delete(key);
    }

    /// <summary>Saves in about a second, even if no value has changed.</summary>
    public void SaveSoon() => dueAt = Math.Min(dueAt ?? double.MaxValue, run.Clock.RealTime + SaveDelay);

    /// <summary>Saves changed values immediately.</summary>
    /// <param name="waitsForDisk">If false, the values survive a crash of the program but not a power failure. A complete save follows.</param>
    public void Save(bool waitsForDisk = true)
    {
        Saving?.Invoke();
#pragma warning disable RS0030 // Blocks, because the current write must end before the next one starts
        writing.Wait();
#pragma warning restore RS0030
        if (!hasFailed && (waitsForDisk ? dueAt == null : !isUnwritten))
            return;
        Write(Collect(), waitsForDisk);
        if (!waitsForDisk)
            SaveSoon();
    }

    /// <summary>Saves changes that are due, on another thread.</summary>
    internal void SaveWhenDue()
    {
        if (hasFailed)
            dueAt ??= run.Clock.RealTime + RetryDelay;
        if (dueAt > run.Clock.RealTime || dueAt == null || !writing.IsCompleted)
            return;
        Saving?.Invoke();
        writing = WriteLater(Collect());
    }

    /// <summary>Saves on another thread. Separate from <see cref="SaveWhenDue"/>, which would otherwise allocate a closure in each frame.</summary>
    private Task WriteLater(byte[] bytes) => Task.Run(() => Write(bytes, waitsForDisk: true));

    /// <summary>Writes all values as JSON. Does not use the serializer, because its first use takes as long as a frame.</summary>
    private byte[] Collect()
    {
        dueAt = null;
        isUnwritten = false;
        var bytes = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(bytes);
        writer.WriteStartObject();
        foreach (var (key, value) in values)
        {
            if (value is string text)
                writer.WriteString(key, text);
            else if (value is long whole)
                writer.WriteNumber(key, whole);
            else
                writer.WriteNumber(key, (double)value);
        }
        writer.WriteEndObject();
        writer.Flush();
        return bytes.WrittenSpan.ToArray();
    }

    private void Write(byte[] bytes, bool waitsForDisk)
    {
        try
        {
            StoredFile.Write(file, bytes, file + Copy, waitsForDisk);
            hasFailed = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!hasFailed)
                run.Log.Exception(e, nameof(StoredSettings));
            hasFailed = true;
        }
    }

    private void Set(string key, object value)
    {
        if (values.TryGetValue(key, out var old) && old.Equals(value))
            return;
        values[key] = value;
        NoteChange();
    }

    private void NoteChange()
    {
        isUnwritten = true;
        SaveSoon();
    }

    private Dictionary<string, object>? Read(string path)
    {
        try
        {
            if (!Path.Exists(path))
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
                else if (value.TryGetValue(out double number) && double.IsFinite(number)) // Infinite numbers could not be saved again.
                    read[key] = number;
            }
            return read;
        }
        catch (Exception e) when (e is IOException or JsonException or InvalidOperationException or UnauthorizedAccessException or NullReferenceException or ArgumentException)
        {
            run.Log.Warning($"[StoredSettings]{Path.GetFileName(path)} cannot be read, using the previous copy: {e.Message}");
            if (path == file && e is not (IOException or UnauthorizedAccessException))
                TrySetAside(path);
            return null;
        }
    }

    /// <summary>Renames a damaged file. Otherwise it would replace the good copy at the next save.</summary>
    private static void TrySetAside(string path)
    {
        try
        {
            StoredFile.SetAside(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The folder is not writable. The first save reports that.
        }
    }
}
