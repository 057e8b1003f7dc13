namespace Quillmoor;

/// <summary>Enables or disables the startup popups.</summary>
public sealed class PopupSwitches : Singleton<PopupSwitches>
{
    public bool CheckIn { get; set; } = true;

    public bool Offline { get; set; } = true;

    public bool Referral { get; set; } = true;

    public bool Raffle { get; set; } = true;
}
