using System.Text;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ProtocolMessageTests
{
    [Fact]
    public void Every_message_name_has_a_class_with_this_name()
    {
        var names = typeof(NetMsgNames).GetFields().Select(field => (string)field.GetRawConstantValue()!).ToArray();

        Assert.All(names.Concat(ProtoRegistry.Requests.Keys).Concat(ProtoRegistry.Answers.Keys),
            name => Assert.Equal(name, ((BaseJsonProto)Activator.CreateInstance(ProtoRegistry.Find(name)!)!).type));
        Assert.Null(ProtoRegistry.Find("C2S_heartbeat_data"));
    }

    [Fact]
    public void A_request_contains_only_members_with_a_value()
    {
        var counts = new Dictionary<int, int> { [3] = 1 };
        var upload = new C2S_preferences { data = new() { ["maxScore"] = 1200, ["account_old"] = null, ["exchangeCountDic"] = counts } };

        Assert.Equal(
            """{"data":{"maxScore":1200,"exchangeCountDic":{"3":1}},"id":0,"type":"C2S_preferences"}""",
            TextOf(upload));
        Assert.Equal("""{"data":{"type":"PP","change":0},"id":0,"type":"C2S_update_spec_coin"}""", TextOf(new C2S_update_spec_coin()));
        Assert.Equal("""{"id":0,"type":"C2S_gift_country"}""", TextOf(new C2S_gift_country()));
    }

    [Fact]
    public void A_login_answer_fills_the_records_and_keeps_defaults()
    {
        var answer = JsonUtil.FromJson<S2C_reg_login>(
            """
            {"id":4,"type":"S2C_reg_login","data":{"uid":"u1","ip_country":null,"now":4102444800,
              "basic":{"USD":1.25,"SPEC_COIN":{"PP":0.1},"gifts_switch":1},
              "preferences":{"maxScore":7,"coin":null,"daily":{"level":2},"claim_dailytasks":{"1":{"2":{"c":3,"get":1}}},
                "exchangeRecord_Common":[{"cardType":2,"statusType":5,"amount":10,"exchangeTime":1}],"card_VellDic":{"12":{"status":1}}},
              "conf":{"modules_conf":{},"ads":{"any":[1]}},
              "extra_fields":{"SPEC_COIN_records":{"PP":{"friends":[{"uid":"f","type":1}]}}}}}
            """)!;

        var data = answer.data!;
        Assert.Equal((4L, null, "", 4102444800), (answer.id, answer.err, data.ip_country, data.now));
        Assert.Equal((1.25, 0.1, true), (data.basic!.USD, data.basic.SPEC_COIN!.PP, data.basic.gifts_switch));
        Assert.True(data.conf!.modules_conf!.enable_funs);
        Assert.Equal(SpecCoinRedeenItemType.friend, data.extra_fields!.SPEC_COIN_records!.PP!.friends![0].type);

        var preferences = data.preferences!;
        Assert.Equal((7, 500.0, -1, 2, 3), (preferences.maxScore, preferences.coin, preferences.ppGuide, preferences.daily["level"],
            preferences.claim_dailytasks["1"]["2"].c));
        Assert.Equal(1, preferences.card_VellDic[12].status);
        Assert.True(preferences.exchangeRecord_Common[0].IsCanShow() && preferences.exchangeRecord_Common[0].IsEnd());
    }

    [Fact]
    public void Start_times_in_the_future_are_replaced_by_the_present_time()
    {
        var record = new Preferences
        {
            diamondTreeTime = 500,
            beginTime_old = 105,
            interstitial_TimeStamp = 500,
            card_VellDic = { [1] = new() { statusTme = 500 }, [2] = new() { exchangeTime = 500, statusTme = 50 } },
            exchangeRecord_Common = [new() { exchangeTime = 99 }],
        };
        Assert.Equal(["diamondTreeTime", "card_VellDic"], FutureTimes.Fix(record, now: 100, tolerance: 10));
        Assert.Equal((100, 105, 500), (record.diamondTreeTime, record.beginTime_old, record.interstitial_TimeStamp));
        Assert.Equal((100, 100, 50), (record.card_VellDic[1].statusTme, record.card_VellDic[2].exchangeTime, record.card_VellDic[2].statusTme));
    }

    private static string TextOf(BaseJsonProto message) => Encoding.UTF8.GetString(JsonEncryptUtil.ToTextFrame(message).Span);
}
