using System.Text;

namespace Quillmoor;

/// <summary>The index of a pak: asset paths with their names in the bundle.</summary>
public sealed record TextureMap(Dictionary<string, string> Bundles, Dictionary<string, string> AssetNames);

/// <summary>Opens pak files: shipped bundles with padding before the data.</summary>
public static class PakLoader
{
    private static string Folder => PathUtil.GetStreamingPath() + BundleFiles.PakFolder;

    public static TextureMap? LoadTextureMap() =>
        LoadBundleAt(Folder + BundleFiles.PakTextureMap, BundleFiles.PakTextureMapPrefix)
            ?.Load(typeof(TextAsset), BundleFiles.PakTextureMapAsset) is TextAsset map
            ? JsonUtil.FromJson<TextureMap>(map.Text)
            : null;

    public static BundleManifest? LoadPakManifest() =>
        LoadBundleAt(Folder + BundleFiles.PakManifest, 0)?.Load(typeof(TextAsset), BundleFiles.Manifest) is TextAsset list
            ? BundleManifest.Read(list.Text)
            : null;

    public static ResourceBundle? LoadPakBundle(string name) => LoadPakBundle(name, BundleFiles.PakPrefix);

    public static ResourceBundle? LoadPakBundle(string name, string key) => LoadBundleAt(Folder + name, key);

    /// <summary>Opens a bundle. The padding has the length of the key in UTF-8.</summary>
    public static ResourceBundle? LoadBundleAt(string path, string key) => LoadBundleAt(path, Encoding.UTF8.GetByteCount(key));

    public static ResourceBundle? LoadBundleAt(string path, long offset) => ResourceBundle.Open(path, offset);
}
