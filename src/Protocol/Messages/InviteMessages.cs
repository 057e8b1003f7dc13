namespace Quillmoor.Protocol;

public sealed class C2S_invited : C2SJsonProto<C2S_invited_data>;

public sealed class C2S_invited_data
{
    public string? code;
    public string? detail;
}

public sealed class S2C_invited : S2CJsonProto<S2C_invited_data>;

public sealed class S2C_invited_data
{
    public int invited;
    public int credit;
}

public sealed class C2S_invite_wakeup : C2SJsonProto<C2S_invite_wakeup_data>;

public sealed class C2S_invite_wakeup_data;

public sealed class S2C_invite_wakeup : S2CJsonProto<S2C_invite_wakeup_data>;

public sealed class S2C_invite_wakeup_data;

public sealed class C2S_invite_wakeup_collect : C2SJsonProto<C2S_invite_wakeup_collect_data>;

public sealed class C2S_invite_wakeup_collect_data
{
    public string? detail;
}

public sealed class S2C_invite_wakeup_collect : S2CJsonProto<S2C_invite_wakeup_collect_data>;

public sealed class S2C_invite_wakeup_collect_data;
