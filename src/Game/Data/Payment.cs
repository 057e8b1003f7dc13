using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>Something won or ordered. Diamonds belong to the player's record; all else is a request that the server books once under its name.</summary>
public sealed class Payment
{
    public string name = "";
    public float diamonds;
    public string? request;
    public JsonObject? body;

    /// <summary>What the player gets for it.</summary>
    public ExchangeData_Common? order;

    internal float Coins => (float?)body?[nameof(C2S_update_spec_coin_data.change)] ?? 0;

    internal bool IsDue { get; set; }

    internal bool IsAsked { get; set; }

    /// <summary>False where whoever ordered shows the refusal himself.</summary>
    internal bool TellsRefusal { get; set; } = true;

    /// <summary>Hears null, or why the server refuses. After a new start nobody is left to hear it.</summary>
    internal Action<string?>? Settled { get; set; }

    public static Payment Of(float diamonds) => new() { name = NewName(), diamonds = diamonds };

    /// <param name="name">Equal names are one payment, whoever asks for it. Without one the payment stands for itself.</param>
    public static Payment Of(BaseC2SJsonProto request, string? name = null)
    {
        name ??= NewName();
        var body = JsonUtil.ToJsonObject(request)!["data"]!.DeepClone().AsObject();
        body[nameof(C2S_update_spec_coin_data.detail)] = name;
        return new() { name = name, request = request.type, body = body };
    }

    internal BaseC2SJsonProto CreateRequest() =>
        (BaseC2SJsonProto)JsonUtil.FromJson(new JsonObject { ["data"] = body!.DeepClone() }.ToJsonString(), ProtoRegistry.Requests[request!])!;

    private static string NewName() => Guid.NewGuid().ToString("N");
}
