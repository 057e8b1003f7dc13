namespace Quillmoor;

/// <summary>Messages of the application, on <see cref="AppDispatcher"/>.</summary>
public static class AppMsg
{
    public const uint StartUpAppProcess = 1;
    public const uint ApplicationQuit = 2;
    public const uint ApplicationFocusOut = 3;
    public const uint ApplicationPause = 4;
    public const uint GamePause = 5;
    public const uint GameResume = 6;
    public const uint SwitchLanguage = 7;
    public const uint AssetsInited = 8;
    public const uint PermanentAssetsInited = 9;
    public const uint LocalConfigParsed = 10;
    public const uint ClientConfigParsed = 11;
    public const uint ConfigParseError = 12;
    /// <summary>All managers and modules are started.</summary>
    public const uint GlobalStartUpEnd = 13;

    public const uint ShowLoadingUI = 14;
    public const uint HideLoadingUI = 15;
    /// <summary>The text.</summary>
    public const uint SetLoadingUIText = 16;
    /// <summary>Percent as an integer.</summary>
    public const uint SetLoadingUIProgress = 17;
    public const uint SetLoadingUIProgressComplete = 18;
    /// <summary>A <see cref="WaitRequest"/>.</summary>
    public const uint ShowWaitingTimeout = 19;
    public const uint ShowWaiting = 20;
    public const uint HideWaiting = 21;
    /// <summary>The text, shown by the game.</summary>
    public const uint ShowTips = 22;
    public const uint ShowDialog = 23;
    /// <summary>The text, shown by the platform.</summary>
    public const uint ShowToast = 24;

    public const uint NeedDelayLogin = 32;
    public const uint NetConnecting = 33;
    public const uint NetConnected = 34;
    /// <summary>No address could be reached.</summary>
    public const uint NetUnreachable = 35;
    public const uint NetClosed = 36;
    public const uint NetError = 37;
    public const uint NetSignal38 = 38;
    public const uint PreferencesParseError = 39;
    public const uint NetStateChanged = 40;
    public const uint GameSettingsRequest = 41;

    /// <summary>The screen.</summary>
    public const uint UIOpened = 42;
    /// <summary>The screen.</summary>
    public const uint UIClosed = 43;
    /// <summary>The screen.</summary>
    public const uint UIDisplayed = 44;
    /// <summary>The screen.</summary>
    public const uint UIHidden = 45;

    public const uint ClickAppHome = 54;
    public const uint ClickAppEscape = 55;
    /// <summary>The scene's index.</summary>
    public const uint SceneChanged = 56;
    public const uint TimeScaleChanged = 57;
    /// <summary>Whether the board can be touched.</summary>
    public const uint CameraRaycastChanged = 58;
}
