namespace Quillmoor;

/// <summary>How the assets of a folder are put into bundles.</summary>
public enum BundleGroupMode
{
    OneShared = 0,
    Single_Group = 1,
    Multi_Group = 2,
    Alone_ObjPath = 3,
    Alone_SecFolderPath = 4,
}

/// <summary>Says which bundle holds an asset.</summary>
public static class BundleNaming
{
    private const string StaticShared = "shared/staticshared";
    private const string EffectLibShared = "shared/effectlibshared";

    private static readonly Dictionary<string, (BundleGroupMode Mode, string Shared)> Folders = new()
    {
        ["Anim"] = (BundleGroupMode.Multi_Group, ""),
        ["Atlas"] = (BundleGroupMode.Multi_Group, ""),
        ["Audio"] = (BundleGroupMode.Alone_ObjPath, ""),
        ["Data"] = (BundleGroupMode.Multi_Group, ""),
        ["Effect"] = (BundleGroupMode.Alone_SecFolderPath, ""),
        ["Frames"] = (BundleGroupMode.Alone_SecFolderPath, ""),
        ["DynamicFont"] = (BundleGroupMode.Single_Group, ""),
        ["Module"] = (BundleGroupMode.Multi_Group, ""),
        ["Prefab"] = (BundleGroupMode.Multi_Group, ""),
        ["Skeleton"] = (BundleGroupMode.Alone_SecFolderPath, ""),
        ["Sprite"] = (BundleGroupMode.Alone_ObjPath, ""),
        ["Texture"] = (BundleGroupMode.Alone_ObjPath, ""),
        ["Video"] = (BundleGroupMode.Alone_ObjPath, ""),
        ["Shader"] = (BundleGroupMode.OneShared, StaticShared),
        ["Material"] = (BundleGroupMode.OneShared, StaticShared),
        ["StaticFont"] = (BundleGroupMode.OneShared, StaticShared),
        ["EffectLib"] = (BundleGroupMode.OneShared, EffectLibShared),
    };

    public static bool Knows(string path) => Folders.ContainsKey(path.Split('/')[0]);

    /// <summary>"Prefab/Bg/Board" lies in "Prefab/Bg.bytes". A path outside the known folders is the caller's error.</summary>
    public static string GetBundleFileName(string path)
    {
        var parts = path.Split('/');
        var (mode, shared) = Folders[parts[0]];
        return mode switch
        {
            BundleGroupMode.OneShared => shared,
            BundleGroupMode.Single_Group => $"{parts[0]}/{parts[0]}",
            BundleGroupMode.Multi_Group => $"{parts[0]}/{parts[1]}",
            _ => path,
        } + BundleFiles.Extension;
    }
}
