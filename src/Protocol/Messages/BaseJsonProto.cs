namespace Quillmoor.Protocol;

/// <summary>The base class of all messages. The name of the class is the message's type.</summary>
public class BaseJsonProto
{
    public long id;
    public string? type;

    public static implicit operator bool(BaseJsonProto? proto) => proto is not null;
}

public class BaseC2SJsonProto : BaseJsonProto;

public class BaseS2CJsonProto : BaseJsonProto
{
    /// <summary>The reason for a refusal, which the player reads. Null or empty if the request has succeeded.</summary>
    public string? err;

    /// <summary>A value of <see cref="RefusalCode"/>, or null for an ordinary refusal.</summary>
    public string? code;

    private string? rawJson;

    public string? GetRawJson() => rawJson;

    public void SetRawJson(string? text) => rawJson = text;
}

/// <summary>A request with a body.</summary>
public abstract class C2SJsonProto<T> : BaseC2SJsonProto
{
    public T? data;

    protected C2SJsonProto() => type = GetType().Name;
}

/// <summary>A request that pays something or charges a price. The server processes each name only once, even if the request arrives several times.</summary>
public interface IBookedOnce
{
    /// <summary>Sets the name of the payment and the time of the request.</summary>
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
    /// <summary>The name of the payment.</summary>
    public string? detail;

    /// <summary>Time of the request in Unix seconds. The request may be sent later, because the connection was lost.</summary>
    public long? time;
}

/// <summary>An answer or a notification with a body.</summary>
public abstract class S2CJsonProto<T> : BaseS2CJsonProto
{
    public T? data;

    protected S2CJsonProto() => type = GetType().Name;
}

/// <summary>Values of <see cref="BaseS2CJsonProto.code"/>.</summary>
public static class RefusalCode
{
    /// <summary>An error of the server. Nothing has changed, and the same request may succeed later.</summary>
    public const string ServerFault = "server_fault";
}
