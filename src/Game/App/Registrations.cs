namespace Quillmoor;

/// <summary>Everything that the game hands to its managers before they start, in this order.</summary>
internal static class Registrations
{
    private static readonly Action[] Steps =
    [
        ModuleTable.Register,
        UIBindings.BindAllPackages,
        static () => UIMgr.Instance.RegisterCommonPackages("A000_common", "A001_common_newMakeup", "A001_commonModule", "font_wordart"),
    ];

    public static void Run()
    {
        foreach (var step in Steps)
            step();
    }
}
