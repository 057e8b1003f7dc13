using System.Text;

namespace Quillmoor;

/// <summary>
/// Updates the player's bundles before the game loads anything. It unpacks the bundles of the program and downloads newer ones from a web
/// server. The game uses the old content until an update is complete.
/// </summary>
public sealed class VersionUpdateMgr : BaseMonoMgr<VersionUpdateMgr>
{
    private const string CodeKey = "VersionUpdateMgr_beforeInstallCode";
    private const double AnswerTimeout = 10;

    /// <summary>Minimum rate of a download in bytes per second. A slower download times out.</summary>
    private const double MinRate = 5000;

    private const long MaxVersionSize = 200;
    private const long MaxTextSize = 4 << 20;
    private const int FirstPercent = 10;
    private const int PercentOfFiles = 79;

    /// <summary>Maximum total size of an update in bytes, far more than the game needs. A larger update is refused.</summary>
    private const long MaxUpdateSize = 500L << 20;

    private LocalBundles local = null!;
    private UpdateTexts texts = null!;
    private Action onComplete = null!;

    /// <summary>True if new bundles were installed after the game opened the old ones.</summary>
    public bool HasNewContent { get; private set; }

    /// <summary>True if the bundles belong to another version of the program and may not fit this one.</summary>
    internal static bool IsOfOtherBuild => VersionMgr.Instance.IsRelease && StoredCode != CurrentCode;

    private static AppConst Settings => AppConst.Instance;

    private static long StoredCode => long.TryParse(PrefsUtil.ReadString(CodeKey), CultureInfo.InvariantCulture, out var code) ? code : 0;

    private static long CurrentCode => VersionMgr.Instance.BundleVersionCode;

    private static string PackageFolder => PathUtil.GetStreamingPath();

    private static string ServerVersion => NetConfig.UpdateRootUrl + BundleFiles.Version;

    private static string ServerBundles => NetConfig.UpdateRootUrl + PathUtil.GetABFolder();

    /// <summary>Runs the callback once, when the game can start. A player who refuses the update quits the game.</summary>
    public void StartUpProcess(Action onComplete)
    {
        (this.onComplete, local, texts) = (onComplete, new LocalBundles(), UpdateTexts.Read());
        Begin();
    }

    /// <summary>Returns true if the bundles are complete and made for this version of the program.</summary>
    internal static bool CanPlay(LocalBundles local) => FitsProgram(ParseVersion(local.Version)) && local.AreComplete();

    /// <summary>Formats a size as "0B", "2K" or "5M". Kilobytes are rounded up, megabytes down.</summary>
    public static string FormatSize(long bytes) => bytes switch
    {
        < 1 << 10 => $"{bytes}B",
        < 1 << 20 => $"{(bytes + 1023) >> 10}K",
        _ => $"{bytes >> 20}M",
    };

    private void Begin()
    {
        if (Try(CheckInstallCode))
            StartRoutine(Guard(CheckExtract()));
    }

    /// <summary>Runs the steps of a routine. After an exception the player can start without the update.</summary>
    private IEnumerator Guard(IEnumerator steps)
    {
        while (true)
        {
            var hasMore = false;
            if (!Try(() => hasMore = steps.MoveNext()) || !hasMore)
                yield break;
            yield return steps.Current is IEnumerator inner ? Guard(inner) : steps.Current;
        }
    }

    private void CheckInstallCode()
    {
        if (!Settings.InstallCodeCheck)
            return;
        var stored = StoredCode;
        if (stored != CurrentCode)
        {
            local.ClearAll();
            PrefsUtil.WriteString(CodeKey, CurrentCode.ToString(CultureInfo.InvariantCulture));
            LogUtil.Log("[VersionUpdateMgr]覆盖安装不同包");
        }
        LogUtil.LogFormat("[VersionUpdateMgr]InstallApkInfo:BeforeCode:{0} CurrCode:{1}", stored, CurrentCode);
    }

    private IEnumerator CheckExtract()
    {
        // Open bundles were checked a moment ago.
        if (AssetBundleMgr.Instance.GetLoadedABList().Count > 0 || CanPlay(local))
        {
            yield return CheckHotUpdate();
            yield break;
        }
        if (!Try(local.Clear))
            yield break;
        LogUtil.Log("[VersionUpdateMgr]Start Copy Asset Package");
        AppFacade.SetLoadingState(texts.Copying, 5, delayed: false);
        Settings.HasAssetPackage = File.Exists(PackageFolder + BundleFiles.Archive)
            && LocalBundles.Read(PackageFolder + BundleFiles.Version) is var packed && FitsProgram(ParseVersion(packed)) && !BundledContent.IsRefused(packed);
        if (Settings.HasAssetPackage)
        {
            yield return ExtractPackage();
            yield break;
        }
        LogUtil.Log("[VersionUpdateMgr]App Has Asset Package : False");
        yield return CheckHotUpdate();
    }

    private IEnumerator ExtractPackage()
    {
        LogUtil.Log("[VersionUpdateMgr]Start Extract Asset");
        AppFacade.SetLoadingState(texts.Unpacking, 10, delayed: false);
        var (isUnpacked, isDone) = (false, false);
        ThreadMgr.Instance.RunAsyncThread(() =>
        {
            try
            {
                isUnpacked = local.Unpack(PackageFolder + BundleFiles.Archive);
            }
            finally
            {
                Volatile.Write(ref isDone, true);
            }
        });
        yield return new WaitUntil(() => Volatile.Read(ref isDone));
        LogUtil.Log("[VersionUpdateMgr]Extract www.zip Inside Asset Complete Result : " + isUnpacked);
        if (!isUnpacked)
        {
            Fail(texts.NotUnpacked);
            yield break;
        }
        if (!Try(() => Install(File.ReadAllBytes(PackageFolder + BundleFiles.Version))))
            yield break;
        LogUtil.Log("[VersionUpdateMgr]All Extract Complete");
        yield return CheckHotUpdate();
    }

    private IEnumerator CheckHotUpdate()
    {
        if (!Settings.HotUpdateAssets)
        {
            Complete();
            yield break;
        }
        AppFacade.SetLoadingUIText(texts.Checking);
        LogUtil.Log("[VersionUpdateMgr]HotUpdateAsset");
        var version = Get(ServerVersion, AnswerTimeout, MaxVersionSize);
        yield return version;
        var (here, there) = (local.Version, Encoding.UTF8.GetString(version.Bytes));
        // A network with a login page answers every address with that page.
        if (version.IsOk && ParseVersion(there).Length != 3)
            (version.IsNetworkError, version.Error) = (true, "The file contains no version");
        if (!IsThere(version, ServerVersion))
            yield break;
        Settings.ServerAssetVersion = ParseVersion(there);
        Settings.LocalAssetVersion = ParseVersion(here);
        LogUtil.Log($"[VersionUpdateMgr]AssetVersion Info:LocalVersion: {here} | ServerVersion: {there}");
        if (!FitsProgram(Settings.ServerAssetVersion) || BundledContent.IsRefused(there)
            || (here.Length > 0 && VersionMgr.GetPatch(Settings.LocalAssetVersion) >= VersionMgr.GetPatch(Settings.ServerAssetVersion)))
        {
            Complete();
            yield break;
        }
        var list = Get(ServerBundles + BundleFiles.List, AnswerTimeout);
        yield return list;
        if (IsThere(list, ServerBundles + BundleFiles.List))
            PromptUpdate(version.Bytes, list.Bytes);
    }

    private void PromptUpdate(byte[] version, byte[] list)
    {
        var known = BundleEntry.ReadList(local.List).ToLookup(static entry => entry.Path, static entry => entry.Hash);
        var changed = BundleEntry.ReadList(Encoding.UTF8.GetString(list)).Where(entry => !known[entry.Path].Contains(entry.Hash)).ToList();
        if (changed.Sum(static entry => (long)entry.Size) > MaxUpdateSize)
            throw new InvalidDataException("The update is too large");
        var missing = local.FindMissing(changed);
        var total = missing.Sum(static entry => (long)entry.Size);
        if (changed.Count == 0)
            Complete();
        else if (total <= 0)
            Download();
        else
            Ask(string.Format(texts.Question, FormatSize(total)), texts.Update, texts.Quit, Download, GameMgr.Quit);

        void Download() => StartRoutine(Guard(DownloadFiles(missing, version, list)));
    }

    private IEnumerator DownloadFiles(List<BundleEntry> missing, byte[] version, byte[] list)
    {
        LogUtil.Log("[VersionUpdateMgr]Start Hot Update Down");
        AppFacade.SetLoadingUIText(texts.Updating);
        for (var i = 0; i < missing.Count; i++)
        {
            var entry = missing[i];
            AppFacade.SetLoadingUIText(string.Format(texts.UpdatingFile, entry.Path, FormatSize(entry.Size)));
            var file = Get(ServerBundles + entry.Path, AnswerTimeout + entry.Size / MinRate, entry.Size);
            yield return file;
            if (file.IsOk && !entry.Is(file.Bytes))
                (file.IsNetworkError, file.Error) = (true, "The file does not match the list of bundles");
            if (!IsThere(file, ServerBundles + entry.Path) || !Try(() => local.Add(entry, file.Bytes)))
                yield break;
            AppFacade.SetLoadingUIProgress((int)((i + 1f) / missing.Count * PercentOfFiles) + FirstPercent, delayed: false);
        }
        if (!Try(() => Install(version, list)))
            yield break;
        Settings.LocalAssetVersion = Settings.ServerAssetVersion;
        LogUtil.Log("[VersionUpdateMgr]Hot Update Complete");
        Complete();
    }

    private void Install(byte[] version, byte[]? list = null)
    {
        local.Install(version, list);
        HasNewContent = CanPlay(local);
    }

    private void Complete() => onComplete();

    private WebResult Get(string address, double timeout, long size = MaxTextSize)
    {
        LogUtil.Log("[VersionUpdateMgr]Downing " + address);
        return Network.IsWebAddress(address)
            ? Run.Network.Send(new WebRequest(address) { Timeout = timeout, MaxBytes = size })
            : new WebResult { IsDone = true, IsNetworkError = true, Error = "No web address" };
    }

    private bool IsThere(WebResult result, string address)
    {
        if (result.IsOk)
            return true;
        LogUtil.LogError($"[VersionUpdateMgr]WebRequest Failed: {address} Error: {result.Error} Code: {result.Status}");
        Fail(texts.NotLoaded);
        return false;
    }

    /// <summary>Runs a step of the update. Returns false and shows the reason if the disk is full or the update is unusable.</summary>
    private bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e)
        {
            LogUtil.LogError("[VersionUpdateMgr]" + e.Message);
            // On a full disk the player's own files need this space.
            Run.Guard(local.DeleteDownload, nameof(VersionUpdateMgr));
            Fail(e is IOException or UnauthorizedAccessException ? texts.NotStored : texts.NotLoaded);
            return false;
        }
    }

    /// <summary>Asks the player whether to retry or to start without the update.</summary>
    private void Fail(string text)
    {
        AppFacade.SetLoadingUIText(text);
        Ask(text, texts.Retry, texts.PlayOn, Begin, () =>
        {
            // The dialog also closes when the game quits.
            if (AppFacade.App is { IsAppQuit: false })
                Complete();
        });
    }

    private static void Ask(string text, string confirm, string cancel, Action onConfirm, Action onCancel) =>
        AppFacade.ShowDialog(new DialogRequest(text, confirm, cancel, onConfirm, onCancel));

    /// <summary>Returns true if the content fits the program. The first two numbers belong to the program, and only the last one to the content.</summary>
    private static bool FitsProgram(string[] version) =>
        version.Length == 3 && VersionMgr.Instance.AppVersionParts is var program
        && VersionMgr.GetMajor(version) == VersionMgr.GetMajor(program) && VersionMgr.GetMinor(version) == VersionMgr.GetMinor(program);

    private static string[] ParseVersion(string text) => text.Trim().Split('=') is [_, var parts, ..] ? parts.Split('.') : [];
}
