namespace Quillmoor;

/// <summary>Everything that the game hands to its managers before they start, in this order.</summary>
internal static class Registrations
{
    private static readonly Action[] Steps =
    [
        ModuleTable.Register,
    ];

    public static void Run()
    {
        foreach (var step in Steps)
            step();
    }
}
