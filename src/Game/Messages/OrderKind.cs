using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// Kind of an order that changes more than the balances, with the data for its effect. The effect is registered with
/// <see cref="Payments.OnPaid{T}(OrderKind{T}, Action{T})"/>.
/// </summary>
public class OrderKind<T>(string name) where T : notnull
{
    /// <summary>Name of the kind. It is stored with open orders, so it must not change.</summary>
    public string Name => name;

    public OrderEffect With(T order) => new(name, JsonUtil.ToJsonObject(order));
}

/// <summary>Kind of an order without data.</summary>
public sealed class OrderKind(string name) : OrderKind<ValueTuple>(name)
{
    public static readonly OrderKind<ExchangeOrder> Exchange = new(nameof(Exchange));
    public static readonly OrderKind<ExchangeOrder> CashCard = new(nameof(CashCard));
    public static readonly OrderKind StarterCard = new(nameof(StarterCard));
    public static readonly OrderKind SpecCoinRedeem = new(nameof(SpecCoinRedeem));

    public static implicit operator OrderEffect(OrderKind kind) => new(kind.Name, null);
}

public sealed record OrderEffect(string Kind, JsonObject? Order);
