namespace Quillmoor;

/// <summary>Splits texts that contain lists: "[1, 2]", "[1,2],[3,4]", "{a,b},{c,d}".</summary>
public static class ListTextUtil
{
    public static string[] SplitList(string text)
    {
        if (text.StartsWith('['))
            text = text.Replace("[", "");
        if (text.EndsWith(']'))
            text = text.Replace("]", "");
        return [.. text.Split(',').Select(static piece => piece.Trim())];
    }

    public static string[][] SplitNestedList(string text) => Split(text, '[', "]");

    public static string[][] SplitBracedList(string text) => Split(text, '{', "}");

    /// <summary>Reads keys and values from the first two cells of each row. If a key is repeated, the last value counts.</summary>
    public static Dictionary<string, string> SplitPairs(string text)
    {
        var pairs = new Dictionary<string, string>();
        foreach (var row in SplitBracedList(text))
        {
            if (row is [var key, var value, ..])
                pairs[key] = value;
        }
        return pairs;
    }

    private static string[][] Split(string text, char open, string close) =>
        text.Length == 0 ? [] : [.. text[1..].Split(open).Select(piece => SplitList(piece.Replace(close, "")))];
}
