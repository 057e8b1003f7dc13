using System.Text.Json.Serialization;

namespace Quillmoor;

/// <summary>A text in all languages, with one column for each.</summary>
public abstract class BaseLangueVO : KeyVO
{
    /// <summary>All languages with their own names, in the order of the language list.</summary>
    public static IReadOnlyList<(string Name, string Code)> Languages { get; } =
    [
        ("English", "en"), ("繁體中文", "zh"), ("简体中文", "zh_CN"), ("Español", "es"), ("français", "fr"), ("日本語", "ja"), ("Deutsch", "de"),
        ("русский", "ru"), ("Português", "pt"), ("Bahasa Indonesia", "@in"), ("हिन्दी", "hi_IN"), ("Tiếng Việt", "vi"), ("Türkçe", "tr"),
        ("العربية", "ar"), ("język polski", "pl"), ("ไทย", "th"), ("한국어", "ko"), ("Українська", "uk"), ("Română", "ro"), ("Malay", "ms"),
    ];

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

/// <summary>The names of a country and its dialling code. The key is the two-letter country code.</summary>
[Table(VOIdentifyType.Client)]
public sealed class CountryPhoneVO : BaseLangueVO
{
    public string phoneCode = "";
    public string? ms;
}

/// <summary>Texts of the board.</summary>
[Table(VOIdentifyType.Local)]
public sealed class LangueGameVO : BaseLangueVO;

/// <summary>Texts of other tables, such as the tips of the tutorial.</summary>
[Table(VOIdentifyType.Local)]
public sealed class LangueConfigVO : BaseLangueVO;
