using System.Text;

namespace Quillmoor;

/// <summary>Where the pictures of a pak lie: the path that the game knows, and the name in the bundle.</summary>
public sealed record TextureMap(Dictionary<string, string> Bundles, Dictionary<string, string> AssetNames);

/// <summary>Opens paks: bundles that came with the program, behind some bytes that mean nothing.</summary>
public static class PakLoader
{
    /// <summary>What stands before an ordinary pak is as long as this text.</summary>
    public const string Prefix = "quillmoorquillmoorquillmoorquillmoorquillmoorqui";

    public const int TextureMapOffset = 111;
    public const string TextureMapFile = "ETextureMap.bytes";
    public const string TextureMapAsset = "assets/etexturemap";
    public const string ManifestFile = "Pak";

    private static string Folder => PathUtil.GetStreamingPath() + "Pak/";

    public static TextureMap? LoadTextureMap() =>
        LoadBundleAt(Folder + TextureMapFile, TextureMapOffset)?.Load(typeof(TextAsset), TextureMapAsset) is TextAsset map
            ? JsonUtil.FromJson<TextureMap>(map.Text)
            : null;

    public static BundleManifest? LoadPakManifest() =>
        LoadBundleAt(Folder + ManifestFile, 0)?.Load(typeof(TextAsset), BundleManifest.AssetName) is TextAsset list ? BundleManifest.Read(list.Text) : null;

    public static ResourceBundle? LoadPakBundle(string name) => LoadPakBundle(name, Prefix);

    public static ResourceBundle? LoadPakBundle(string name, string key) => LoadBundleAt(Folder + name, key);

    /// <summary>Opens a bundle behind as many bytes as the key has in UTF-8.</summary>
    public static ResourceBundle? LoadBundleAt(string path, string key) => LoadBundleAt(path, Encoding.UTF8.GetByteCount(key));

    public static ResourceBundle? LoadBundleAt(string path, long offset) => ResourceBundle.Open(path, offset);
}
