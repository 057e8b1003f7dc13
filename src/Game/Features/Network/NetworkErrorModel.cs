namespace Quillmoor;

/// <summary>The player's last choice on the network error screen.</summary>
public sealed class NetworkErrorModel : BaseModel
{
    /// <summary>True if the player is not asked again.</summary>
    public bool isShown;

    /// <summary>True to reconnect, false to play without the server.</summary>
    public bool isRetryChosen = true;
}
