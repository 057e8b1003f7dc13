namespace Quillmoor.Protocol;

public sealed class C2S_heartbeat : C2SJsonProto<C2S_heartbeat_data>;

public sealed class C2S_heartbeat_data;

public sealed class S2C_heartbeat : S2CJsonProto<S2C_heartbeat_data>;

public sealed class S2C_heartbeat_data
{
    public int time;
}
