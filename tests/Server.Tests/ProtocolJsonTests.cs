using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ProtocolJsonTests
{
    public enum Kind { Normal, Gold }

    public class Sample
    {
        public int count = 7;
        public float share;
        public bool open;
        public Kind kind;
        public string? name = "none";
        public object? any;
        public List<object?>? mixed;
        public Dictionary<string, object?>? map;
        public DateTime? date;
        public byte[][]? grid;
        public Sample? inner;
        [JsonIgnore]
        public int own = 3;
    }

    private sealed class RichSample : Sample
    {
        public int extra = 1;
    }

    [Fact]
    public void Json_is_compact_and_contains_no_null_members()
    {
        var sample = new Sample
        {
            share = 0.1f,
            kind = Kind.Gold,
            name = null,
            any = new Dictionary<int, int> { [3] = 4 },
            mixed = ["Wörter", 2, 0.5],
            map = new() { ["a"] = 1L, ["b"] = null },
            date = new DateTime(2021, 11, 3, 15, 4, 5),
            grid = [[1, 2], [3]],
        };

        Assert.Equal(
            """{"count":7,"share":0.1,"open":false,"kind":1,"any":{"3":4},"mixed":["Wörter",2,0.5],"map":{"a":1},"date":"2021/11/03 03:04:05","grid":[[1,2],[3]]}""",
            JsonUtil.ToJson(sample));
        Assert.Contains("\n  \"count\": 7,\n", JsonUtil.ToJsonIndented(sample));
    }

    [Fact]
    public void Members_of_a_derived_class_are_written()
    {
        const string Added = "\"extra\":1";
        Assert.Contains(Added, JsonUtil.ToJson(new Sample { inner = new RichSample() }));
        Assert.Contains(Added, JsonUtil.ToJson<List<Sample>>([new RichSample()]));
    }

    [Theory]
    [InlineData("""{ "name": null, "count": null , "open": 1, "kind": 1, "unknown": [1] }""", 7, "none", true)]
    [InlineData("""{"count":1,"name":"null","inner":{"count":null}}""", 1, "null", false)]
    [InlineData("""{"COUNT":1,"open":0,"name":null}""", 7, "none", false)]
    public void A_null_or_missing_member_keeps_its_default(string text, int count, string name, bool open)
    {
        var sample = JsonUtil.FromJson<Sample>(text)!;

        Assert.Equal((count, name, open), (sample.count, sample.name, sample.open));
        Assert.Equal(7, sample.inner?.count ?? 7);
    }

    [Fact]
    public void A_damaged_member_of_the_players_record_does_not_affect_others()
    {
        var record = JsonUtil.FromJson<Preferences>("""{"maxScore":5,"diamond":"many","stage":1e99,"life":{"a":1,"b":"x"},"card_VellDic":{"x":{},"2":{"id":2}},"level":7}""")!;

        Assert.Equal((5, 0, 1, 7), (record.maxScore, record.diamond, record.stage, record.level));
        Assert.Equal((1, 2), (Assert.Single(record.life).Value, Assert.Single(record.card_VellDic).Value.id));
        Assert.Equal(["diamond", "stage", "life", "card_VellDic"], record.GetDamages().Select(static damage => damage.Split(':')[0]));
    }

    public sealed record Positional(string Name, DateOnly Day, HashSet<int> Numbers, JsonElement Rest);

    [Fact]
    public void A_positional_record_is_written_and_read()
    {
        const string Text = """{"Name":"a","Day":"2026-02-03","Numbers":[3,4],"Rest":{"x":[null]}}""";

        Assert.Equal(Text, JsonUtil.ToJson(JsonUtil.FromJson<Positional>(Text)));
    }

    [Fact]
    public void Values_in_untyped_members_keep_their_type()
    {
        var sample = JsonUtil.FromJson<Sample>("""{"any":{"x":[1,{"y":"z"}]},"mixed":[1,1.5,"a",true,null],"map":{"a":5000000000}}""")!;

        Assert.Equal("z", (string?)Assert.IsType<JsonObject>(sample.any)["x"]![1]!["y"]);
        Assert.Equal([1L, 1.5, "a", true, null], sample.mixed);
        Assert.Equal(5000000000L, sample.map!["a"]);
    }

    [Fact]
    public void A_reference_to_an_outer_object_is_skipped()
    {
        var outer = new Sample { name = "outer", any = "x", inner = new Sample { name = "inner", any = "y" } };
        outer.inner.inner = outer;
        outer.inner.map = new() { ["back"] = outer, ["other"] = 1 };
        outer.inner.mixed = [outer, 2];

        var inner = JsonUtil.ToJsonObject(outer)!["inner"]!.AsObject();

        Assert.Equal("inner", (string?)inner["name"]);
        Assert.False(inner.ContainsKey("inner"));
        Assert.Equal("""{"other":1}""", inner["map"]!.ToJsonString());
        Assert.Equal("[2]", inner["mixed"]!.ToJsonString());
    }

    public static TheoryData<string> BadTexts => new(
        "", "nul", "[1]", "{\"count\":", """{"count":"x"}""", """{"count":99999999999}""", """{"share":1e99}""", """{"mixed":{}}""",
        """{"date":"yesterday"}""", """{"map":[null]}""", """{"name":null""", """{"any":""" + new string('[', 5000),
        string.Concat(Enumerable.Repeat("""{"inner":""", 5000)));

    [Theory]
    [MemberData(nameof(BadTexts))]
    public void Invalid_json_throws_a_json_exception(string text) =>
        Assert.ThrowsAny<JsonException>(() => JsonUtil.FromJson<Sample>(text));
}
