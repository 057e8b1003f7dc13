namespace Quillmoor;

/// <summary>A character in the tree of <see cref="WordFilter"/>, with the characters that can follow.</summary>
public sealed class WordNode(char character, bool isEnd = false)
{
    public char Character { get; } = character;

    /// <summary>True if a listed word ends with this character.</summary>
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
