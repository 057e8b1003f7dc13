namespace Quillmoor;

/// <summary>Whether the player is logged in, and what that allows.</summary>
public sealed class NetState : Singleton<NetState>
{
    public bool IsLoggedIn { get; set; }

    public bool IsMainSceneShown { get; set; }

    public bool IsGamePaused { get; set; }

    public bool ReconnectUIAllowed { get; set; } = true;
}
