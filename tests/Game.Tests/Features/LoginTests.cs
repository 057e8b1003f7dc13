/*
 * Runs logins against a local server whose refusals, settings and web answers each test controls.
 * Listeners on CtrlDispatcher collect what happens in a list, and the host's clock is moved on by
 * hand. Tests about stored data close the game, change or damage its files and start another one
 * from the same home folder. The field game refers to the current game, so a restart must dispose
 * the old one before it assigns the new one.
 */
using System.Text;
using System.Text.Json.Nodes;
using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Tests the answers to a login and the data that the game stores.</summary>
public sealed class LoginTests : IDisposable
{
    private HeadlessGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_login_waits_as_long_as_the_server_demands()
    {
        var heard = new List<string>();
        // The delay is rounded up to whole seconds, so 2.2 is reported and waited as 3.
        game.Server.Settings.LoginRefusal = new LoginRefusal("RELOGIN MUST DELAY", new JsonObject { ["must_delay"] = 2.2 });
        game.Start();
        CtrlDispatcher.Instance.AddListener(CtrlMsg.LoginMustDelay, seconds =>
        {
            heard.Add($"wait {seconds} at {game.Host.Seconds:f0}");
            // Lifting the refusal during the wait lets the next attempt succeed. Otherwise the
            // server would refuse again.
            game.Server.Settings.LoginRefusal = null;
        });
        CtrlDispatcher.Instance.AddListener(CtrlMsg.LoginDelayOver, () => heard.Add($"over at {game.Host.Seconds:f0}"));

        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown));
        Assert.Equal(["wait 3 at 0", "over at 3"], heard);
    }

    /// <summary>
    /// The update screen opens only if the reply says that the update is a must. With false, or
    /// with an unknown error and no details, the player gets the reconnect screen.
    /// </summary>
    [Theory]
    [InlineData("MUST UPDATE", true, nameof(UpdataUI))]
    [InlineData("MUST UPDATE", false, nameof(ReconnectUI))]
    [InlineData("Server is on fire", null, nameof(ReconnectUI))]
    public void A_refused_login_opens_the_screen_for_its_reason(string error, bool? mustUpdate, string screen)
    {
        game.Server.Settings.LoginRefusal = new LoginRefusal(error, mustUpdate == null ? null : new JsonObject { ["update"] = new JsonObject { ["must"] = mustUpdate } });
        game.Start().Advance(3);
        Assert.True(UIMgr.Instance.IsExistUI(screen));
        Assert.False(NetState.Instance.IsMainSceneShown);

        // Only the reconnect cases go on: once the server accepts logins, Retry must reach the
        // main scene and close the screen.
        if (screen != nameof(ReconnectUI))
            return;
        game.Server.Settings.LoginRefusal = null;
        ReconnectUICtrl.Retry();
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown));
        Assert.False(UIMgr.Instance.IsExistUI(screen));
    }

    [Theory]
    [InlineData("5")]
    [InlineData("[]")]
    [InlineData("""{"RewardVideo_fs_mediation":null,"b":{"ready":"6"}}""")]
    public void Invalid_limits_for_videos_do_not_block_the_start(string limits)
    {
        // The limits have to be in the settings before the game starts, so the game made by the
        // field is replaced.
        game.Dispose();
        var settings = ServerSettings.Load();
        settings.Conf["client"]!["ad_limit"] = JsonNode.Parse(limits);
        game = new HeadlessGame(settings: settings).StartToLobby();
        // A limit of null must not make this video count as unavailable.
        Assert.True(Channel.Current.IsPreLoadVideoAdSuccess("RewardVideo_fs_mediation"));
    }

    [Fact]
    public void The_login_waits_until_the_update_screen_is_closed()
    {
        var logins = new List<string>();
        // This refusal keeps the real login from finishing before both listeners are in place.
        game.Server.Settings.LoginRefusal = new LoginRefusal("not yet", null);
        game.Start().Advance(0.1);
        CtrlDispatcher.Instance.AddListener(CtrlMsg.FirstLoginDone, () => logins.Add("first"));
        CtrlDispatcher.Instance.AddListener(CtrlMsg.ReLoginDone, count => logins.Add($"again {count}"));
        game.Server.Settings.LoginRefusal = null;
        // The local reply carries an update that is not a must, which opens the update screen on
        // its page "may". While it is open, even a further login and five seconds must not report
        // a finished login.
        WSNetMgr.Instance.DispatchLocal(new S2C_reg_login { data = new() { uid = "ann", update = new() } });
        LoginCtrl.Instance.ConnectLogin();
        game.Advance(5);
        Assert.Empty(logins);
        Assert.Equal("may", game.Screen<UpdataUI>()!.Panel.KindPage.SelectedPage);

        ((UpdataUICtrl)ModuleMgr.Instance.GetUICtrl(nameof(UpdataUICtrl))!).CloseUI();
        // Closing the screen reports the login at once, without any time passing. Logins after
        // that arrive as ReLoginDone and not as FirstLoginDone.
        Assert.Equal(["first"], logins);
        LoginCtrl.Instance.ConnectLogin();
        game.Advance(1);
        Assert.Equal(["first", "again 3"], logins);
    }

    [Fact]
    public void Damaged_files_are_restored_from_the_server()
    {
        game.StartToLobby();
        game.Advance(4);
        var uid = AppFacade.UserInfo!.Uid;
        PlayerDataMgr.Instance.diamond = 3;
        game.Dispose();
        // Paths that contain "server" stay intact, so the server's copy is the only place from
        // which the uid and the diamonds can return.
        foreach (var file in Directory.GetFiles(game.Home, "*", SearchOption.AllDirectories).Where(static file => !file.Contains("server")))
            File.WriteAllText(file, "{ damaged");

        game = new HeadlessGame(game.Home).StartToLobby();
        Assert.Equal((uid, 3), (AppFacade.UserInfo!.Uid, PlayerDataMgr.Instance.diamond));
    }

    [Fact]
    public void A_disk_that_rejects_writes_does_not_block_the_start()
    {
        // A plain file takes the name of the data folder, so nothing can be created below it.
        File.WriteAllText(Path.Combine(game.Home, "Data"), "no folder");
        game.StartToLobby();
        Assert.True(WSNetMgr.Instance.IsOnline);
    }

    [Fact]
    public void Tables_of_a_secure_server_replace_the_built_in_ones_until_they_are_damaged()
    {
        var secure = new Dictionary<string, string> { ["server"] = "wss://game.example/" };
        game.Dispose();
        game = new HeadlessGame(game.Home, values: secure).StartToLobby();
        var builtIn = TargetScoresVOModel.Instance.GetCount();
        // The replacement table has one row, so the built-in one needs more for the count to tell
        // them apart.
        Assert.True(builtIn > 1);
        var tables = """{"TargetScores":[{"id":1}]}""";
        // Only the first reply can be used. The second has a hash that reads like a path and the
        // third has a zip that cannot be unpacked, and both must leave the tables of the first in
        // force.
        LoginWssConfig.OnLoginReply(new() { game_settings_info = new() { hash = "ab-1_2.v", zip = ZipUtil.CompressString(tables, 6) } }, static () => { });
        LoginWssConfig.OnLoginReply(new() { game_settings_info = new() { hash = "../../x", zip = ZipUtil.CompressString(tables, 6) } }, static () => { });
        LoginWssConfig.OnLoginReply(new() { game_settings_info = new() { hash = "cd34", zip = "no zip" } }, static () => { });

        Assert.Equal("ab-1_2.v 1", StartAgain());
        // A stored table that cannot be read makes the next start fall back to the built-in rows,
        // and the login then reports the built-in config.
        File.WriteAllText(LocalPaths.WssConfigFile("ab-1_2.v"), "damaged");
        Assert.Equal($"{AppConst.BuiltInConfig} {builtIn}", StartAgain());

        // Restarts the game and returns the hash that it would send with a login, followed by the
        // number of rows loaded.
        string StartAgain()
        {
            game.Dispose();
            game = new HeadlessGame(game.Home, values: secure).StartToLobby();
            var request = new C2S_reg_login_data();
            LoginClientInfo.Fill(request);
            return $"{request.game_settings_info!.hash} {TargetScoresVOModel.Instance.GetCount()}";
        }
    }

    [Fact]
    public void Tables_at_an_address_are_downloaded_once_and_delay_the_login_by_two_attempts_at_most()
    {
        var asked = 0;
        game.StartToLobby();
        // The first attempt gets no answer and the second gets the table. The second call to
        // IsReady must then find the stored download, so the count stays at 2.
        game.Web = _ => ++asked < 2 ? null : Encoding.UTF8.GetBytes("""{"TargetScores":[{"id":1}]}""");
        Assert.True(IsReady("https://game.example/settings/20300101.json"));
        Assert.True(IsReady("https://game.example/settings/20300101.json"));
        Assert.Equal(2, asked);
        ConfigMgr.Instance.StartClientConfig();
        Assert.Equal(1, TargetScoresVOModel.Instance.GetCount());

        // A new address rules out the earlier download. With no answer at all the login still goes
        // on, and the built-in rows are used.
        game.Web = _ => null;
        Assert.True(IsReady("https://game.example/settings/20310101.json"));
        ConfigMgr.Instance.StartClientConfig();
        Assert.True(TargetScoresVOModel.Instance.GetCount() > 1);

        // Returns false if the callback has not come before the time limit of 5 runs out.
        bool IsReady(string address)
        {
            var isDone = false;
            LoginObsoleteConfig.CheckGameSettings(new() { game_settings_url = address }, () => isDone = true);
            return game.Host.AdvanceUntil(() => isDone, 5);
        }
    }
}
