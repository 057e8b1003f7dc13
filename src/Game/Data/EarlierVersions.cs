namespace Quillmoor;

/// <summary>
/// Reads data that earlier builds have stored. They all have the version number 1.0.0, so each method names the last day on which builds wrote
/// such data. The class can be deleted from July 2027 on.
/// </summary>
public static class EarlierVersions
{
    /// <summary>Until 30 December 2026 the unconfirmed changes were in a separate file. The file is used until the server has a newer record.</summary>
    public static string UnconfirmedFile => LocalPaths.CacheFolder + "UnconfirmedPreferences.bytes";

    internal static UnconfirmedChanges? ReadUnconfirmed() => LocalFile.Read<UnconfirmedChanges>(UnconfirmedFile);

    /// <summary>Removes a short key. Until 30 December 2026 the player's key was the time of the first start, which is easy to guess.</summary>
    public static void RemoveShortKey(string setting, int length)
    {
        if (PrefsUtil.ReadString(setting).Length != length)
            PrefsUtil.DeleteKey(setting);
    }

    /// <summary>Adds the data that payments of earlier builds lack.</summary>
    public static void Complete(Payment payment)
    {
        // Until 30 December 2026 the kind of an order was part of its name.
        payment.kind ??= payment switch
        {
            { name: nameof(Preferences.cardData_old) } => OrderKind.StarterCard.Name,
            { order: null } => null,
            _ => payment.name.StartsWith(nameof(Preferences.card_VellDic), StringComparison.Ordinal) ? OrderKind.CashCard.Name : OrderKind.Exchange.Name,
        };
        // Until 31 December 2026 requests were stored without a time. They get the time at which the player last played.
        payment.body?.TryAdd(nameof(BookedData.time), PlayerDataMgr.Instance.lastOnline_timestamp);
    }

    /// <summary>Until 31 December 2026 cards were stored without their price. Copies it from the record of the same exchange.</summary>
    public static void Complete(Preferences record)
    {
        foreach (var card in record.card_VellDic.Values.Where(static card => card is { status: > 0, price: 0 }))
            card.price = record.exchangeRecord_Common.Find(order => order.exchangeTime == card.exchangeTime)?.amount ?? 0;
    }
}
