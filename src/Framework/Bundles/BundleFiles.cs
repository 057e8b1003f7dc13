namespace Quillmoor;

/// <summary>Names and places on which the game and the tool that packs the bundles agree.</summary>
public static class BundleFiles
{
    public const string Extension = ".bytes";

    /// <summary>All platforms' bundles lie in folders of this one.</summary>
    public const string Folder = "www";

    /// <summary>The bundles as one archive, as they come with the program.</summary>
    public const string Archive = "www.zip";

    /// <summary>"version=1.0.7"; the last number counts.</summary>
    public const string Version = "version.txt";

    /// <summary>A line "path=digest=size" for each bundle of a platform.</summary>
    public const string List = "abfiles.txt";

    /// <summary>The manifest's name in the bundle that bears the platform's name.</summary>
    public const string Manifest = "AssetBundleManifest";

    public const string PakFolder = "Pak/";
    public const string PakManifest = "Pak";
    public const string PakTextureMap = "ETextureMap.bytes";
    public const string PakTextureMapAsset = "assets/etexturemap";
    public const string PakTextureFolder = "_AssetBundles/Android/assets/_res/assetbundle/";
    public const string PakTextures = "texture.bytes";

    /// <summary>What stands before an ordinary pak is as long as this text; only its length counts.</summary>
    public const string PakPrefix = "quillmoorquillmoorquillmoorquillmoorquillmoorqui";

    public const int PakTextureMapPrefix = 111;
}
