namespace Quillmoor;

/// <summary>
/// An open bundle and its users: the bundles that need it and the assets taken from it. Without an archive its file could not be opened.
/// </summary>
public sealed class LoadedBundle(string abName, ResourceBundle? bundle) : RefCounted
{
    public string AbName => abName;

    public ResourceBundle? Bundle { get; private set; } = bundle;

    /// <summary>It stays open without users.</summary>
    public bool IsResident { get; } = AssetBundleMgr.Instance.IsResidentAB(abName);

    public bool CanUnload => !IsResident && RefCount <= 0;

    /// <summary>What was loaded from it stays usable.</summary>
    public void Unload()
    {
        if (Bundle != null)
            GameRun.Current.Resources.Remove(Bundle);
        Bundle = null;
    }
}
