using System.Text.Json;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>No store stands behind this server, so that no purchase is ever confirmed.</summary>
internal static class PurchaseRequests
{
    private const int RefusedForGood = -1;

    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_iap_verify_token_data>((_, data) =>
            new S2C_iap_verify_token_data { status = RefusedForGood, purchase_token = FindToken(data.purchaseData) });
        table.Add<C2S_consume_IAP_item_data>((_, data) => new S2C_consume_IAP_item_data { productId = data.productId, count = data.count });
    }

    private static string? FindToken(string? purchase)
    {
        try
        {
            return JsonUtil.ParseJsonObject(purchase ?? "")?["purchaseToken"]?.GetValue<string>();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}
