namespace Quillmoor.Protocol;

/// <summary>What every message on the connection carries. The class name is the name on the wire.</summary>
public class BaseJsonProto
{
    public long id;
    public string? type;

    public static implicit operator bool(BaseJsonProto? proto) => proto is not null;
}

public class BaseC2SJsonProto : BaseJsonProto;

public class BaseS2CJsonProto : BaseJsonProto
{
    public string? err;

    private string? rawJson;

    public string? GetRawJson() => rawJson;

    public void SetRawJson(string? text) => rawJson = text;
}

/// <summary>A request with its body.</summary>
public abstract class C2SJsonProto<T> : BaseC2SJsonProto
{
    public T? data;

    protected C2SJsonProto() => type = GetType().Name;
}

/// <summary>An answer or a push with its body.</summary>
public abstract class S2CJsonProto<T> : BaseS2CJsonProto
{
    public T? data;

    protected S2CJsonProto() => type = GetType().Name;
}
