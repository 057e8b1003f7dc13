namespace Quillmoor;

/// <summary>Commands that change the player's record.</summary>
public static class GM_Logic
{
    private const int MoreCash = 500;
    private const int MoreDiamonds = 5000;
    private const int QuarterDay = 21600;
    private const int AlmostDay = 86390;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    [GMCommand("Videos on/off", "Switches the videos of the test network on or off", "videos")]
    public static string SwitchAdverts()
    {
        Player.adState = !Player.adState;
        return Player.adState ? "Videos are on" : "Videos are off";
    }

    [GMCommand("Cash +500", "Requests 500 cash from the server", "cash")]
    public static string AddCash()
    {
        var source = CommonFuncVOModel.Instance.GetVOByStaticKey(nameof(CommonFuncVOStatic.verifyCommon))!;
        Player.AddSpecCoin(MoreCash, source, nameof(StaticVO.staticValue));
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        return "Asked for 500";
    }

    [GMCommand("Diamonds +5000", "Gives 5000 diamonds", "diamonds")]
    public static string AddDiamonds() => $"{Player.diamond += MoreDiamonds} diamonds";

    [GMCommand("Videos seen +1", "Counts one more video as seen", "video")]
    public static string AddVideo() => AddVideos(1);

    [GMCommand("Videos seen +10", "Counts ten more videos as seen", "tenvideos")]
    public static string AddTenVideos() => AddVideos(10);

    [GMCommand("Time back", "Moves the first card's start six hours back and the diamond tree's by a day", "timeback")]
    public static string MoveTimeBack()
    {
        Player.beginTime_old -= QuarterDay;
        Player.diamondTreeTime = Math.Max(0, Player.diamondTreeTime - AlmostDay);
        return "Six hours, and a day for the tree";
    }

    [GMCommand("First card ends", "Ends the first card in ten seconds", "oldcard")]
    public static string EndOldCard()
    {
        Player.beginTime_old = ExchangeUtil.GetNowSeconds() - AlmostDay;
        return "Ten seconds are left";
    }

    /// <summary>Simulates the report of a purchase by the store.</summary>
    [GMCommand("Buy", "Buys the goods of a row in the IAP table. Value: id of the row, by default the first", "buy", 1)]
    public static object Buy(string[] values)
    {
        var wanted = values.FirstOrDefault(static value => value != "buy");
        var goods = wanted == null ? IAPVOModel.Instance.GetFirstVO() : IAPVOModel.Instance.GetVO(ConvertUtil.ToInt(wanted));
        if (goods == null)
            return "The IAP table has no row " + wanted;
        var order = Guid.NewGuid().ToString("N");
        var result = new Order(order, goods.text1);
        var purchase = new { orderId = order, productId = goods.debug_productId, purchaseToken = order };
        Channel.Current.CallBack.Receive("onBillingIapPurchased",
            JsonUtil.ToJson(new IapPurchaseData { purchaseData = JsonUtil.ToJson(purchase), packageName = AppConst.Instance.PackageName }));
        return result;
    }

    private static string AddVideos(int count)
    {
        Player.watchAdCount += count;
        Player.FlushAll();
        return $"{Player.watchAdCount} videos seen";
    }

    /// <summary>The result of the command. Its text changes when the purchase is delivered.</summary>
    private sealed class Order
    {
        private readonly string id;
        private string state;

        public Order(string id, string goods)
        {
            (this.id, state) = (id, $"{goods} waits for the server. It refuses unless its settings say ConfirmsPurchases");
            CtrlDispatcher.Instance.AddListener(CtrlMsg.IapDelivered, OnDelivered);
        }

        public override string ToString() => state;

        private void OnDelivered(PurchaseIAPItem delivered)
        {
            if (delivered.IAPItem?.order_id != id)
                return;
            state = $"Came: {delivered.IAPItem.count} x {delivered.IAPItem.name}";
            CtrlDispatcher.Instance.RemoveListener(CtrlMsg.IapDelivered, OnDelivered);
        }
    }
}
