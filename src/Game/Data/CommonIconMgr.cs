namespace Quillmoor;

/// <summary>Addresses of icons that many screens use.</summary>
public static class CommonIconMgr
{
    private static readonly string[] Packages = ["A001_commonModule", "A000_common"];

    /// <summary>Returns the address of an icon, or an empty text if neither common package has it.</summary>
    public static string GetCommonIconUrl(string name) =>
        Packages.Select(package => GameRun.Current.UI.Packages.AddressOf(package, name)).FirstOrDefault(static address => address != null) ?? "";

    /// <summary>Returns the address of a country's flag. The code has two letters.</summary>
    public static string GetNationIconUrl(string code) =>
        GetCommonIconUrl("nation_" + code.ToLowerInvariant()) is { Length: > 0 } flag ? flag : GetCommonIconUrl("nation_default");
}
