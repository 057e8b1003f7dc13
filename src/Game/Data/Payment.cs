using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>Something won or ordered. Diamonds belong to the player's record; all else is a request that the server books once under its name.</summary>
public sealed class Payment
{
    public string name = "";
    public float diamonds;
    public string? request;
    public JsonObject? body;

    /// <summary>The <see cref="OrderKind"/> of an order that brings more than a balance, and what has to be known for it.</summary>
    public string? kind;
    public JsonObject? order;

    /// <summary>All that it brings is there. It is asked again only for a server that could not store it.</summary>
    public bool isSettled;

    internal double Coins => request == nameof(C2S_update_spec_coin) ? (double?)body?[nameof(C2S_update_spec_coin_data.change)] ?? 0 : 0;

    internal bool IsDue { get; set; }

    internal bool IsAsked { get; set; }

    /// <summary>It was asked before, and the answer is lost.</summary>
    internal bool MayBeBooked { get; set; }

    /// <summary>The player who ordered it still waits. After a new start nobody does.</summary>
    internal Waiting? Waiting { get; set; }

    public static Payment Of(float diamonds) => new() { name = NewName(), diamonds = diamonds };

    /// <param name="name">Equal names are one payment, whoever asks for it. Without one the payment stands for itself.</param>
    public static Payment Of(IBookedOnce request, string? name = null)
    {
        name ??= NewName();
        request.Stamp(name, TimeMgr.Instance.GetServerTimestamp());
        var message = JsonUtil.ToJsonObject(request)!;
        return new() { name = name, request = (string?)message["type"], body = message["data"]!.DeepClone().AsObject() };
    }

    internal BaseC2SJsonProto CreateRequest() =>
        (BaseC2SJsonProto)JsonUtil.FromJson(new JsonObject { ["data"] = body!.DeepClone() }.ToJsonString(), ProtoRegistry.Requests[request!])!;

    private static string NewName() => Guid.NewGuid().ToString("N");
}

/// <summary>Who waits for an order.</summary>
/// <param name="Ended">Hears null, or why the server refuses.</param>
/// <param name="TellsRefusal">False where it shows the refusal itself.</param>
internal sealed record Waiting(Action<string?>? Ended, bool TellsRefusal);
