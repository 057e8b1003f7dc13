using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PurchaseTests : IDisposable
{
    private readonly List<string> delivered = [];
    private readonly List<string> told = [];
    private HeadlessGame game;

    public PurchaseTests() => game = Start(confirms: true);

    private static IEnumerable<IAPItem> Items => ModuleMgr.Instance.GetModel<InfoModel>().info.basic!.IAP_items!;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, false)]
    [InlineData(0, true)]
    [InlineData(2, true)]
    public void A_purchase_is_delivered_once_despite_a_lost_connection(int frames, bool restarts)
    {
        GMMgr.Instance.ExecuteCommand("buy", "1002");
        game.Advance(frames / 60.0);
        game.SetServerReachable(false);
        game.Advance(1);
        if (restarts)
        {
            game.Dispose();
            game = Start(confirms: true, game.Home);
        }
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(() => delivered.Count > 0, 60));
        game.Advance(5);
        Assert.Equal(["iap_debug_party_pass"], delivered);
        Assert.Equal("Delivered: Party pass. Play money: nothing was paid", told[^1]);
        Assert.Empty(Items);
    }

    [Fact]
    public void A_refused_purchase_shows_the_reason_and_is_deleted()
    {
        game.Dispose();
        game = Start(confirms: false);
        GMMgr.Instance.ExecuteCommand("buy", "");
        game.Advance(1);
        Assert.Equal("Purchase declined. You weren't charged.", game.Screen<TipsUI>()!.Panel.Content.Tip.Text);
        Assert.Equal("{}", PrefsUtil.ReadString(PrefsKeyConst.IAPCtrl_uncheckedSdkGoodOrderDict));
        Assert.Empty(delivered);

        ChannelDispatcher.Instance.Dispatch(ChannelMsg.BillingIapPurchased, null!);
        game.Advance(0.1);
        Assert.Contains(game.Host.Lines, static line => line.Message == "[IAPCtrl]OnBillingIapPurchased: iapPurchaseData is null");
    }

    private HeadlessGame Start(bool confirms, string? home = null)
    {
        var settings = ServerSettings.Load();
        settings.ConfirmsPurchases = confirms;
        var started = new HeadlessGame(home, isDev: true, settings: settings);
        CtrlDispatcher.Instance.AddListener(CtrlMsg.IapDelivered, purchase => delivered.Add(purchase.IAPItem!.id!));
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.TipsOpen, told.Add);
        return started.StartToLobby();
    }
}
