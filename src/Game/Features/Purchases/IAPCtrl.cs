using static Quillmoor.PrefsKeyConst;

namespace Quillmoor;

/// <summary>
/// Processes purchases: the store reports one, the server verifies it, the game delivers the goods. Each step is stored, so that a restart
/// neither loses a purchase nor delivers it twice.
/// </summary>
public sealed class IAPCtrl : BaseCtrl
{
    private const string Goods = "Goods";
    private const string GoodsPrefix = "iap_";
    private const int Confirmed = 200;
    private const int RefusedForGood = -1;

    private readonly ProductDetailsData productDetails = new();
    private readonly Dictionary<string, IAPVO> productsByStoreId = [];
    private bool hasCatalogue;

    /// <summary>Purchases that the server has not verified yet, by their token.</summary>
    private Dictionary<string, IapPurchaseData> uncheckedOrders = [];

    /// <summary>Ids of delivered orders, until the server has removed them.</summary>
    private List<string> shippedOrders = [];

    public static IAPCtrl Instance => ModuleMgr.GetCtrl<IAPCtrl>();

    /// <summary>The player's purchases, or null before the server has sent them.</summary>
    public static List<IAPItem>? Items => Model<InfoModel>().info.basic?.IAP_items;

    /// <summary>Ids of the consumable products.</summary>
    public IEnumerable<int> GoodsIds => productsByStoreId.Values.Where(static product => product.productType == Goods).Select(static product => product.id);

    public static int GetCount(int productId) => IAPVOModel.Instance.GetVO(productId)?.count ?? 0;

    public static string? GetPriceText(string storeId) => Channel.Current.GetBillingProductOriginalPrice(storeId);

    public IAPVO? GetProduct(string storeId) => productsByStoreId.GetValueOrDefault(storeId);

    public static IAPItem? GetIAPItem(string id) => Items?.Find(item => item.id == id);

    /// <summary>Returns true if the player has enough login days or cash for an offer and lives in a country that has it.</summary>
    public static bool CheckCountryAndProgress(int days, float cash) =>
        Model<LoginModel>().data is { ip_country: not ("BR" or "CA") } login
        && (login.login_days >= days || (Model<InfoModel>().info.basic?.SPEC_COIN?.PP ?? 0) >= cash);

    /// <summary>Reads the stored steps early, because the server may send purchases before the catalogue is ready.</summary>
    protected override void OnInit()
    {
        uncheckedOrders = PrefsUtil.ReadObject<Dictionary<string, IapPurchaseData>>(IAPCtrl_uncheckedSdkGoodOrderDict) ?? [];
        shippedOrders = PrefsUtil.ReadObject<List<string>>(IAPCtrl_shippedIapGoodOrders) ?? [];
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, BuildCatalogue);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, OnReLogin);
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, DeliverItems);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.BillingPurchasesResult, OnStoreResult);
        ChannelDispatcher.Instance.AddListener(ChannelMsg.BillingIapPurchased, OnBillingIapPurchased);
    }

    protected override void AddServerListeners()
    {
        WSNetDispatcher.Instance.AddListener<S2C_iap_verify_token>(OnIapVerified);
        WSNetDispatcher.Instance.AddListener<S2C_consume_IAP_item>(OnConsumed);
    }

    private static void OnStoreResult(int code)
    {
        if (code != 0)
            AppFacade.HideWaiting();
    }

    private static void OnConsumed(S2C_consume_IAP_item answer) =>
        ChannelMgr.Instance.SendEvent(answer.data is { status: 0 } ? EventNames.IAPGoods_succeed : EventNames.IAPGoods_err);

    private static void SendVerify(IapPurchaseData? purchase)
    {
        if (purchase == null)
        {
            LogUtil.Log("[IAPCtrl]OnBillingIapPurchased: iapPurchaseData is null");
            return;
        }
        var request = new C2S_iap_verify_token
        {
            data = new() { purchaseData = purchase.purchaseData, dataSignature = purchase.dataSignature, packageName = purchase.packageName },
        };
        if (WSNetMgr.Instance.Send(request))
            UserSessionCtrl.CountEvent(EventNames.newbyear_iap_game_verify_request);
    }

    private void BuildCatalogue()
    {
        productsByStoreId.Clear();
        foreach (var product in IAPVOModel.Instance.GetVOList())
            productsByStoreId[Channel.IsRelease ? product.productId : product.debug_productId] = product;
        productDetails.iap_list = [.. productsByStoreId.Where(static product => product.Value.productType == Goods).Select(static product => product.Key)];
        hasCatalogue = productDetails.iap_list.Count > 0;
        if (!hasCatalogue)
            return;
        Channel.Current.QueryBillingProductDetails(productDetails);
        Resume();
    }

    private void OnReLogin()
    {
        if (hasCatalogue && Channel.Current.IsBillingInitSuccess())
            Resume();
        else
            BuildCatalogue();
    }

    /// <summary>Continues all unfinished purchases.</summary>
    private void Resume()
    {
        foreach (var purchase in uncheckedOrders.Values.ToArray())
            SendVerify(purchase);
        ForgetConsumed();
        DeliverItems();
    }

    private void ForgetConsumed()
    {
        if (Items is { } items && shippedOrders.RemoveAll(order => !items.Exists(item => item.order_id == order)) > 0)
            PrefsUtil.WriteObject(IAPCtrl_shippedIapGoodOrders, shippedOrders);
    }

    private void OnBillingIapPurchased(IapPurchaseData? purchase)
    {
        UserSessionCtrl.CountEvent(EventNames.newbyear_iap_game_verify_start);
        if (purchase != null && JsonUtil.FromJson<PurchaseData>(purchase.purchaseData ?? "{}")?.purchaseToken is { Length: > 0 } token)
        {
            uncheckedOrders[token] = purchase;
            PrefsUtil.WriteObject(IAPCtrl_uncheckedSdkGoodOrderDict, uncheckedOrders);
        }
        SendVerify(purchase);
    }

    /// <summary>Ends the verification if the purchase is confirmed or refused. After any other status it is repeated at the next login.</summary>
    private void OnIapVerified(S2C_iap_verify_token answer)
    {
        var status = answer.data?.status ?? 0;
        if (status is Confirmed or RefusedForGood && uncheckedOrders.Remove(answer.data!.purchase_token ?? ""))
            PrefsUtil.WriteObject(IAPCtrl_uncheckedSdkGoodOrderDict, uncheckedOrders);
        if (status == Confirmed)
        {
            UserSessionCtrl.CountEvent(EventNames.newbyear_iap_game_verify_respond_ok);
            return;
        }
        AppFacade.HideWaiting();
        if (status == RefusedForGood)
            CommonUtil.Instance.ShowTips(LangueText.GetText("The purchase was refused. Nothing was paid"));
    }

    /// <summary>Delivers consumable goods. Waits for the catalogue, which is ready in the lobby.</summary>
    private void DeliverItems()
    {
        if (!hasCatalogue)
            return;
        foreach (var item in Items?.Where(static item => item.count > 0 && item.id?.StartsWith(GoodsPrefix, StringComparison.Ordinal) == true).ToArray() ?? [])
        {
            AppFacade.HideWaiting();
            Deliver(item);
            WSNetMgr.Instance.Send(new C2S_consume_IAP_item { data = new() { order_id = item.order_id, count = item.count } });
        }
    }

    private void Deliver(IAPItem item)
    {
        if (shippedOrders.Contains(item.order_id ?? ""))
            return;
        shippedOrders.Add(item.order_id ?? "");
        PrefsUtil.WriteObject(IAPCtrl_shippedIapGoodOrders, shippedOrders);
        CtrlDispatcher.Dispatch(CtrlMsg.IapDelivered, new PurchaseIAPItem { status = true, IAPItem = item });
        var name = LangueText.GetText(GetProduct(item.id!)?.text1 ?? item.name ?? item.id!);
        CommonUtil.Instance.ShowTips(LangueText.GetText("Delivered: {0}. Play money: nothing was paid").Replace("{0}", name, StringComparison.Ordinal));
    }
}
