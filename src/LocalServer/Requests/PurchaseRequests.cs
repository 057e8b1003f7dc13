using System.Text.Json;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Simulated purchases. The server stores a confirmed item until the game has delivered it.</summary>
internal static class PurchaseRequests
{
    private const int Confirmed = 200;
    private const int RefusedForGood = -1;
    private const int MaxIdLength = 200;
    private const int MaxItems = 50;

    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_iap_verify_token_data>(Verify);
        table.Add<C2S_consume_IAP_item_data>(Consume);
    }

    private static S2C_iap_verify_token_data Verify(Call call, C2S_iap_verify_token_data data)
    {
        var purchase = ReadPurchase(data.purchaseData);
        var answer = new S2C_iap_verify_token_data { status = RefusedForGood, purchase_token = Text("purchaseToken") };
        if (!call.Settings.ConfirmsPurchases || Text("productId") is not { } product || Text("orderId") is not { } order)
            return answer;
        var items = call.Player.Purchases;
        Call.Require(items.Count < MaxItems, call.Errors.AlreadyClaimed);
        if (!call.IsRepeated(order))
        {
            items.Add(new IAPItem { platform = "local", id = product, order_id = order, name = product, count = 1, start_time = call.Seconds });
            call.NoteChange(call.Player, "IAP_items");
        }
        answer.status = Confirmed;
        return answer;

        string? Text(string name) =>
            purchase?[name] is JsonValue value && value.TryGetValue(out string? text) && text.Length is > 0 and <= MaxIdLength ? text : null;
    }

    /// <summary>
    /// Removes delivered items. Notifies the game only of a change, because the game consumes its items again after each notification.
    /// </summary>
    private static S2C_consume_IAP_item_data Consume(Call call, C2S_consume_IAP_item_data data)
    {
        if (call.Player.Purchases.Find(item => item.order_id == data.order_id) is { } item)
        {
            item.count -= Math.Max(1, data.count);
            if (item.count <= 0)
                call.Player.Purchases.Remove(item);
            call.NoteChange(call.Player, "IAP_items");
        }
        return new S2C_consume_IAP_item_data { productId = data.productId, count = data.count };
    }

    private static JsonObject? ReadPurchase(string? text)
    {
        try
        {
            return JsonUtil.ParseJsonObject(text ?? "");
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
