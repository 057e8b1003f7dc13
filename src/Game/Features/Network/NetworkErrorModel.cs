namespace Quillmoor;

/// <summary>What the player chose when something needed the server and it was not there.</summary>
public sealed class NetworkErrorModel : BaseModel
{
    /// <summary>Nobody is asked again once it is set.</summary>
    public bool isShown;

    /// <summary>The player wants to connect again; else to go on without the server.</summary>
    public bool isRetryChosen = true;
}
