namespace Quillmoor;

/// <summary>An open bundle. Its users are the bundles that depend on it and the assets loaded from it.</summary>
public sealed class LoadedBundle(string abName, ResourceBundle? bundle) : RefCounted
{
    public string AbName => abName;

    public ResourceBundle? Bundle { get; private set; } = bundle;

    /// <summary>True if the bundle stays open without users.</summary>
    public bool IsResident { get; } = AssetBundleMgr.Instance.IsResidentAB(abName);

    public bool CanUnload => !IsResident && RefCount <= 0;

    /// <summary>Closes the bundle. Assets that were loaded from it stay usable.</summary>
    public void Unload()
    {
        if (Bundle != null)
            GameRun.Current.Resources.Remove(Bundle);
        Bundle = null;
    }
}
