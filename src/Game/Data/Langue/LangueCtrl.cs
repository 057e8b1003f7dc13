using System.Text.RegularExpressions;
using static Quillmoor.G010_setting;

namespace Quillmoor;

/// <summary>Looks up texts in the player's language. Falls back to the default language.</summary>
public partial class LangueCtrl : BaseCtrl
{
    private static readonly string[] NoLanguages = ["id", "key", "keyDesc", "desc"];

    /// <summary>The languages of the table. Empty until the table is read.</summary>
    public List<string> LanguageColumns { get; set; } = [];

    protected virtual BaseVOModel Table => LangueVOModel.Instance;

    public static string CurrentLanguage() => AppConst.Instance.SwitchLanguage;

    public static bool IsMultiLanguage() => AppConst.Instance.MultiLanguage;

    public string GetText(int id) => Find(id) ?? id.ToString(CultureInfo.InvariantCulture);

    public string GetText(int id, string otherwise) => (IsMultiLanguage() && Table.HasId(id) ? Find(id) : null) ?? otherwise;

    public string GetText(string key) => Find(key) ?? key;

    public string GetText(string key, string otherwise) => (IsMultiLanguage() && Table.HasKey(key) ? Find(key) : null) ?? otherwise;

    /// <summary>Translates a text of the server. Returns the text itself if the table does not have it. A number in the text is kept.</summary>
    public string Translate(string text)
    {
        if (Table.HasKey(text))
            return GetText(text);
        var number = Number().Match(text).Value;
        var pattern = number.Length > 0 ? text.Replace(number, "{0}", StringComparison.Ordinal) : text;
        return Table.HasKey(pattern) ? GetText(pattern).Replace("{0}", number, StringComparison.Ordinal) : text;
    }

    /// <summary>Fills a list with all languages. A click on one switches the game to it. Returns the name of the current language.</summary>
    public static string SetMultiLangueSwitchGList(UIList list)
    {
        list.ItemRenderer = ShowLanguage;
        list.ItemCount = BaseLangueVO.Languages.Count;
        list.SelectedIndex = Math.Max(0, BaseLangueVO.Languages.ToList().FindIndex(static language => language.Code == CurrentLanguage()));
        return BaseLangueVO.Languages[list.SelectedIndex].Name;
    }

    protected override void AddListeners() => AppDispatcher.AddListener(AppMsg.LocalConfigParsed, OnConfigParsed);

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Number();

    private static void ShowLanguage(int index, UIObject row)
    {
        var (name, code) = BaseLangueVO.Languages[index];
        ((btn_languageSelect)row).Language.SetText(name);
        row.SetClick(() =>
        {
            if (code != CurrentLanguage())
                UIMgr.Instance.SetSwitchLanguage(code);
        });
    }

    private void OnConfigParsed()
    {
        if (IsMultiLanguage())
            LanguageColumns = [.. Table.GetFieldKeys().Except(NoLanguages)];
    }

    private string? Find(int id) =>
        Filled(Table.GetStringByFieldKey(id, CurrentLanguage())) ?? Filled(Table.GetStringByFieldKey(id, AppConst.Instance.DefaultLanguage));

    private string? Find(string key) =>
        Filled(Table.GetStringByFieldKey(key, CurrentLanguage())) ?? Filled(Table.GetStringByFieldKey(key, AppConst.Instance.DefaultLanguage));

    private static string? Filled(string text) => string.IsNullOrWhiteSpace(text) ? null : text;
}

/// <summary>Looks up the texts of the board.</summary>
public sealed class LangueGameCtrl : LangueCtrl
{
    protected override BaseVOModel Table => LangueGameVOModel.Instance;
}

/// <summary>Looks up texts that belong to rows of other tables.</summary>
public sealed class LangueConfigCtrl : LangueCtrl
{
    protected override BaseVOModel Table => LangueConfigVOModel.Instance;
}
