using Quillmoor.Engine;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class TableTests : IDisposable
{
    private readonly string home = TemporaryFolder.Create();
    private readonly HeadlessHost host;

    public TableTests() => host = new HeadlessHost(new RunOptions { HomeFolder = home });

    private IEnumerable<string> Errors => host.Lines.Where(line => line.Kind != LogKind.Log).Select(line => line.Message);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_built_in_tables_are_loaded()
    {
        var messages = new List<string>();
        AppDispatcher.Instance.AddListener(AppMsg.LocalConfigParsed, () => messages.Add($"{LangueVOModel.Instance.GetVO("Level")?.en}"));
        AppDispatcher.Instance.AddListener(AppMsg.ClientConfigParsed, () => messages.Add($"{SignVOModel.Instance.GetCount()}"));

        ConfigMgr.Instance.Init();
        ConfigMgr.Instance.StartClientConfig();

        Assert.Equal(["Level", "7"], messages);
        var targets = TargetScoresVOModel.Instance.GetVOList();
        Assert.Equal(Enumerable.Range(1, targets.Count), targets.Select(static row => row.id));
        Assert.Equal("Tahap", LangueVOModel.Instance.GetStringByFieldKey("Level", "ms"));
        Assert.All(LangueVOModel.Instance.GetVOList(), static row => Assert.All(BaseLangueVO.Languages, language =>
            Assert.Equal(row.en!.Contains("{0}"), LangueVOModel.Instance.GetStringByFieldKey(row.id, language.Code).Contains("{0}"))));
        Assert.Equal("Palu", LangueVOModel.Instance.GetStringByFieldKey("Hammer", "@in"));
        Assert.Equal(BaseLangueVO.Languages.Count, LangueVOModel.Instance.GetFieldKeys().Count - 2);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(typeof(QMAppCommonVOStatic), "QMAppCommon")]
    [InlineData(typeof(AppCommonVOStatic), "AppCommon")]
    [InlineData(typeof(CommonActivityVOStatic), "CommonActivity")]
    [InlineData(typeof(CommonFuncVOStatic), "CommonFunc")]
    [InlineData(typeof(ExchangeCommonVOStatic), "ExchangeCommon")]
    public void Each_setting_of_a_table_exists_in_the_code(Type settings, string table)
    {
        ConfigMgr.Instance.StartClientConfig();
        var rows = new JsonConfigParser(isLocal: false).GetConfigList<QMAppCommonVO>(table, out _);

        Assert.NotEmpty(rows);
        Assert.All(rows, row => Assert.NotNull(settings.GetProperty(row.staticKey!)?.GetValue(null)));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Downloaded_tables_replace_the_built_in_ones_if_they_are_valid()
    {
        Download("W1", JsonEncryptUtil.EncryptText("""
            {
              "Sign": [{ "id": 5, "value": 1 }, { "id": 7, "value": null, "later": 1 }, { "id": 5, "value": 3 }],
              "Turntable": [{ "id": "one" }],
              "QMAppCommon": [
                { "id": 1, "staticKey": "combo5", "staticValue": "12" }, { "id": 2, "staticKey": "combo10", "staticValue": 3.5 },
                { "id": 3, "staticKey": "EachFlyPayPleReward", "staticValue": [1, 2.5] }, { "id": 4, "staticKey": "PropUseDailyLimit", "staticValue": "many" },
                { "id": 5, "staticValue": 1 }
              ],
              "ExchangeCommon": [
                { "id": 1, "staticKey": "IsJudgment", "staticValue": "TRUE" }, { "id": 2, "staticKey": "fastIsOpen", "staticValue": "yes" }
              ]
            }
            """));

        ConfigMgr.Instance.StartClientConfig();

        var signs = SignVOModel.Instance;
        Assert.Equal((3, 3, 1), (signs.GetCount(), signs.GetVO(5)!.value, signs.GetVOByIndex(0)!.value));
        Assert.Equal((1, "Sign"), (signs.GetVO(7)!.index, signs.GetVO(7)!.voModel!.VOName));
        Assert.Equal((2, signs.GetVO(5)), (signs.GetIdDict().Count, signs.GetIdDict()[5]));
        Assert.Equal("combo5", QMAppCommonVOModel.Instance.GetStaticKeyDict()["combo5"].staticKey);
        Assert.Equal((12, 0, 17), (QMAppCommonVOStatic.combo5, QMAppCommonVOStatic.combo10, QMAppCommonVOStatic.combo15));
        Assert.Equal([1, 2.5f], QMAppCommonVOStatic.EachFlyPayPleReward);
        Assert.Equal([999, 999, 999, 999], QMAppCommonVOStatic.PropUseDailyLimit);
        Assert.Equal((true, false), (ExchangeCommonVOStatic.IsJudgment, ExchangeCommonVOStatic.fastIsOpen));
        Assert.Equal(8, TurntableVOModel.Instance.GetCount());
        Assert.NotEmpty(TargetScoresVOModel.Instance.GetVOList());
        Assert.Null(signs.GetVO(6));
        Assert.Contains("[VOModel]GetVO Error: Sign Without this id: 6", Errors);
    }

    [Fact]
    public void A_table_can_be_read_without_the_type_of_its_rows()
    {
        Download("W1", JsonEncryptUtil.EncryptText("""{ "Sign": [{ "id": 5 }, { "id": 7 }, { "id": 9 }] }"""));
        ConfigMgr.Instance.StartClientConfig();

        BaseVOModel table = SignVOModel.Instance;
        Assert.Equal((5, 9, 0, 2), (table.GetFirstId(), table.GetLastId(), table.GetFirstIndex(), table.GetLastIndex()));
        Assert.Same(table.Base_GetVO(7), table.Base_GetVOList()[1]);
        Assert.Equal(["id", "day", "type", "value", "blackType", "blackValue"], table.HeadFields);
        Assert.Equal(["id", "key"], LangueVOModel.Instance.HeadFields.Take(2));
        Assert.Equal(["id", "staticKey", "staticType", "staticValue"], CommonVOModel.Instance.HeadFields);
        Assert.Null(table.Base_GetVOByIndex(-1) ?? table.Base_GetTypedVO(8) ?? table.Base_GetVOByStaticKey("x") ?? table.GetStaticValue(8));
        Assert.Equal(
            [
                "[VOModel]Base_GetVOByIndex Error: Sign Without this index: -1",
                "[VOModel]GetVO Error: Sign Without this id: 8",
                "[VOModel]Base_GetVOByStaticKey Error: Sign Without this staticKey: x",
                "[VOModel]GetStaticValue Error: Sign Without this staticKey: 8",
            ],
            Errors.TakeLast(4));
        table.Dispose();
        Assert.Equal(0, table.GetCount());
        Assert.Empty(SignVOModel.Instance.GetVOList());
        Assert.NotSame(table, SignVOModel.Instance);
    }

    [Fact]
    public void The_tables_of_the_last_login_can_be_used_before_the_next_one()
    {
        Download("W1", JsonEncryptUtil.EncryptText("""{ "Sign": [{ "id": 5 }] }"""));
        (AppConst.Instance.WssConfigVersion, AppConst.Instance.WssConfigName) = (AppConst.BuiltInConfig, "");
        PrefsUtil.WriteString("LoginCtrl_wssGameConfigLocalHash", "1");
        AppConst.Instance.LocalConfig = true;

        ConfigMgr.Instance.Init();

        Assert.Equal((5, 1), (SignVOModel.Instance.GetFirstId(), TargetScoresVOModel.Instance.GetFirstId()));
    }

    [Theory]
    [InlineData("W1", "no cipher")]
    [InlineData("W1", "")]
    [InlineData("W2", null)]
    [InlineData("../W1", null)]
    public void The_built_in_tables_are_used_if_the_download_is_unreadable(string name, string? text)
    {
        Download("W1", text ?? JsonEncryptUtil.EncryptText("""{ "Sign": [] }"""));
        AppConst.Instance.WssConfigName = name;

        ConfigMgr.Instance.StartClientConfig();

        Assert.Equal(7, SignVOModel.Instance.GetCount());
    }

    private void Download(string name, string text)
    {
        SDKInit.Init();
        AppConst.Instance.WssConfigVersion = "1";
        AppConst.Instance.WssConfigName = name;
        var folder = Directory.CreateDirectory(Path.Combine(home, "Data", "Config", "WssConfig")).FullName;
        File.WriteAllText(Path.Combine(folder, name + ".bytes"), text);
    }
}
