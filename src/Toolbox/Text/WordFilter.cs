namespace Quillmoor;

/// <summary>Finds listed words with a tree of their characters, for long lists. The shortest word at a place counts.</summary>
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

    /// <summary>True when the text holds a listed word.</summary>
    public bool Check(string text)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (WordLength(text.AsSpan(i)) > 0)
                return true;
        }
        return false;
    }

    /// <summary>Covers listed words with "*".</summary>
    public string Replace(string text)
    {
        var characters = text.ToCharArray();
        for (var i = 0; i < characters.Length; i++)
            characters.AsSpan(i, WordLength(characters.AsSpan(i))).Fill('*');
        return new string(characters);
    }

    /// <summary>Of the word that the text begins with; 0 without one.</summary>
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
