using System.Text.Json.Serialization;

namespace Quillmoor;

/// <summary>A text in all languages, one column each.</summary>
public abstract class BaseLangueVO : KeyVO
{
    public string? en, zh, zh_CN, es, fr, ja, de, ru, pt;

    [JsonPropertyName("@in")]
    public string? @in;

    public string? hi_IN, vi, tr, ar, pl, th, ko, uk, ro;
}

/// <summary>Texts of the whole game.</summary>
[Table(VOIdentifyType.Local)]
public sealed class LangueVO : BaseLangueVO
{
    public string? ms;
}

/// <summary>A country's names and what phone numbers there begin with. The key is its code of two letters.</summary>
[Table(VOIdentifyType.Client)]
public sealed class CountryPhoneVO : BaseLangueVO
{
    public string phoneCode = "";
    public string? ms;
}

/// <summary>Texts of the board.</summary>
[Table(VOIdentifyType.Local)]
public sealed class LangueGameVO : BaseLangueVO;

/// <summary>Texts that belong to other tables, such as the tips of the tutorial.</summary>
[Table(VOIdentifyType.Local)]
public sealed class LangueConfigVO : BaseLangueVO;
