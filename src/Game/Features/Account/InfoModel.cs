namespace Quillmoor;

/// <summary>The latest account data from the server: balances, switches, invitations, records.</summary>
public sealed class InfoModel : BaseModel
{
    public S2C_info_data info = new();

    public Basic? GetBasic() => info.basic;

    public Invite? GetInvite() => info.invite;

    public InviteWakeup? GetInviteWakeup() => info.invite_wakeup;
}
