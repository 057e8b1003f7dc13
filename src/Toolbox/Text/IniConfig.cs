/*
 * Holds settings in memory as sections of entries, filled by `Parse` or `SetValue` and turned back
 * into text by `ToText`. Entries that stand before any header belong to a nameless section, which
 * the overloads without a section name use. Lookups are case-sensitive and return null for a
 * missing section or key. Changes stay in memory: a caller of `LoadFile` must save the result of
 * `ToText` itself.
 */
using System.Text;

namespace Quillmoor;

/// <summary>A value and the comment above it.</summary>
public sealed class IniEntry
{
    public string Value { get; set; } = "";

    public string Comment { get; set; } = "";
}

public sealed class IniSection(string name)
{
    public string Name { get; } = name;

    public OrderedDictionary<string, IniEntry> Entries { get; } = [];
}

/// <summary>Reads and writes settings with lines such as "key=value" and sections such as "[section]". Comments are preserved.</summary>
public sealed class IniConfig
{
    public const string FormatHint = "注释使用 # ; //  数据格式为 key=value, 不支持回车";
    private const string Nameless = "";
    private const char ByteOrderMark = '\uFEFF';
    private readonly OrderedDictionary<string, IniSection> sections = [];

    public IniConfig()
    {
    }

    public IniConfig(string text) => Parse(text);

    public IniConfig(byte[] bytes, Encoding encoding) => Parse(encoding.GetString(bytes));

    /// <summary>Reads a file. Creates an empty one if it does not exist.</summary>
    public static IniConfig LoadFile(string path, Encoding encoding)
    {
        // `File.Create` returns an open stream, which must be closed before the file is read.
        if (!File.Exists(path))
            File.Create(path).Dispose();
        return new IniConfig(File.ReadAllBytes(path), encoding);
    }

    /// <summary>
    /// A live view, not a copy: later changes show in it.
    /// </summary>
    public IReadOnlyDictionary<string, IniSection> GetSections() => sections;

    public IniSection? GetSection(string name = Nameless) => sections.GetValueOrDefault(name);

    public IniEntry? GetEntry(string key) => GetEntry(Nameless, key);

    public IniEntry? GetEntry(string section, string key) => GetSection(section)?.Entries.GetValueOrDefault(key);

    public string? GetValue(string key) => GetEntry(key)?.Value;

    public string? GetValue(string section, string key) => GetEntry(section, key)?.Value;

    public bool HasKey(string key) => GetEntry(key) != null;

    public bool HasKey(string section, string key) => GetEntry(section, key) != null;

    /// <summary>Sets a value and its comment. Null leaves the old one.</summary>
    public void SetValue(string section, string key, string? value, string? comment = null)
    {
        // A missing section or key is created even if the value is null; the new entry then has an
        // empty value.
        if (!sections.TryGetValue(section, out var target))
            sections[section] = target = new IniSection(section);
        if (!target.Entries.TryGetValue(key, out var entry))
            target.Entries[key] = entry = new IniEntry();
        entry.Value = value ?? entry.Value;
        entry.Comment = comment ?? entry.Comment;
    }

    public void RemoveKey(string section, string key) => GetSection(section)?.Entries.Remove(key);

    public void RemoveSection(string name) => sections.Remove(name);

    /// <summary>
    /// Replaces the whole content. A key that occurs twice in a section keeps its first position
    /// and gets the last value. A malformed line throws, with the entries above it already stored.
    /// </summary>
    public void Parse(string text)
    {
        sections.Clear();
        var (section, comment, number) = (Nameless, "", 0);
        // Decoding keeps a byte order mark as a character that `Trim` does not remove, and it
        // would hide a "[" or "#" at the start of the first line.
        foreach (var line in text.TrimStart(ByteOrderMark).Split('\n').Select(static line => line.Trim()))
        {
            number++;
            // The order of the checks matters: "#a=b" is a comment, not a key. Only the first "="
            // splits, so "a=b=c" gives the key "a" and the value "b=c".
            if (line.StartsWith("//", StringComparison.Ordinal) || line.StartsWith('#') || line.StartsWith(';'))
                comment = line;
            else if (line.StartsWith('[') && line.EndsWith(']'))
                section = line[1..^1];
            else if (line.Split('=', 2) is [var key, var value])
                SetValue(section, key.Trim(), value.Trim(), comment);
            else if (line.Length > 0)
                throw new FormatException($"initialize is error : {number} 行填写错误, {FormatHint}");
        }
    }

    public string ToText()
    {
        var text = new StringBuilder();
        // Sections are sorted by name, while entries keep the order in which they were added.
        foreach (var section in sections.Values.OrderBy(static section => section.Name, StringComparer.Ordinal))
        {
            if (section.Name != Nameless)
                text.AppendLine($"[{section.Name}]");
            foreach (var (key, entry) in section.Entries)
            {
                if (entry.Comment.Length > 0)
                    text.AppendLine(entry.Comment);
                text.AppendLine($"{key}={entry.Value}");
            }
        }
        return text.ToString();
    }
}
