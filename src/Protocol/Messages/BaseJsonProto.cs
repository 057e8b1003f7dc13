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
    /// <summary>Why the server refuses, for the player to read.</summary>
    public string? err;

    /// <summary>Tells the game what kind of refusal it is; without one it is a plain no.</summary>
    public string? code;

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

/// <summary>A request that pays or takes something. It has a name, under which the server books it once, however often it comes.</summary>
public interface IBookedOnce
{
    /// <param name="time">When the player asked.</param>
    void Stamp(string name, long time);
}

public abstract class BookedC2SJsonProto<T> : C2SJsonProto<T>, IBookedOnce where T : BookedData, new()
{
    void IBookedOnce.Stamp(string name, long time)
    {
        data ??= new();
        (data.detail, data.time) = (name, time);
    }
}

public abstract class BookedData
{
    /// <summary>The name.</summary>
    public string? detail;

    /// <summary>When the player asked, in seconds. The request may have waited for the connection since.</summary>
    public long? time;
}

/// <summary>An answer or a push with its body.</summary>
public abstract class S2CJsonProto<T> : BaseS2CJsonProto
{
    public T? data;

    protected S2CJsonProto() => type = GetType().Name;
}

/// <summary>What <see cref="BaseS2CJsonProto.code"/> may say.</summary>
public static class RefusalCode
{
    /// <summary>A fault of the server's own. Nothing was booked, and the same request may succeed later.</summary>
    public const string ServerFault = "server_fault";
}
