namespace Quillmoor;

/// <summary>Where the connection to the game server stands.</summary>
public enum NetStatus : byte
{
    None,
    NoNetwork,
    Connecting,
    Connected,
    Closed,
    Exception,
    Logining,
    LoginSuccess,
    LoginFailed_MustDelay,
    SendLoginError,
    PreferencesParseError,
    ConfigParseError,
}
