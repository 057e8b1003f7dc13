namespace Quillmoor;

/// <summary>Finds words of a long list in a text. Uses a character tree. The shortest match at a position counts.</summary>
public sealed class WordFilter
{
    private WordNode root = new('R');

    public WordFilter(IEnumerable<string> words) => Build(words);

    public void Build(IEnumerable<string> words)
    {
        root = new WordNode('R');
        foreach (var word in words.Where(static word => word.Length > 0))
            word.Aggregate(root, static (node, character) => node.GetOrAdd(character)).IsEnd = true;
    }

    /// <summary>Returns true if the text contains a listed word.</summary>
    public bool Check(string text)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (WordLength(text.AsSpan(i)) > 0)
                return true;
        }
        return false;
    }

    /// <summary>Replaces each character of listed words with "*".</summary>
    public string Replace(string text)
    {
        var characters = text.ToCharArray();
        for (var i = 0; i < characters.Length; i++)
            characters.AsSpan(i, WordLength(characters.AsSpan(i))).Fill('*');
        return new string(characters);
    }

    /// <summary>Returns the length of the listed word at the start of the text, or 0.</summary>
    private int WordLength(ReadOnlySpan<char> text)
    {
        var node = root;
        for (var i = 0; i < text.Length && node.Find(text[i]) is { } next; i++)
        {
            if (next.IsEnd)
                return i + 1;
            node = next;
        }
        return 0;
    }
}
