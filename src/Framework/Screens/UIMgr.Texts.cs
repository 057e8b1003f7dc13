using System.Text.Json;
using System.Xml;

namespace Quillmoor;

/// <summary>Fonts and the language of the layouts.</summary>
public sealed partial class UIMgr
{
    private const string LanguageKey = "UIMgr_switchLanguage";
    private const string LanguageFolder = AssetFolders.Data + "MultiLanguage/";

    /// <summary>The language code of the texts in layouts.</summary>
    public string UILanguage { get; private set; } = "";

    /// <summary>Sets the font for texts whose own font is missing.</summary>
    public void RegisterDefaultFont(string fontName)
    {
        RegisterFont(fontName);
        Run.UI.Fonts.Fallback = fontName;
    }

    /// <summary>Loads fonts from the folder "DynamicFont" in advance.</summary>
    public void RegisterFont(params string[] fontNames)
    {
        foreach (var name in fontNames)
            Run.UI.Fonts.Load(name);
    }

    /// <summary>Replaces one font by another, if the other one can be loaded.</summary>
    public void RegisterReplaceFont(string alias, string fontName)
    {
        if (Run.UI.Fonts.Load(fontName) != null)
            Run.UI.Fonts.Register(alias, fontName);
    }

    public void RegisterMapFont(string alias, string fontName) => Run.UI.Fonts.Register(alias, GetFont(fontName).Name);

    public TextFont GetFont(string name) => Run.UI.Fonts.Get(name);

    /// <summary>Changes the language of all screens and saves the choice.</summary>
    public void SetSwitchLanguage(string code)
    {
        var settings = AppConst.Instance;
        if (!settings.MultiLanguage || string.IsNullOrWhiteSpace(code) || (code == UILanguage && code == settings.DefaultLanguage)
            || !ReadLanguages().Contains(code) || !LoadLanguage(code))
            return;
        PrefsUtil.WriteObject(LanguageKey, code);
        AppDispatcher.Instance.Dispatch(AppMsg.SwitchLanguage);
        foreach (var ui in openUIs.ToArray().Reverse())
            ui.SwitchLanguage();
    }

    private void StartLanguage()
    {
        var settings = AppConst.Instance;
        if (!settings.MultiLanguage)
            return;
        UILanguage = settings.DefaultLanguage;
        var languages = ReadLanguages();
        if (languages.Count == 0)
            return;
        var code = PrefsUtil.ReadObject<string>(LanguageKey);
        if (string.IsNullOrWhiteSpace(code))
            code = LangueUtil.GetLangue(languages);
        if (!string.IsNullOrWhiteSpace(code) && code != UILanguage)
            LoadLanguage(code);
    }

    private List<string> ReadLanguages()
    {
        try
        {
            return ReadText("#MultiLanguageInfo") is { } list ? JsonUtil.FromJson<List<string>>(list) ?? [] : [];
        }
        catch (JsonException e)
        {
            LogUtil.LogError("[UIMgr]" + e.Message);
            return [];
        }
    }

    private bool LoadLanguage(string code)
    {
        try
        {
            if (ReadText(code) is not { } strings)
                return false;
            Run.UI.Fonts.Language = code;
            Run.UI.Packages.SetStrings(strings);
        }
        catch (XmlException e)
        {
            LogUtil.LogError($"[UIMgr]{code}: {e.Message}");
            return false;
        }
        UILanguage = AppConst.Instance.SwitchLanguage = code;
        return true;
    }

    private static string? ReadText(string name)
    {
        var text = ResourcesLoader.Instance.SyncLoadText(LanguageFolder + name)?.Text;
        return string.IsNullOrWhiteSpace(text) ? null : text;
    }
}
