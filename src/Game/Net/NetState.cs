namespace Quillmoor;

/// <summary>Login state of the player.</summary>
public sealed class NetState : Singleton<NetState>
{
    /// <summary>True while requests can be sent: the game is connected and logged in.</summary>
    public static bool IsOnline => WSNetMgr.Instance.IsOnline;

    public bool IsLoggedIn { get; set; }

    public bool IsMainSceneShown { get; set; }

    public static bool IsGamePaused => GameMgr.Instance.IsPaused;

    public bool ReconnectUIAllowed { get; set; } = true;
}
