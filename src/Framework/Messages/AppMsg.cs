/*
 * Declares the messages that go through AppDispatcher, which calls the listeners inside Dispatch
 * and logs their exceptions, so the sender continues only after they have run. The listener tables
 * use the Msg object itself as the key, and BaseMsg does not override equality. A listener must
 * therefore be added with the field declared here, because another Msg with the same number is a
 * different key. The type argument fixes what Dispatch accepts and what a listener with a
 * parameter receives, while a listener without a parameter fits all of them.
 */
namespace Quillmoor;

/// <summary>Messages of the application, on <see cref="AppDispatcher"/>.</summary>
public static class AppMsg
{
    public static readonly Msg StartUpAppProcess = new(1);
    public static readonly Msg ApplicationQuit = new(2);
    public static readonly Msg ApplicationFocusOut = new(3);
    public static readonly Msg ApplicationPause = new(4);
    public static readonly Msg GamePause = new(5);
    public static readonly Msg GameResume = new(6);
    public static readonly Msg SwitchLanguage = new(7);
    public static readonly Msg AssetsInited = new(8);
    public static readonly Msg PermanentAssetsInited = new(9);
    public static readonly Msg LocalConfigParsed = new(10);
    public static readonly Msg ClientConfigParsed = new(11);
    public static readonly Msg ConfigParseError = new(12);
    public static readonly Msg GlobalStartUpEnd = new(13); // All managers and modules have started

    public static readonly Msg ShowLoadingUI = new(14);
    public static readonly Msg HideLoadingUI = new(15);
    public static readonly Msg<string> SetLoadingUIText = new(16);
    /// <summary>
    /// SendWithoutPayload would deliver 0 here, the default of int.
    /// </summary>
    public static readonly Msg<int> SetLoadingUIProgress = new(17); // Percent
    public static readonly Msg SetLoadingUIProgressComplete = new(18);
    public static readonly Msg<WaitRequest> ShowWaitingTimeout = new(19);
    public static readonly Msg ShowWaiting = new(20);
    public static readonly Msg HideWaiting = new(21);
    public static readonly Msg<string> ShowTips = new(22); // Shown by the game
    public static readonly Msg<DialogRequest> ShowDialog = new(23);
    public static readonly Msg<string> ShowToast = new(24); // Shown by the platform

    /// <summary>
    /// The numbers jump from 24 to 32. Delivery does not depend on them, so gaps have no effect on
    /// listeners.
    /// </summary>
    public static readonly Msg NeedDelayLogin = new(32);
    public static readonly Msg NetConnecting = new(33);
    public static readonly Msg NetConnected = new(34);
    public static readonly Msg NetUnreachable = new(35); // No server address could be reached
    public static readonly Msg NetClosed = new(36);
    public static readonly Msg NetError = new(37);
    public static readonly Msg NetSignal38 = new(38);
    public static readonly Msg PreferencesParseError = new(39);
    public static readonly Msg<NetStatus> NetStateChanged = new(40);
    public static readonly Msg GameSettingsRequest = new(41);

    public static readonly Msg<BaseUI> UIOpened = new(42);
    public static readonly Msg<BaseUI> UIClosed = new(43);
    public static readonly Msg<BaseUI> UIDisplayed = new(44);
    public static readonly Msg<BaseUI> UIHidden = new(45);

    public static readonly Msg ClickAppHome = new(54);
    public static readonly Msg ClickAppEscape = new(55);
    public static readonly Msg<int> SceneChanged = new(56); // Index of the new scene
    public static readonly Msg<float> TimeScaleChanged = new(57);
    /// <summary>
    /// SendWithoutPayload delivers false, so listeners would take it as a board that accepts no
    /// input.
    /// </summary>
    public static readonly Msg<bool> CameraRaycastChanged = new(58); // True if the board accepts input
}
