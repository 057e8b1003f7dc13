namespace Quillmoor;

/// <summary>Addresses of pictures that all screens share, for loaders.</summary>
public static class CommonIconMgr
{
    private static readonly string[] Packages = ["A001_commonModule", "A000_common"];

    /// <summary>Empty when neither of the common packages has the picture.</summary>
    public static string GetCommonIconUrl(string name) =>
        Packages.Select(package => GameRun.Current.UI.Packages.AddressOf(package, name)).FirstOrDefault(static address => address != null) ?? "";

    /// <summary>The flag of a country by its code of two letters.</summary>
    public static string GetNationIconUrl(string code) =>
        GetCommonIconUrl("nation_" + code.ToLowerInvariant()) is { Length: > 0 } flag ? flag : GetCommonIconUrl("nation_default");
}
