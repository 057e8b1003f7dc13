using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ChannelTests : IDisposable
{
    private readonly HeadlessHost host = TestGame.CreateRun();
    private readonly List<string> seen = [];

    public ChannelTests()
    {
        Game.Start(host.Run);
        host.Lines.Clear();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_video_gives_its_reward_in_the_next_frame()
    {
        Hear(ChannelRawMsg.VideoAdRewarded, ChannelRawMsg.VideoAdClosed);
        Channel.Current.ShowVideoAd("RewardVideo", 7);
        Assert.Empty(seen);
        host.Advance(0.1);
        Assert.Equal([$"{ChannelRawMsg.VideoAdRewarded.Id} RewardVideo"], seen);
        Assert.Equal(["[BaseChannel]展示视频广告 placementKey:RewardVideo", "[ChannelCB]响应视频广告看完得到奖励 sdk:RewardVideo"], host.Texts().Take(2));
    }

    [Fact]
    public void Videos_run_out_and_are_replaced_one_by_one()
    {
        const string placement = "RewardVideo";
        var channel = Channel.Current;
        void Watch(int times, bool isLeft)
        {
            for (; times > 0; times--)
            {
                Assert.True(channel.IsPreLoadVideoAdSuccess(placement));
                channel.ShowVideoAd(placement);
            }
            Assert.Equal(isLeft, channel.IsPreLoadVideoAdSuccess(placement));
        }

        Watch(9, true);
        channel.SetAdLimitConfig("""{"RewardVideo":{"ready":3,"seconds":8}}""");
        Watch(2, true);
        Watch(1, false);
        channel.SetAdLimitConfig("""{"RewardVideo":{"ready":3,"seconds":8}}""");
        host.Advance(7);
        Watch(0, false);
        host.Advance(1.5);
        Watch(1, false);
        host.Advance(60);
        Watch(3, false);
        // A restart brings no new videos.
        channel = new BaseChannel();
        channel.SetAdLimitConfig("""{"RewardVideo":{"ready":3,"seconds":8}}""");
        Watch(0, false);
        // A system clock that was set back does not stop new videos.
        host.Start = host.Start.AddDays(-400);
        Watch(0, false);
        host.Advance(60);
        Watch(0, true);
        channel.SetAdLimitConfig("""{"RewardVideo":{"ready":0,"seconds":8}}""");
        host.Advance(60);
        Watch(0, false);
    }

    [Theory]
    [InlineData("pt-BR", "en pt", "pt")]
    [InlineData("id_ID", "en @in", "@in")]
    [InlineData("zh_Hant_TW", "zh_Hant", "zh_Hant")]
    [InlineData("zh-Hans-SG", "zh zh_CN", "zh_CN")]
    [InlineData("hi", "en hi_IN", "hi_IN")]
    [InlineData("xx", "de", "en")]
    public void The_nearest_offered_language_is_selected_for_the_device(string device, string offered, string chosen)
    {
        host.Language = device;
        Assert.Equal(chosen, LangueUtil.GetLangue(offered.Split(' ')));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(100, true)]
    public void The_server_sets_how_often_an_interstitial_is_shown(double percent, bool isShown)
    {
        ModuleMgr.Instance.GetModel<LoginModel>().data = new();
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { IDP = percent };
        ChannelMgr.Instance.ShowInterstitial(hasShown => seen.Add($"between {hasShown}"));
        ChannelMgr.Instance.ShowVideoAd(hasPaid => seen.Add($"video {hasPaid}"));
        host.Advance(0.1);
        Assert.Equal([$"between {isShown}", "video True"], seen.Order());
    }

    [Theory]
    [InlineData("shareSuccess", "True", "5 True")]
    [InlineData("onBillingPurchasesResult", "7", "24 7")]
    [InlineData("networkStatusChanged", "false", "7 True")]
    [InlineData("onFirebaseToken", "token", null)]
    [InlineData("onBillingPurchasesResult", "seven", null)]
    [InlineData("shareSuccess", null, null)]
    public void A_report_of_the_platform_is_dispatched_as_a_message(string name, string? argument, string? message)
    {
        Hear(ChannelRawMsg.ShareSuccess, ChannelRawMsg.NetworkDisconnected);
        Hear(ChannelRawMsg.BillingPurchasesResult);
        Channel.Current.CallBack.Receive(name, argument);
        host.Advance(0.1);
        Assert.Equal(message == null ? [] : [message], seen);
    }

    [Fact]
    public void The_loss_and_the_return_of_the_network_are_reported()
    {
        Hear(ChannelRawMsg.NetworkConnected, ChannelRawMsg.NetworkDisconnected);
        DeviceFacts.Instance.IsNetworkLost = true;
        host.Advance(1);
        DeviceFacts.Instance.IsNetworkLost = false;
        host.Advance(1);
        Assert.Equal(["7 False", "6 True"], seen);
    }

    [Theory]
    [InlineData("hello", "hello")]
    [InlineData("", "before")]
    [InlineData("{\"more\":\"Play with me\"}", "Play with me")]
    public void Sharing_copies_the_text(string shared, string clipboard)
    {
        host.Clipboard = "before";
        Hear(ChannelRawMsg.ShareSuccess);
        Channel.Current.Share(shared);
        host.Advance(0.1);
        Assert.Equal((clipboard, "5 True"), (host.Clipboard, Assert.Single(seen)));
    }

    [Theory]
    [InlineData("https://www.example.com/shop?a=1", true)]
    [InlineData("http://www.example.com", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("", false)]
    public void Only_web_pages_are_opened(string address, bool opens)
    {
        Channel.Current.OpenWebPage(address);
        Assert.Equal(opens ? 1 : 0, host.OpenedAddresses.Count);
    }

    [Theory]
    [InlineData("ws://127.0.0.1:8066/quillmoor/", "http://127.0.0.1:8066/terms.html")]
    [InlineData("wss://play.example/", "https://play.example/terms.html")]
    public void An_address_without_a_host_opens_a_page_of_the_game_server(string server, string page)
    {
        AppIdentity.Instance.ServerAddresses = [server];
        Channel.Current.OpenWebPage("/terms.html");
        Assert.Equal([page], host.OpenedAddresses);
    }

    [Fact]
    public void Personal_data_is_not_logged()
    {
        Channel.Current.Feedback("someone@mail.example");
        PrefsUtil.WriteObject("player", new { mobile = "0812345678", inner = """{"email":"a.b@c.example","phone_number":"0899"}""" });
        Assert.DoesNotContain(host.Texts(), static line => new[] { "someone", "0812", "a.b", "0899" }.Any(line.Contains));
        Assert.Contains("0812345678", PrefsUtil.ReadString("player"));
    }

    private void Hear<P>(params Msg<P>[] messages)
    {
        foreach (var msg in messages)
            ChannelDispatcher.Instance.AddListener(msg, param => seen.Add($"{msg.Id} {param}"));
    }
}
