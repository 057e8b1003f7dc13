namespace Quillmoor;

/// <summary>File and folder names that the game shares with the content packer.</summary>
public static class BundleFiles
{
    public const string Extension = ".bytes";

    /// <summary>The folder that contains the bundle folders of all platforms.</summary>
    public const string Folder = "www";

    /// <summary>The archive of bundles that is shipped with the program.</summary>
    public const string Archive = "www.zip";

    /// <summary>The version file. It contains a line such as "version=1.0.7".</summary>
    public const string Version = "version.txt";

    /// <summary>The list of a platform's bundles, with a line "path=digest=size" for each.</summary>
    public const string List = "abfiles.txt";

    /// <summary>The name of the manifest. It is in the bundle that has the name of the platform.</summary>
    public const string Manifest = "AssetBundleManifest";

    public const string PakFolder = "Pak/";
    public const string PakManifest = "Pak";
    public const string PakTextureMap = "ETextureMap.bytes";
    public const string PakTextureMapAsset = "assets/etexturemap";
    public const string PakTextureFolder = "_AssetBundles/Android/assets/_res/assetbundle/";
    public const string PakTextures = "texture.bytes";

    /// <summary>Padding before the data of a pak file. Only its length matters.</summary>
    public const string PakPrefix = "quillmoorquillmoorquillmoorquillmoorquillmoorqui";

    public const int PakTextureMapPrefix = 111;
}
