using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// What an order brings beside the balances, with what has to be known for it. <see cref="Payments.OnPaid{T}(OrderKind{T}, Action{T})"/> does it.
/// </summary>
public class OrderKind<T>(string name) where T : notnull
{
    /// <summary>Open orders are stored with it.</summary>
    public string Name => name;

    public OrderEffect With(T order) => new(name, JsonUtil.ToJsonObject(order));
}

/// <summary>A kind that says everything by its name.</summary>
public sealed class OrderKind(string name) : OrderKind<ValueTuple>(name)
{
    public static readonly OrderKind<ExchangeOrder> Exchange = new(nameof(Exchange));
    public static readonly OrderKind<ExchangeOrder> CashCard = new(nameof(CashCard));
    public static readonly OrderKind StarterCard = new(nameof(StarterCard));
    public static readonly OrderKind SpecCoinRedeem = new(nameof(SpecCoinRedeem));

    public static implicit operator OrderEffect(OrderKind kind) => new(kind.Name, null);
}

public sealed record OrderEffect(string Kind, JsonObject? Order);
