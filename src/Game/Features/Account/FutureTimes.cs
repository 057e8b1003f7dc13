namespace Quillmoor;

/// <summary>
/// What has begun while the clock was ahead lies in the future once that is put right, and the player would wait until then. It begins now.
/// </summary>
internal static class FutureTimes
{
    /// <summary>The clocks of game and server may differ by some seconds.</summary>
    private const int Tolerance = 60;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static void Mend()
    {
        var (record, now) = (Player.GetPreferences(), ExchangeUtil.GetNowSeconds());
        Keep(nameof(record.diamondTreeTime), Pull(ref record.diamondTreeTime));
        Keep(nameof(record.beginTime_old), Pull(ref record.beginTime_old));
        Keep(nameof(record.offline_timestamp), Pull(ref record.offline_timestamp));
        Keep(nameof(record.lastOnline_timestamp), Pull(ref record.lastOnline_timestamp));
        Keep(nameof(record.lastRedeemTitleTime), Pull(ref record.lastRedeemTitleTime));
        Keep(nameof(record.cardData_old), PullCard(record.cardData_old));
        Keep(nameof(record.card_VellDic), record.card_VellDic.Values.Count(PullCard) > 0);
        Keep(nameof(record.exchangeRecord_Common), record.exchangeRecord_Common.Count(order => Pull(ref order.exchangeTime)) > 0);
        Keep(nameof(record.record_Diamonds), record.record_Diamonds.Count(order => Pull(ref order.exchangeTime)) > 0);
        Keep(nameof(record.netTimers), record.netTimers.Values.Count(timer => Pull(ref timer.startTimeStamp)) > 0);

        bool Pull(ref long begin)
        {
            if (begin <= now + Tolerance)
                return false;
            begin = now;
            return true;
        }

        bool PullCard(CardData card) => Pull(ref card.statusTme) | Pull(ref card.exchangeTime);
    }

    private static void Keep(string name, bool hasChanged)
    {
        if (hasChanged)
            Player.SaveField(name);
    }
}
