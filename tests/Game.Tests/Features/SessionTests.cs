using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Tests the start, lost connections and the return of the server.</summary>
public sealed class SessionTests : IDisposable
{
    private HeadlessGame game = new();

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_start_passes_its_stages_in_order()
    {
        var heard = new List<string>();
        game.Start();
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIText, text => heard.Add(text));
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIProgress, percent => heard.Add($"{percent}"));
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIProgressComplete, () => heard.Add("complete"));
        AppDispatcher.Instance.AddListener(AppMsg.HideLoadingUI, () => heard.Add("hide"));
        Msg[] stages = [CtrlMsg.FirstLoginDone, CtrlMsg.PreferencesReady, CtrlMsg.LoadComplete, CtrlMsg.MainSceneInit, CtrlMsg.MainSceneStart, CtrlMsg.MainSceneAfterStart];
        foreach (var msg in stages)
            CtrlDispatcher.Instance.AddListener(msg, () => heard.Add("ctrl " + msg.Id));
        Assert.True(game.Host.AdvanceUntil(() => heard.Contains("hide"), 3));

        Assert.Equal(["AssetsInit", "PermanentAssetsInit", "ConnectLogin", "ctrl 3", "PreferencesInit", "ctrl 7", "ConfigInit", "PreloadStart", "ShowScene",
            "complete", "ctrl 10", "ctrl 11", "ctrl 12", "ctrl 13", "hide"], heard.Where(static line => !char.IsDigit(line[0])));
        Assert.Equal(["0", "20", "25", "30", "60", "70", "80", "100"], heard.Where(static line => char.IsDigit(line[0])));
        Assert.True(Player.haveBeenGameStart);
    }

    [Theory]
    [InlineData(NetStatus.None)]
    [InlineData(NetStatus.Connecting)]
    [InlineData(NetStatus.Logining)]
    [InlineData(NetStatus.LoginSuccess)]
    public void A_start_that_loses_the_server_continues_when_the_server_is_back(NetStatus lostAt)
    {
        game.Start();
        Assert.True(game.Host.AdvanceUntil(() => WSNetMgr.Instance.NetStatus == lostAt));
        game.SetServerReachable(false);
        game.Advance(20);
        Assert.Equal(lostAt == NetStatus.LoginSuccess, NetState.Instance.IsMainSceneShown);
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown && WSNetMgr.Instance.IsOnline, 35));
    }

    [Fact]
    public void Retries_of_a_start_wait_longer_each_time_but_a_running_game_reconnects_soon()
    {
        var waits = new List<int>();
        var lostAt = 0.0;
        game.Start();
        Assert.True(game.Host.AdvanceUntil(static () => WSNetMgr.Instance.NetStatus == NetStatus.Connecting));
        foreach (var loss in new[] { AppMsg.NetClosed, AppMsg.NetUnreachable })
            AppDispatcher.Instance.AddListener(loss, () => lostAt = game.Host.Seconds);
        AppDispatcher.Instance.AddListener(AppMsg.NetConnecting, () => waits.Add((int)Math.Round(game.Host.Seconds - lostAt)));
        game.SetServerReachable(false);
        game.Advance(220);
        Assert.Equal([1, 2, 4, 8, 16, 32, 60, 60], waits.Take(8));

        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 70));
        game.SetServerReachable(false);
        game.Advance(60);
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => WSNetMgr.Instance.IsOnline, 15));
    }

    [Fact]
    public void Offline_progress_is_sent_after_the_reconnect()
    {
        game.StartToLobby();
        game.Advance(4);
        Player.diamond = 3;
        LoseTheNextUpload();
        Player.maxScore = 700;
        game.Advance(5);
        game.SetServerReachable(true);
        game.Advance(15);

        var stored = game.StoredRecord();
        Assert.Equal((3, 700), (stored.diamond, stored.maxScore));
        Assert.Equal("", string.Join('\n', game.Errors.Where(static line => !line.Contains("Audio/"))));
    }

    [Fact]
    public void New_addresses_in_a_running_game_lead_to_a_new_login()
    {
        game.StartToLobby();
        WSNetProxyMgr.Instance.Connect([new ProxyUrl(WSNetMgr.Instance.CurrentUrl)], resetWeights: true);
        Assert.False(NetState.IsOnline);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.IsOnline, 10));
        Player.maxScore = 700;
        game.Advance(4);
        Assert.Equal(700, game.StoredRecord().maxScore);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void Quitting_loses_nothing(bool isConnected, bool comesBackWithNewVersion)
    {
        game.StartToLobby();
        game.Advance(4);
        var uid = AppFacade.UserInfo!.Uid;
        Player.diamond = 3;
        if (!isConnected)
            LoseTheNextUpload();
        Player.maxScore = 700;
        if (comesBackWithNewVersion)
            PrefsUtil.WriteString(PrefsKeyConst.LoginCtrl_beforeVerName, "0.9.0");
        StartAgain();

        Assert.Equal(uid, AppFacade.UserInfo!.Uid);
        Assert.Equal((3, 700), (Player.diamond, Player.maxScore));
        game.Advance(4);
        Assert.Equal((3, 700), (game.StoredRecord().diamond, game.StoredRecord().maxScore));
    }

    [Fact]
    public void Unsent_changes_of_an_earlier_version_reach_the_server()
    {
        game.StartToLobby();
        game.Advance(4);
        LocalFile.Write(EarlierVersions.UnconfirmedFile, new Dictionary<string, object>
        {
            ["server"] = "127.0.0.1",
            ["uid"] = AppFacade.UserInfo!.Uid,
            ["data_ver"] = Player.data_ver + 5,
            ["changes"] = new Dictionary<string, int> { ["diamond"] = 777 },
        });
        game.Dispose();
        // The earlier version did not store unconfirmed changes in the settings.
        var settings = Path.Combine(game.Home, "settings.json");
        File.WriteAllText(settings, File.ReadAllText(settings).Replace(PrefsKeyConst.unconfirmedChanges, "nothing"));
        game = new HeadlessGame(game.Home).StartToLobby();
        game.Advance(4);
        Assert.Equal((777, 777), (Player.diamond, game.StoredRecord().diamond));
    }

    [Theory]
    [InlineData(9)]
    [InlineData(-5)]
    public void A_day_ends_at_the_players_midnight_while_the_game_runs(int zone)
    {
        game.Dispose();
        game = new HeadlessGame(start: new DateTimeOffset(2026, 6, 1, 23, 59, 0, TimeSpan.FromHours(zone)));
        game.Host.Zone = TimeZoneInfo.CreateCustomTimeZone("player", TimeSpan.FromHours(zone), null, null);
        game.StartToLobby();
        var newDays = 0;
        CtrlDispatcher.Instance.AddListener(CtrlMsg.NewDay, () => newDays++);
        TaskProgressMgr.Instance.AddProgress("Watch_N_videos", 2);
        Assert.Equal(("20260601", 0), (Player.date, newDays));

        game.Advance(70);
        Assert.Equal(("20260602", 1), (Player.date, newDays));
        var stored = game.StoredRecord();
        Assert.Equal((0, 2), (stored.daily.Count, stored.life["Watch_N_videos"]));
    }

    [Fact]
    public void A_server_that_is_busy_at_midnight_does_not_interrupt_the_player()
    {
        game.Dispose();
        game = new HeadlessGame(start: new DateTimeOffset(2026, 6, 1, 23, 59, 0, TimeSpan.Zero)).StartToLobby();
        var newDays = 0;
        CtrlDispatcher.Instance.AddListener(CtrlMsg.NewLoginDay, () => newDays++);
        game.Server.Settings.LoginRefusal = new("RELOGIN MUST DELAY", new() { ["must_delay"] = 60 });
        game.Advance(90);
        Assert.Equal((true, null, 0), (NetState.IsOnline, game.Screen<ReconnectUI>(), newDays));
        game.Server.Settings.LoginRefusal = null;
        game.Advance(60);
        Assert.Equal((true, 1), (NetState.IsOnline, newDays));
    }

    [Fact]
    public void Waits_that_started_while_the_clock_was_ahead_start_again_when_it_is_corrected()
    {
        game.Dispose();
        var today = new DateTimeOffset(2026, 6, 1, 12, 0, 0, TimeSpan.Zero);
        game = new HeadlessGame(game.Home, start: today.AddYears(4)).StartToLobby();
        var tree = ModuleMgr.Instance.GetModel<DiamondTreeModel>();
        tree.Harvest(1);
        var card = Player.card_VellDic.Values.First();
        card.exchangeTime = ExchangeUtil.GetNowSeconds();
        card.NextState();
        card.SetWaitTime(100, isAutoSave: true);
        game.Dispose();

        game = new HeadlessGame(game.Home, start: today).StartToLobby();
        game.Advance(50);
        tree = ModuleMgr.Instance.GetModel<DiamondTreeModel>();
        Assert.InRange(tree.TimeLeft, 1, ExchangeCommonVOStatic.DiamondsTreeTime - 50);
        card = Player.card_VellDic[card.id];
        Assert.InRange(card.GetRemainTime(), 0, 50);
        Assert.InRange(card.exchangeTime, 1, ExchangeUtil.GetNowSeconds());
        Assert.InRange(Exchange_oldModel.TimeLeft, 1, ExchangeCommonVOStatic.FrontTime - 50);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3000, true)]
    [InlineData(3000, false)]
    public void A_clock_that_is_behind_for_a_while_does_not_end_a_wait(int days, bool isReachable)
    {
        var weak = new Dictionary<string, string> { ["weakNetwork"] = "true" };
        StartAgain(weak);
        ModuleMgr.Instance.GetModel<DiamondTreeModel>().Harvest(1);
        game.Advance(15);
        game.Dispose();

        game = new HeadlessGame(game.Home, start: game.Host.UtcNow.AddDays(-days), values: weak);
        game.SetServerReachable(isReachable);
        game.StartToLobby().Advance(10);
        game.Host.Start = game.Host.Start.AddDays(days);
        game.Advance(10);
        Assert.InRange(ModuleMgr.Instance.GetModel<DiamondTreeModel>().TimeLeft, ExchangeCommonVOStatic.DiamondsTreeTime - 60, ExchangeCommonVOStatic.DiamondsTreeTime - 30);
        Assert.InRange(Exchange_oldModel.TimeLeft, ExchangeCommonVOStatic.FrontTime - 60, ExchangeCommonVOStatic.FrontTime - 30);
    }

    [Theory]
    [InlineData(-24, 0)]
    [InlineData(-720, 0)]
    [InlineData(-24 * 3000, 0)]
    [InlineData(0, -11)]
    public void A_day_pays_once_even_if_the_clock_is_changed_meanwhile(int hours, int zone)
    {
        var noon = new DateTimeOffset(2026, 6, 10, 2, 0, 0, TimeSpan.Zero);
        StartAt(noon, 0);
        Claim();
        var balances = Balances();
        Assert.True(balances.Item1 > 0 && balances.Item2 > 0);
        StartAt(noon.AddHours(hours), zone);
        Claim();
        game.Host.Start = game.Host.Start.AddHours(-hours);
        game.Host.Zone = TimeZoneInfo.Utc;
        game.Advance(10);
        Claim();
        Assert.Equal(balances, Balances());
        StartAt(noon.AddDays(1), 0);
        Claim();
        Assert.Equal((balances.Item1, balances.Item2 * 2 + SignVOModel.Instance.GetVO(2)!.value, 2), Balances());

        static (double, double, int) Balances() => (Player.diamond, Player.PPCoin, Player.lastSign);

        void StartAt(DateTimeOffset time, int zone)
        {
            game.Dispose();
            game = new HeadlessGame(game.Home, start: time);
            game.Host.Zone = TimeZoneInfo.CreateCustomTimeZone("player", TimeSpan.FromHours(zone), null, null);
            game.StartToLobby();
        }

        void Claim()
        {
            var task = TaskVOModel.Instance.GetVOList().First(static task => task is { type: 1, rewardType: 3 });
            TaskProgressMgr.Instance.AddProgress(task.taskKey, task.value);
            if (!task.IsClaim())
                CtrlDispatcher.Instance.Dispatch(CtrlMsg.ClaimTask, task);
            ModuleMgr.Instance.GetModel<SignModel>().Sign();
            game.Advance(10);
        }
    }

    [Fact]
    public void A_restart_inside_the_program_logs_in_again()
    {
        game.StartToLobby();
        Player.maxScore = 700;
        UIMgr.Instance.EnableEventSystem(false);
        GameMgr.Restart();
        game.Advance(0.5);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown));
        Assert.Equal(700, Player.maxScore);
        Assert.Equal((1, true), (LoginCtrl.Instance.LoginCount, game.Host.Run.Input.Enabled));
    }

    [Fact]
    public void The_main_scene_comes_back_without_another_login()
    {
        game.StartToLobby();
        Player.maxScore = 700;
        var other = new OtherScene();
        SceneMgr.Instance.RegisterScene(other);
        SceneMgr.Instance.SwitchScene(other.SceneIndex, "from the lobby");
        game.Advance(1);
        Assert.Equal("from the lobby", other.Param);
        SceneMgr.Instance.SwitchScene(SceneMgr.MainSceneIndex);
        game.Advance(0.5);
        Assert.False(NetState.Instance.IsMainSceneShown);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 10));
        Assert.Equal((700, 1), (Player.maxScore, LoginCtrl.Instance.LoginCount));
    }

    [Fact]
    public void Heartbeats_continue_during_a_pause_and_set_the_server_time()
    {
        var beats = 0;
        game.StartToLobby();
        game.Advance(1);
        WSNetDispatcher.Instance.AddListener<S2C_heartbeat>(_ => beats++);
        GameMgr.Instance.Pause();
        game.Advance(30);
        Assert.Equal(5, beats);

        var ahead = TimeMgr.Instance.GetLocalTimestamp() + 1000;
        WSNetMgr.Instance.DispatchLocal(new S2C_heartbeat { data = new() { time = ahead } });
        WSNetMgr.Instance.DispatchLocal(new S2C_heartbeat { err = "no", data = new() });
        game.Advance(1);
        Assert.Equal(ahead + 1, TimeMgr.Instance.GetServerTimestamp());
    }

    [Fact]
    public void The_end_of_a_run_keeps_the_best_score_and_resets_the_current_one()
    {
        game.StartToLobby();
        (Player.maxScore, Player.curScore) = (900, 1200);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.Game_End);
        game.Advance(0.5);
        Assert.Equal((1200, 1200), (Player.maxScore, Player.curScore));
        game.Advance(0.5);
        Assert.Equal((1200, 0), (Player.maxScore, Player.curScore));
    }

    [Fact]
    public void In_weak_network_mode_a_known_player_can_start_without_the_server()
    {
        var weak = new Dictionary<string, string> { ["weakNetwork"] = "true" };
        StartAgain(weak);
        Player.diamond = 3;
        RewardUtil.AddCash(5);
        game.Advance(21);
        StartAgain(weak, isReachable: false);
        Assert.Equal((3, 5, true), (Player.diamond, Player.PPCoin, CommonUtil.Instance.IsGiftsOn()));
        Player.maxScore = 700;
        Assert.True(WeakNetworkCtrl.RequireOnline());
        game.Advance(21);

        StartAgain(weak, isReachable: false);
        Assert.Equal((3, 700), (Player.diamond, Player.maxScore));
        game.SetServerReachable(true);
        game.Advance(70);
        Assert.True(WSNetMgr.Instance.IsOnline);
        Assert.Equal((3, 700), (game.StoredRecord().diamond, game.StoredRecord().maxScore));

        // A late answer of the server ends the weak-network mode.
        WeakNetworkCtrl.Instance.SetWeakMode(true);
        WSNetMgr.Instance.DispatchLocal(new S2C_reg_login { data = new() { uid = AppFacade.UserInfo!.Uid, invite_code = "" } });
        game.Advance(0.1);
        Assert.Equal((false, true), (WeakNetworkCtrl.Instance.IsInWeakMode, WSNetMgr.Instance.IsOnline));
    }

    [Fact]
    public void Offline_progress_is_sent_even_after_weak_network_mode_is_switched_off()
    {
        var weak = new Dictionary<string, string> { ["weakNetwork"] = "true" };
        StartAgain(weak);
        game.Advance(21);
        StartAgain(weak, isReachable: false);
        Player.maxScore = 700;
        game.Advance(21);
        StartAgain();
        game.Advance(4);
        Assert.Equal((700, 700), (Player.maxScore, game.StoredRecord().maxScore));
    }

    private sealed class OtherScene : BaseScene
    {
        public override int SceneIndex => 9;

        public override int PreloadId => 9;

        public object? Param { get; private set; }

        protected override void OnEnter() { }

        protected override void OnExit() { }

        protected override void OnSceneLoaded(object? param) => Param = param;
    }

    private void LoseTheNextUpload()
    {
        var before = Player.data_ver;
        Assert.True(game.Host.AdvanceUntil(() => Player.data_ver != before));
        game.SetServerReachable(false);
    }

    private void StartAgain(Dictionary<string, string>? values = null, bool isReachable = true)
    {
        game.Dispose();
        game = new HeadlessGame(game.Home, values: values);
        game.SetServerReachable(isReachable);
        game.StartToLobby();
    }
}
