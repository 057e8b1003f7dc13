namespace Quillmoor;

/// <summary>The player's account as the server last sent it: balances, switches, invitations, records.</summary>
public sealed class InfoModel : BaseModel
{
    public S2C_info_data info = new();

    public Basic? GetBasic() => info.basic;

    /// <summary>The server lets this player see cash.</summary>
    public bool IsGiftsOn => info.basic?.gifts_switch == true;

    public Invite? GetInvite() => info.invite;

    public InviteWakeup? GetInviteWakeup() => info.invite_wakeup;
}
