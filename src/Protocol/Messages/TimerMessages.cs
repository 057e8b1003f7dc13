namespace Quillmoor.Protocol;

public sealed class C2S_push : C2SJsonProto<C2S_push_data>
{
    public C2S_push() => data = new();
}

public sealed class C2S_push_data
{
    public string? type;
    public string? content;
    public string? title;
    public int start;

    // Null if there is no end. A server would treat 0 as a time in 1970.
    public int? end;
    public int? interval;
}

public sealed class S2C_push : S2CJsonProto<object>;

public sealed class C2S_clear_push : C2SJsonProto<C2S_clear_push_data>
{
    public C2S_clear_push() => data = new();
}

public sealed class C2S_clear_push_data
{
    public List<string> types = [];
}

public sealed class C2S_broadcast : C2SJsonProto<C2S_broadcast_data>;

public sealed class C2S_broadcast_data
{
    public BroadcastMsg? msg;
}

public sealed class BroadcastMsg
{
    public string? def;
    public string? FR;
    public string? BR;
}

public sealed class S2C_broadcast : S2CJsonProto<S2C_broadcast_data>;

public sealed class S2C_broadcast_data
{
    public int pri;
    public BroadcastMsg? msg;
    public string? pg;
}

public sealed class C2S_timer_add : C2SJsonProto<C2S_timer_add_data>
{
    public C2S_timer_add() => data = new();
}

public sealed class C2S_timer_add_data
{
    public string? id;
    public int timeout;
    public TimerCallBackData? data;
}

public sealed class TimerCallBackData
{
    public string? tag;
    public object? data;
}

public sealed class S2C_timer_add : S2CJsonProto<S2C_timer_add_data>;

public sealed class S2C_timer_add_data
{
    public int timer_cnt;
}

public sealed class C2S_timer_del : C2SJsonProto<C2S_timer_del_data>
{
    public C2S_timer_del() => data = new();
}

public sealed class C2S_timer_del_data
{
    public List<string>? ids;
}

public sealed class S2C_timer_del : S2CJsonProto<S2C_timer_del_data>;

public sealed class S2C_timer_del_data
{
    public int timer_cnt;
}

public sealed class C2S_timer_sync : C2SJsonProto<C2S_timer_sync_data>
{
    public C2S_timer_sync() => data = new();
}

public sealed class C2S_timer_sync_data
{
    public List<string>? ids;
}

public sealed class S2C_timer_sync : S2CJsonProto<S2C_timer_sync_data>;

public sealed class S2C_timer_sync_data
{
    public int min_timeout;
    public int max_count;
    public List<TimerData>? timers;
}

public sealed class TimerData
{
    public string? id;
    public int timeout;
    public int elapsed;
    public TimerCallBackData? data;
}

public sealed class S2C_timer_out : S2CJsonProto<S2C_timer_out_data>;

public sealed class S2C_timer_out_data
{
    public string? id;
    public int timeout;
    public TimerCallBackData? data;
}
