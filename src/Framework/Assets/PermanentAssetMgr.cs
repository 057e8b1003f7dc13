namespace Quillmoor;

/// <summary>Contains shaders, materials and fonts that are never unloaded.</summary>
public sealed class PermanentAssetMgr : BaseMgr<PermanentAssetMgr>
{
    private readonly Dictionary<string, object> assets = [];

    /// <summary>Copies the permanent assets from the cache after they are loaded.</summary>
    public void CollectPermanentAssets()
    {
        foreach (var (path, kind) in ResMgr.Instance.PermanentAssets)
        {
            if (kind is LoadKind.Material or LoadKind.Shader or LoadKind.Font && ResMgr.Instance.GetCache<object>(path) is { } asset)
                assets[path] = asset;
        }
    }

    public Shader? GetShader(string path) => assets.GetValueOrDefault(path) as Shader;

    public Material? GetMaterial(string path) => assets.GetValueOrDefault(path) as Material;

    public TextFont? GetFont(string path) => assets.GetValueOrDefault(path) as TextFont;

    public override void Dispose()
    {
        base.Dispose();
        assets.Clear();
    }
}
