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
    public const uint GlobalStartUpEnd = 13; // All managers and modules are started

    public const uint ShowLoadingUI = 14;
    public const uint HideLoadingUI = 15;
    public const uint SetLoadingUIText = 16; // The text
    public const uint SetLoadingUIProgress = 17; // Percent as an integer
    public const uint SetLoadingUIProgressComplete = 18;
    public const uint ShowWaitingTimeout = 19; // A WaitRequest
    public const uint ShowWaiting = 20;
    public const uint HideWaiting = 21;
    public const uint ShowTips = 22; // The text, shown by the game
    public const uint ShowDialog = 23;
    public const uint ShowToast = 24; // The text, shown by the platform

    public const uint NeedDelayLogin = 32;
    public const uint NetConnecting = 33;
    public const uint NetConnected = 34;
    public const uint NetUnreachable = 35; // No address could be reached
    public const uint NetClosed = 36;
    public const uint NetError = 37;
    public const uint NetSignal38 = 38;
    public const uint PreferencesParseError = 39;
    public const uint NetStateChanged = 40;
    public const uint GameSettingsRequest = 41;

    public const uint UIOpened = 42; // The screen
    public const uint UIClosed = 43; // The screen
    public const uint UIDisplayed = 44; // The screen
    public const uint UIHidden = 45; // The screen

    public const uint ClickAppHome = 54;
    public const uint ClickAppEscape = 55;
    public const uint SceneChanged = 56; // The scene's index
    public const uint TimeScaleChanged = 57;
    public const uint CameraRaycastChanged = 58; // Whether the board can be touched
}
