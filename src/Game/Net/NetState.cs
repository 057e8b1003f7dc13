namespace Quillmoor;

/// <summary>Whether the player is logged in, and what that allows.</summary>
public sealed class NetState : Singleton<NetState>
{
    /// <summary>Connected and logged in, so that requests can be sent.</summary>
    public static bool IsOnline => WSNetMgr.Instance.IsOnline;

    public bool IsLoggedIn { get; set; }

    public bool IsMainSceneShown { get; set; }

    public static bool IsGamePaused => GameMgr.Instance.IsPaused;

    public bool ReconnectUIAllowed { get; set; } = true;
}
