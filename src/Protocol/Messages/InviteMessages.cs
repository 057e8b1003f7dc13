/*
 * Defines three invitation requests and their answers. The requests are booked, so Stamp gives
 * each a payment name and a time, and creates the body if none is set.
 */
namespace Quillmoor.Protocol;

public sealed class C2S_invited : BookedC2SJsonProto<C2S_invited_data>;

public sealed class C2S_invited_data : BookedData
{
    /// <summary>
    /// Stamp does not set this, so a body that Stamp created has null here until the caller fills
    /// it.
    /// </summary>
    public string? code;
}

public sealed class S2C_invited : S2CJsonProto<S2C_invited_data>;

public sealed class S2C_invited_data
{
    public int invited;
    public int credit;
}

public sealed class C2S_invite_wakeup : BookedC2SJsonProto<C2S_invite_wakeup_data>;

public sealed class C2S_invite_wakeup_data : BookedData;

public sealed class S2C_invite_wakeup : S2CJsonProto<S2C_invite_wakeup_data>;

public sealed class S2C_invite_wakeup_data;

public sealed class C2S_invite_wakeup_collect : BookedC2SJsonProto<C2S_invite_wakeup_collect_data>;

public sealed class C2S_invite_wakeup_collect_data : BookedData;

public sealed class S2C_invite_wakeup_collect : S2CJsonProto<S2C_invite_wakeup_collect_data>;

public sealed class S2C_invite_wakeup_collect_data;
