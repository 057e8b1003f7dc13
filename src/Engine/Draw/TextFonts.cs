namespace Quillmoor.Engine;

/// <summary>Finds the fonts of the game by name, and system fonts for missing characters. A missing font is replaced and logged.</summary>
public sealed class TextFonts(GameRun run)
{
    public const string Default = "Roboto-Bold";
    private const string Folder = "DynamicFont/";
    private readonly Dictionary<string, TextFont> known = [];
    private readonly Dictionary<string, string> aliases = [];
    private readonly Dictionary<int, TextFont?> others = [];

    /// <summary>Name of the font that replaces missing ones.</summary>
    public string Fallback { get; set; } = Default;

    /// <summary>
    /// The language of the texts. A font with this name is tried first for missing characters, because some characters look different in each
    /// country.
    /// </summary>
    public string Language
    {
        get;
        set
        {
            field = value;
            others.Clear();
        }
    } = "";

    /// <summary>
    /// Returns a font by name or alias. Falls back to the system font of that name (or the first available one of a comma-separated list), then to
    /// <see cref="Fallback"/>.
    /// </summary>
    public TextFont Get(string name)
    {
        if (known.TryGetValue(name, out var font))
            return font;
        font = Load(name) ?? name.Split(',', StringSplitOptions.TrimEntries).Select(SystemFonts.Named).FirstOrDefault(static font => font != null);
        if (font == null)
        {
            run.Log.Warning($"Cant load font '{name}'");
            font = Load(Fallback) ?? Load(Default) ?? SystemFonts.Any() ?? new TextFont(name, SKTypeface.Default);
        }
        return known[name] = font;
    }

    /// <summary>Loads a font by its path or by its name in "DynamicFont/". Returns null if neither the content nor the program has it.</summary>
    public TextFont? Load(string name)
    {
        if (known.TryGetValue(name, out var font))
            return font;
        var source = aliases.GetValueOrDefault(name, name);
        if (!known.TryGetValue(source, out font))
        {
            font = run.Resources.Load<TextFont>(source) ?? run.Resources.Load<TextFont>(Folder + source) ?? FromProgram(source);
            if (font == null)
                return null;
        }
        return known[name] = known[source] = font;
    }

    internal void Forget()
    {
        known.Clear();
        aliases.Clear();
        others.Clear();
    }

    /// <summary>Replaces a font by another one. Has no effect if the name is already in use.</summary>
    public void Register(string alias, string font)
    {
        if (!known.ContainsKey(alias))
            aliases.TryAdd(alias, font);
    }

    /// <summary>Returns a font that contains the character, or null.</summary>
    internal TextFont? ForCharacter(int character)
    {
        if (!others.TryGetValue(character, out var font))
            others[character] = font = Load(Language) is { } own && own.Has(character) ? own : Shipped(character) ?? SystemFonts.Find(character);
        return font;
    }

    private static TextFont? FromProgram(string name) =>
        Path.Combine(AppContext.BaseDirectory, "content", Folder, name + ".ttf") is var file && File.Exists(file) && SKTypeface.FromFile(file) is { } typeface
            ? new TextFont(name, typeface)
            : null;

    private TextFont? Shipped(int character) => run.Resources.List(Folder).Select(static file => file.Name).Order(StringComparer.Ordinal)
        .Select(Load)
        .FirstOrDefault(font => font?.Has(character) == true);
}
