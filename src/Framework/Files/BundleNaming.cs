namespace Quillmoor;

/// <summary>Defines how the assets of a folder are distributed among bundles.</summary>
public enum BundleGroupMode
{
    OneShared = 0,
    Single_Group = 1,
    Multi_Group = 2,
    Alone_ObjPath = 3,
    Alone_SecFolderPath = 4,
}

/// <summary>Determines the bundle of an asset.</summary>
public static class BundleNaming
{
    public const string StaticShared = "shared/staticshared";
    public const string EffectLibShared = "shared/effectlibshared";

    private static readonly Dictionary<string, (BundleGroupMode Mode, string Shared)> Folders = new()
    {
        [AssetFolders.Anim] = (BundleGroupMode.Multi_Group, ""),
        [AssetFolders.Atlas] = (BundleGroupMode.Multi_Group, ""),
        [AssetFolders.Audio] = (BundleGroupMode.Alone_ObjPath, ""),
        [AssetFolders.Data] = (BundleGroupMode.Multi_Group, ""),
        [AssetFolders.Effect] = (BundleGroupMode.Alone_SecFolderPath, ""),
        [AssetFolders.Frames] = (BundleGroupMode.Alone_SecFolderPath, ""),
        [AssetFolders.DynamicFont] = (BundleGroupMode.Single_Group, ""),
        [AssetFolders.Module] = (BundleGroupMode.Multi_Group, ""),
        [AssetFolders.Prefab] = (BundleGroupMode.Multi_Group, ""),
        [AssetFolders.Skeleton] = (BundleGroupMode.Alone_SecFolderPath, ""),
        [AssetFolders.Sprite] = (BundleGroupMode.Alone_ObjPath, ""),
        [AssetFolders.Texture] = (BundleGroupMode.Alone_ObjPath, ""),
        [AssetFolders.Video] = (BundleGroupMode.Alone_ObjPath, ""),
        [AssetFolders.Shader] = (BundleGroupMode.OneShared, StaticShared),
        [AssetFolders.Material] = (BundleGroupMode.OneShared, StaticShared),
        [AssetFolders.StaticFont] = (BundleGroupMode.OneShared, StaticShared),
        [AssetFolders.EffectLib] = (BundleGroupMode.OneShared, EffectLibShared),
    };

    public static bool Knows(string path) => Folders.ContainsKey(path[..(path.IndexOf('/') + 1)]);

    /// <summary>Returns the file name of the bundle: "Prefab/Bg.bytes" for "Prefab/Bg/Board". Throws if the top-level folder is unknown.</summary>
    public static string GetBundleFileName(string path)
    {
        var parts = path.Split('/');
        var (mode, shared) = Folders[parts[0] + "/"];
        return mode switch
        {
            BundleGroupMode.OneShared => shared,
            BundleGroupMode.Single_Group => $"{parts[0]}/{parts[0]}",
            BundleGroupMode.Multi_Group => $"{parts[0]}/{parts[1]}",
            _ => path,
        } + BundleFiles.Extension;
    }
}
