namespace Quillmoor;

/// <summary>Finds words of a short list in a text. The first match in the list counts.</summary>
public sealed class WordListFilter
{
    private ILookup<char, string> words = null!;

    public WordListFilter(IEnumerable<string?> words) => Build(words);

    /// <summary>Sets the list of words. Spaces around a word are ignored.</summary>
    public void Build(IEnumerable<string?> words) => this.words = words
        .Select(static word => word?.Trim() ?? "")
        .Where(static word => word.Length > 0)
        .Distinct()
        .ToLookup(static word => word[0]);

    /// <summary>Returns true if the text contains no listed word.</summary>
    public bool Check(string? text) => !Enumerable.Range(0, text?.Length ?? 0).Any(place => WordAt(text!, place) != null);

    /// <summary>Replaces each character of listed words with "*". Returns the same object if there are none.</summary>
    public string Replace(string? text)
    {
        if (Check(text))
            return text ?? "";
        var output = text!.ToCharArray();
        for (var i = 0; i < output.Length; i++)
        {
            if (WordAt(text, i) is not { } word)
                continue;
            output.AsSpan(i, word.Length).Fill('*');
            i += word.Length - 1;
        }
        return new string(output);
    }

    private string? WordAt(string text, int place) =>
        words[text[place]].FirstOrDefault(word => string.CompareOrdinal(text, place, word, 0, word.Length) == 0);
}
