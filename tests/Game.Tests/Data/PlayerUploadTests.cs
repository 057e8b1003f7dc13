using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PlayerUploadTests : IDisposable
{
    private readonly HeadlessGame game = new HeadlessGame().StartToLobby();

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Changes_reach_the_server_even_after_a_lost_connection()
    {
        Player.diamond = 5;
        Player.diamond = 7;
        Player.daily["Watch_N_videos"] = 3;
        Player.SaveField(nameof(Player.daily));
        game.Advance(4);

        var stored = game.StoredRecord();
        Assert.Equal((7, 3, Player.data_ver), (stored.diamond, stored.daily["Watch_N_videos"], stored.data_ver));

        game.SetServerReachable(false);
        Player.curScore = 900;
        game.Advance(4);
        game.SetServerReachable(true);
        game.Advance(15);

        stored = game.StoredRecord();
        Assert.Equal((900, 7), (stored.curScore, stored.diamond));
        Assert.Equal(Player.data_ver, stored.data_ver);

        // The server now has an older record, as after a damage to its data.
        WSNetMgr.Instance.Send(new C2S_preferences { data = new() { [nameof(Player.data_ver)] = 1, [nameof(Player.diamond)] = 5 } });
        game.Advance(1);
        Assert.Equal(5, game.StoredRecord().diamond);
        game.LoseServer();
        game.Advance(5);
        Assert.Equal(7, game.StoredRecord().diamond);
    }

    [Fact]
    public void The_server_decides_on_balances()
    {
        var source = ExchangeCommonVOModel.Instance.GetVOByStaticKey("CommonVerify")!;
        var (before, usd) = (Player.Credit, Player.Usd);

        Assert.True(Player.AddCredit(25, source, "staticValue", 1));
        Assert.True(Player.AddUsd(0.5f, source, "staticValue", "", null));
        Assert.True(Player.AddSpecCoin(2, source, "staticValue"));
        Assert.Equal((before, usd + 0.5), (Player.Credit, Player.Usd));
        game.Advance(1);

        Assert.Equal((before + 25, 25, usd + 0.5), (Player.Credit, Player.acc_credit, Player.Usd));
        Assert.Equal(2, ModuleMgr.Instance.GetModel<InfoModel>().info.basic!.SPEC_COIN!.PP);

        game.SetServerReachable(false);
        game.Advance(1);
        Assert.False(Player.AddUsd(0.5f, source, "staticValue", "", null));
        Assert.Equal(usd + 0.5, Player.Usd);
    }

    [Fact]
    public void The_game_data_is_stored_locally_and_on_the_server()
    {
        GameDataMgr.Instance.SetFieldAndFlush("any", 1);
        GameDataMgr.Instance.QueueField("any", 2);
        game.Advance(21);

        Assert.Equal(2, LocalFile.Read<GameData>(LocalPaths.CacheLocalGameData)!.data_ver);
        game.SetServerReachable(false);
        game.SetServerReachable(true);
        game.Advance(5);
        Assert.Equal(2, ModuleMgr.Instance.GetModel<LoginModel>().data!.game_data!.data_ver);
    }
}
