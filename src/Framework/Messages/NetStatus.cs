namespace Quillmoor;

/// <summary>State of the connection to the game server.</summary>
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
