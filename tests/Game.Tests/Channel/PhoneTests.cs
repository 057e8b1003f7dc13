using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PhoneTests
{
    [Theory]
    [InlineData(ChannelDefine.Android)]
    [InlineData(ChannelDefine.iOS)]
    public void A_level_can_be_played_on_a_phone(string kind)
    {
        using var game = CreateGame(kind, out var phone);
        game.StartToLobby();
        var levels = 0;
        GameDispatcher.Instance.AddListener(GameMsg.GoNextLevel, () => levels++);
        Assert.True(new BotPlayer(game) { TurnsCards = true }.PlayUntil(() => levels == 1));
        GameMgr.Restart();
        game.Advance(0.1);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 60));
        Assert.Equal("", string.Join("\n", game.Errors));
        Assert.Equal(kind, Channel.Current.Define);
        string[] expected = kind == ChannelDefine.Android
            ? ["quillmoor_hideSplashPage()", "quillmoor_onLoginSuccess(", "quillmoor_showVideoAd(RewardVideo_fs_mediation)"]
            : ["iOSChannelApi.hideSplashPage()", "iOSCoreSDKApi.onLoginSuccess(", "iOSChannelApi.showVideoAd(RewardVideo_fs_mediation,0)"];
        Assert.All(expected, call => Assert.Contains(phone.Calls, made => made.StartsWith(call, StringComparison.Ordinal)));
    }

    public static TheoryData<string, Action<BaseChannel>, string, string> Operations => new()
    {
        { ChannelDefine.Android, static channel => channel.ShowVideoAd("key", 7), "quillmoor_showVideoAd(key)", "展示视频广告 placementKey:key" },
        { ChannelDefine.Android, static channel => channel.SetPlayerLevel(3), "quillmoor_setPlayerLevel(3)", "统计玩家等级 level : 3" },
        { ChannelDefine.Android, static channel => channel.OnEventValue("key", 3, log: false), "quillmoor_onEventValue(key,3)", "" },
        { ChannelDefine.Android, static channel => channel.VibrateCancel(), "quillmoor_virateCancel()", "" },
        { ChannelDefine.Android, static channel => channel.SetAdConfig(""), "", "设置广告配置 配置为空" },
        { ChannelDefine.Android, static channel => channel.GetCountry(), "quillmoor_getCountry()", "getCountry: " },
        { ChannelDefine.Android, static channel => channel.OpenOwnStorePage(), "quillmoor_openAppInGooglePlayByPg(com.quillmoor.two)",
            "跳转Google Play商店 pg:com.quillmoor.two" },
        { ChannelDefine.iOS, static channel => channel.ShowCenterBannerAd(), "iOSChannelApi.showCenterBannerAdView()", "显示中部横幅广告" },
        { ChannelDefine.iOS, static channel =>
            {
                channel.OpenOwnStorePage();
                channel.OpenOwnStorePage();
            }, "iOSChannelApi.rate()", "跳转商店App界面" },
        { ChannelDefine.iOS, static channel => channel.SetPlayerLevel(3), "", "统计玩家等级 level:3" },
    };

    [Theory]
    [MemberData(nameof(Operations))]
    public void An_operation_calls_the_native_code_and_logs_it(string kind, Action<BaseChannel> operation, string call, string line)
    {
        using var game = CreateGame(kind, out var phone);
        game.Start();
        phone.Answers[kind == ChannelDefine.Android ? "quillmoor_pg" : "pg"] = "com.quillmoor.two.dev";
        phone.Calls.Clear();
        game.Host.Lines.Clear();
        operation(Channel.Current);
        Assert.Equal(call, phone.Calls.LastOrDefault() ?? "");
        Assert.Distinct(phone.Calls);
        Assert.Equal(line.Length == 0 ? "" : $"[{kind}Channel]{line}", game.Host.Lines.FirstOrDefault()?.Message ?? "");
    }

    [Fact]
    public void A_failing_native_call_is_logged_on_Android_and_thrown_on_iOS()
    {
        using var android = CreateGame(ChannelDefine.Android, out var phone);
        android.Start();
        phone.Fails = true;
        Assert.Equal((false, 0, null), (Channel.Current.IsRoot(), Channel.Current.GetSdkInt(), Channel.Current.GetLang()));
        Channel.Current.OnEvent("key");
        CoreSDK.Current.LogNormal("name", "value");
        Assert.Equal(3, android.Errors.Count(static line => line == "[AndroidChannel]CallReturnApi Exception: broken"));
        Assert.Equal(2, android.Errors.Count(static line => line == "[AndroidChannel]CallVoidApi Exception: broken"));

        // The file is not changed if the phone does not encrypt the text.
        phone.Fails = false;
        phone.Answers["quillmoor_sdk_int"] = 30;
        phone.Answers["quillmoor_encryptedString"] = "encrypted";
        Assert.True(LocalFile.Write(LocalPaths.CacheLocalGameData, 1));
        phone.Answers.Remove("quillmoor_encryptedString");
        Assert.False(LocalFile.Write(LocalPaths.CacheLocalGameData, 2));
        Assert.Equal("encrypted", File.ReadAllText(LocalPaths.CacheLocalGameData));

        using var bare = CreateGame(ChannelDefine.Android, out phone);
        phone.Fails = true;
        bare.Start();
        Assert.Contains("[AndroidChannel]InitNative Exception: broken", bare.Errors);

        using var iOS = CreateGame(ChannelDefine.iOS, out phone);
        iOS.Start();
        phone.Fails = true;
        Assert.Throws<InvalidOperationException>(() => Channel.Current.OnEvent("key"));
    }

    [Fact]
    public void The_device_vibrates_only_while_vibration_is_switched_on()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        VibrateUtil.Vibrate(0, 255);
        VibrateUtil.Vibrate(50, 255);
        VibrateUtil.HapticSuccess();
        VibrateUtil.SetOpenVibration(false);
        VibrateUtil.Vibrate(50, 255);
        VibrateUtil.HapticWarning();
        Assert.Equal([null, Engine.HapticType.Success], host.Vibrations);
    }

    private static HeadlessGame CreateGame(string kind, out Phone phone)
    {
        var game = new HeadlessGame();
        game.Host.Run.Enter();
        game.Host.Run.SetSingle<INativeLayer>(phone = new Phone());
        AppIdentity.Instance.SdkList = kind == ChannelDefine.Android ? [] : [new iOSPlatformOS(), new iOSChannel(), new iOSCoreSDK()];
        return game;
    }

    /// <summary>Records every call and completes each video.</summary>
    private sealed class Phone : INativeLayer
    {
        public List<string> Calls { get; } = [];

        public Dictionary<string, object> Answers { get; } = [];

        public bool Fails { get; set; }

        public object? GetStatic(string className, string field) => Fails ? throw new InvalidOperationException("broken") : "activity";

        public object? Call(object? target, string method, params object?[] args)
        {
            if (Fails)
                throw new InvalidOperationException("broken");
            Calls.Add($"{(target is "activity" ? "" : target + ".")}{method}({string.Join(',', args)})");
            var name = method[(method.IndexOf('_', StringComparison.Ordinal) + 1)..];
            if (name is "showVideoAd" or "showInterstitialAd")
                Channel.Current.CallBack.Receive(name == "showVideoAd" ? "onVideoAdRewarded" : "onInterstitialAdClose", (string)args[0]!);
            return Answers.GetValueOrDefault(method) ?? (name is "isNetworkAvailable" or "isPreLoadVideoAdSuccess" ? true : null);
        }
    }
}
