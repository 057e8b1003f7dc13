using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>The steps of a payment.</summary>
public enum PaymentState
{
    /// <summary>The player has won the reward. Its animation still runs.</summary>
    Flying,

    /// <summary>The animation has ended, or the player has placed an order. The request is sent as soon as there is a connection.</summary>
    Due,

    /// <summary>Sent for the first time.</summary>
    Asked,

    /// <summary>Sent, but the answer is lost. The server may have processed the request. The request is sent again after the next login.</summary>
    Unclear,

    /// <summary>Sent again after a lost answer.</summary>
    AskedAgain,

    /// <summary>Processed by the server. The payment is kept until the server has saved it.</summary>
    Booked,
}

/// <summary>
/// A reward that the player has won, or an order. Diamonds are part of the player's record. Everything else is a request. The server processes each
/// payment name only once.
/// </summary>
public sealed class Payment
{
    public string name = "";
    public float diamonds;
    public string? request;
    public JsonObject? body;

    /// <summary>The <see cref="OrderKind"/> of an order that changes more than the balances, and the data for its effect.</summary>
    public string? kind;
    public JsonObject? order;

    /// <summary>True if the player has received everything. The request may still be sent again if the server could not save it.</summary>
    public bool isSettled;

    internal PaymentState State { get; set; }

    /// <summary>The change of the cash balance.</summary>
    internal double Cash => request == nameof(C2S_update_spec_coin) && (string?)body?[nameof(C2S_update_spec_coin_data.type)] is null or "PP"
        ? (double?)body?[nameof(C2S_update_spec_coin_data.change)] ?? 0
        : 0;

    /// <summary>Number of the last request for this payment, or -1 before the first one.</summary>
    internal long RequestId { get; set; } = -1;

    /// <summary>True if <see cref="PlayerDataMgr.PPCoin"/> contains this payment.</summary>
    internal bool IsTold { get; set; }

    /// <summary>True if the request waits for the connection or for the answers to older requests.</summary>
    internal bool IsQueued { get; set; }

    internal bool IsAsked => State is PaymentState.Asked or PaymentState.AskedAgain;

    /// <summary>True if the server's balance may contain this payment.</summary>
    internal bool MayBeBooked => State is PaymentState.Unclear or PaymentState.AskedAgain;

    /// <summary>The screen that shows the reward. If it closes before the animation starts, the reward is paid at once.</summary>
    internal BaseUI? Screen { get; private set; }

    /// <summary>The screen that waits for the order. Null after a restart.</summary>
    internal Waiting? Waiting { get; set; }

    public static Payment Of(float diamonds) => new() { name = NewName(), diamonds = diamonds };

    /// <param name="name">The server processes each name only once. By default the name is random.</param>
    public static Payment Of(IBookedOnce request, string? name = null)
    {
        name ??= NewName();
        request.Stamp(name, TimeMgr.Instance.GetServerTimestamp());
        var message = JsonUtil.ToJsonObject(request)!;
        return new() { name = name, request = (string?)message["type"], body = message["data"]!.DeepClone().AsObject() };
    }

    /// <summary>Sets the screen that shows the reward before its animation starts.</summary>
    public Payment ShownBy(BaseUI? screen)
    {
        Screen = screen;
        return this;
    }

    internal BaseC2SJsonProto CreateRequest() =>
        (BaseC2SJsonProto)JsonUtil.FromJson(new JsonObject { ["data"] = body!.DeepClone() }.ToJsonString(), ProtoRegistry.Requests[request!])!;

    private static string NewName() => Guid.NewGuid().ToString("N");
}

/// <summary>A screen that waits for an order.</summary>
/// <param name="Ended">Gets null, or the reason if the server refuses.</param>
/// <param name="TellsRefusal">False if <paramref name="Ended"/> shows the refusal itself.</param>
internal sealed record Waiting(Action<string?>? Ended, bool TellsRefusal);
