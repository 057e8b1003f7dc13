using System.Text.RegularExpressions;
using static Quillmoor.G010_setting;

namespace Quillmoor;

/// <summary>Gives a text in the player's language, else in the fallback language.</summary>
public partial class LangueCtrl : BaseCtrl
{
    private static readonly string[] NoLanguages = ["id", "key", "keyDesc", "desc"];

    /// <summary>The languages that the table has; known once it is read.</summary>
    public List<string> LanguageColumns { get; set; } = [];

    protected virtual BaseVOModel Table => LangueVOModel.Instance;

    public static string CurrentLanguage() => AppConst.Instance.SwitchLanguage;

    public static bool IsMultiLanguage() => AppConst.Instance.MultiLanguage;

    public string GetText(int id) => Find(id) ?? id.ToString(CultureInfo.InvariantCulture);

    public string GetText(int id, string otherwise) => (IsMultiLanguage() && Table.HasId(id) ? Find(id) : null) ?? otherwise;

    public string GetText(string key) => Find(key) ?? key;

    public string GetText(string key, string otherwise) => (IsMultiLanguage() && Table.HasKey(key) ? Find(key) : null) ?? otherwise;

    /// <summary>A text from elsewhere, such as the server's: in the player's language where the table has it, else as it is. A number in it stays.</summary>
    public string Translate(string text)
    {
        if (Table.HasKey(text))
            return GetText(text);
        var number = Number().Match(text).Value;
        var pattern = number.Length > 0 ? text.Replace(number, "{0}", StringComparison.Ordinal) : text;
        return Table.HasKey(pattern) ? GetText(pattern).Replace("{0}", number, StringComparison.Ordinal) : text;
    }

    /// <summary>Offers all languages in a list, each in its own words; a click on one shows the game in it. Gives the present one's name.</summary>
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

/// <summary>The same for the texts of the board.</summary>
public sealed class LangueGameCtrl : LangueCtrl
{
    protected override BaseVOModel Table => LangueGameVOModel.Instance;
}

/// <summary>The same for texts that belong to other tables.</summary>
public sealed class LangueConfigCtrl : LangueCtrl
{
    protected override BaseVOModel Table => LangueConfigVOModel.Instance;
}
