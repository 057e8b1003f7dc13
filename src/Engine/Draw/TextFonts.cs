namespace Quillmoor.Engine;

/// <summary>The fonts of a game by name, and the system's for characters that they lack. A font that is missing is replaced, never an error.</summary>
public sealed class TextFonts(GameRun run)
{
    public const string Default = "Roboto-Bold";
    private const string Folder = "DynamicFont/";
    private readonly Dictionary<string, TextFont> known = [];
    private readonly Dictionary<string, string> aliases = [];
    private readonly Dictionary<int, TextFont?> others = [];

    /// <summary>The font of a name that no font has.</summary>
    public string Fallback { get; set; } = Default;

    /// <summary>The language of the texts. A font of that name is asked first for missing letters: they can look different in another country.</summary>
    public string Language
    {
        get;
        set
        {
            field = value;
            others.Clear();
        }
    } = "";

    /// <summary>The font of a name or of its alias; else the system's of that name, or the first that it has of a list with commas; else the <see cref="Fallback"/>.</summary>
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

    /// <summary>
    /// Reads a font of the content, by its path or by its name in "DynamicFont/", or one that comes with the program. Null when there is none.
    /// </summary>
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

    /// <summary>Draws texts set in one name with another font. A name keeps its first font.</summary>
    public void Register(string alias, string font)
    {
        if (!known.ContainsKey(alias))
            aliases.TryAdd(alias, font);
    }

    /// <summary>The font that has a character, or null when no font of this machine has it.</summary>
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
