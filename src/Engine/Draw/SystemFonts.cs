/*
 * Supplies fonts from the operating system by character or by name. A search by character tries
 * the opened fonts, then Skia's own match, then the font files in the order of their rank. A
 * search by name compares family names before file names. Both hold the same lock while they
 * search, and both add what they open to the shared list, so later searches find it there.
 */
namespace Quillmoor.Engine;

/// <summary>The fonts of the operating system. Font files are opened one by one until a character is found.</summary>
internal static class SystemFonts
{
    private static readonly Lock Gate = new();
    private static readonly List<TextFont> Opened = [];
    /// <summary>
    /// Null until a search by character first needs the files. Each file leaves the queue when it
    /// is tried, so a miss never reads it again.
    /// </summary>
    private static Queue<string>? unread;

    public static TextFont? Any() => Find('a');

    public static TextFont? Find(int character)
    {
        lock (Gate)
        {
            if (Opened.Find(font => font.Has(character)) is { } known)
                return known;
            if (SKFontManager.Default.MatchCharacter(character) is { } match)
                return Keep(match);
            // Sorting by path as well keeps the order stable among files of equal rank.
            unread ??= new Queue<string>(Files().OrderBy(Rank).ThenBy(static file => file, StringComparer.Ordinal));
            while (unread.TryDequeue(out var file))
            {
                if (SKTypeface.FromFile(file) is not { } typeface)
                    continue;
                // The font is kept even without the character, because its file has left the queue
                // and later searches can only meet it in the list.
                if (Keep(typeface) is var font && font.Has(character))
                    return font;
            }
            return null;
        }
    }

    /// <summary>Returns the font with this family or file name. Spaces are ignored.</summary>
    public static TextFont? Named(string name)
    {
        lock (Gate)
        {
            if (Opened.Find(font => IsSame(font.Name, name)) is { } known)
                return known;
            // Skia may answer an unknown family with a substitute, so the match counts only if its
            // name agrees.
            var typeface = SKFontManager.Default.MatchFamily(name) is { } match && IsSame(match.FamilyName, name)
                ? match
                : Files().FirstOrDefault(file => IsSame(Path.GetFileNameWithoutExtension(file), name)) is { } file ? SKTypeface.FromFile(file) : null;
            return typeface == null ? null : Keep(typeface);
        }
    }

    private static bool IsSame(string one, string other) =>
        one.Replace(" ", "").Equals(other.Replace(" ", ""), StringComparison.OrdinalIgnoreCase);

    private static TextFont Keep(SKTypeface typeface)
    {
        var font = new TextFont(typeface.FamilyName, typeface);
        Opened.Add(font);
        return font;
    }

    /// <summary>Prefers upright sans-serif fonts, bold ones first, because they resemble the game's own fonts.</summary>
    private static int Rank(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        // The lowest sum is tried first: "NotoSans-Bold" gets 0, "DejaVuSerif" 4 + 1 = 5 and
        // "DejaVuSansMono" 0 + 1 + 8 = 9. The 16 outweighs all other terms together.
        return (Has("sans") || Has("gothic") || Has("arial") ? 0 : 4)
            + (Has("bold") ? 0 : 1)
            + (Has("mono") || Has("condensed") || Has("light") ? 8 : 0)
            + (Has("italic") || Has("oblique") || Has("emoji") || Has("symbol") ? 16 : 0);

        bool Has(string part) => name.Contains(part, StringComparison.OrdinalIgnoreCase);
    }

    private static IEnumerable<string> Files()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/usr/share/fonts", "/usr/local/share/fonts",
            Path.Combine(home, ".local/share/fonts"), Path.Combine(home, ".fonts"), "/System/Library/Fonts", "/Library/Fonts",
        ];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // GetFolderPath returns an empty string for a folder the system lacks.
        return folders.Where(static folder => folder.Length > 0 && Directory.Exists(folder)).Distinct()
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", options))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc");
    }
}
