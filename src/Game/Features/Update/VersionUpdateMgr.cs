using System.Text;

namespace Quillmoor;

/// <summary>
/// Brings the player's bundles up to date before the game loads anything: it unpacks those that came with the program and asks a web
/// server for newer ones. Until an update is whole the game plays what was there before.
/// </summary>
public sealed class VersionUpdateMgr : BaseMonoMgr<VersionUpdateMgr>
{
    private const string CodeKey = "VersionUpdateMgr_beforeInstallCode";
    private const double AnswerPatience = 10;

    /// <summary>Bytes a second of a connection that is still worth waiting for.</summary>
    private const double SlowestRate = 5000;

    private const long LargestVersion = 200;
    private const long LargestText = 4 << 20;
    private const int FirstPercent = 10;
    private const int PercentOfFiles = 79;

    /// <summary>Far above what the game needs; a list that names more is no list of its bundles.</summary>
    private const long LargestUpdate = 500L << 20;

    private LocalBundles local = null!;
    private UpdateTexts texts = null!;
    private Action onComplete = null!;

    /// <summary>New bundles have come since the game opened its own.</summary>
    public bool HasNewContent { get; private set; }

    /// <summary>Another version of the program left the bundles, so they may not fit this one.</summary>
    internal static bool IsOfOtherBuild => VersionMgr.Instance.IsRelease && StoredCode != CurrentCode;

    private static AppConst Settings => AppConst.Instance;

    private static long StoredCode => long.TryParse(PrefsUtil.ReadString(CodeKey), CultureInfo.InvariantCulture, out var code) ? code : 0;

    private static long CurrentCode => VersionMgr.Instance.BundleVersionCode;

    private static string PackageFolder => PathUtil.GetStreamingPath();

    private static string ServerVersion => NetConfig.UpdateRootUrl + BundleFiles.Version;

    private static string ServerBundles => NetConfig.UpdateRootUrl + PathUtil.GetABFolder();

    /// <summary>Calls back once, when the game can go on. A player who wants no update ends the game instead.</summary>
    public void StartUpProcess(Action onComplete)
    {
        (this.onComplete, local, texts) = (onComplete, new LocalBundles(), UpdateTexts.Read());
        Begin();
    }

    /// <summary>The bundles are whole and made for this program.</summary>
    internal static bool CanPlay(LocalBundles local) => FitsProgram(ParseVersion(local.Version)) && local.AreWhole();

    /// <summary>"0B", "2K", "5M": small sizes are rounded up, large ones down.</summary>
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

    /// <summary>Whatever goes wrong on the way, the player can go on without the update.</summary>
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
        // Bundles that are open were found whole a moment ago.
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
        var version = Get(ServerVersion, AnswerPatience, LargestVersion);
        yield return version;
        var (here, there) = (local.Version, Encoding.UTF8.GetString(version.Bytes));
        // A network that wants a login first answers every address with a page of its own.
        if (version.IsOk && ParseVersion(there).Length != 3)
            (version.IsNetworkError, version.Error) = (true, "It is no version");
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
        var list = Get(ServerBundles + BundleFiles.List, AnswerPatience);
        yield return list;
        if (IsThere(list, ServerBundles + BundleFiles.List))
            PromptUpdate(version.Bytes, list.Bytes);
    }

    private void PromptUpdate(byte[] version, byte[] list)
    {
        var known = BundleEntry.ReadList(local.List).ToLookup(static entry => entry.Path, static entry => entry.Hash);
        var changed = BundleEntry.ReadList(Encoding.UTF8.GetString(list)).Where(entry => !known[entry.Path].Contains(entry.Hash)).ToList();
        if (changed.Sum(static entry => (long)entry.Size) > LargestUpdate)
            throw new InvalidDataException("The update is too large");
        var missing = local.Missing(changed);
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
            var file = Get(ServerBundles + entry.Path, AnswerPatience + entry.Size / SlowestRate, entry.Size);
            yield return file;
            if (file.IsOk && !entry.Is(file.Bytes))
                (file.IsNetworkError, file.Error) = (true, "It is not the file of the list");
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

    private WebResult Get(string address, double patience, long size = LargestText)
    {
        LogUtil.Log("[VersionUpdateMgr]Downing " + address);
        return Network.IsWebAddress(address)
            ? Run.Network.Send(new WebRequest(address) { Timeout = patience, MaxBytes = size })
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

    /// <summary>When the disk refuses, or the update cannot be used, the player hears of it.</summary>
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
            // On a full disk the player's own files need the room.
            Run.Guard(local.DropComing, nameof(VersionUpdateMgr));
            Fail(e is IOException or UnauthorizedAccessException ? texts.NotStored : texts.NotLoaded);
            return false;
        }
    }

    /// <summary>The game can be played without the update, and a lost connection may come back.</summary>
    private void Fail(string text)
    {
        AppFacade.SetLoadingUIText(text);
        Ask(text, texts.Retry, texts.PlayOn, Begin, () =>
        {
            // The dialog also closes with the game.
            if (AppFacade.App is { IsAppQuit: false })
                Complete();
        });
    }

    private static void Ask(string text, string confirm, string cancel, Action onConfirm, Action onCancel) =>
        AppFacade.ShowDialog(new DialogRequest(text, confirm, cancel, onConfirm, onCancel));

    /// <summary>Layouts and tables belong to the code of one program version; only the last number is the content's own.</summary>
    private static bool FitsProgram(string[] version) =>
        version.Length == 3 && VersionMgr.Instance.AppVersionParts is var program
        && VersionMgr.GetMajor(version) == VersionMgr.GetMajor(program) && VersionMgr.GetMinor(version) == VersionMgr.GetMinor(program);

    private static string[] ParseVersion(string text) => text.Trim().Split('=') is [_, var parts, ..] ? parts.Split('.') : [];
}
