namespace Quillmoor;

/// <summary>A character of listed words and those that may follow it.</summary>
public sealed class WordNode(char character, bool isEnd = false)
{
    public char Character { get; } = character;

    /// <summary>A listed word ends here.</summary>
    public bool IsEnd { get; set; } = isEnd;

    public List<WordNode> Children { get; } = [];

    public WordNode? Find(char next)
    {
        foreach (var child in Children)
        {
            if (child.Character == next)
                return child;
        }
        return null;
    }

    public WordNode GetOrAdd(char next)
    {
        if (Find(next) is { } found)
            return found;
        var node = new WordNode(next);
        Children.Add(node);
        return node;
    }
}
