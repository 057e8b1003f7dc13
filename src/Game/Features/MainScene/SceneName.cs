namespace Quillmoor;

/// <summary>Names of the scenes by their ids.</summary>
public static class SceneName
{
    public static readonly IReadOnlyDictionary<int, string> Names = new Dictionary<int, string> { [0] = "Main", [1] = "Lobby", [2] = "Game" };
}
