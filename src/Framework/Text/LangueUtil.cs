namespace Quillmoor;

/// <summary>Selects the language of the game by the device language.</summary>
public static class LangueUtil
{
    /// <summary>Returns the device language without its region.</summary>
    public static string GetLangue() => (IChannel.Current.GetLang() ?? "").Split('_')[0];

    /// <summary>Returns the supported language that fits the device best, otherwise the default language.</summary>
    public static string GetLangue(IReadOnlyCollection<string> supported)
    {
        var language = (IChannel.Current.GetLang() ?? "").Replace('-', '_');
        var parts = language.Split('_');
        return MatchLangue(language, supported)
            ?? (parts.Length > 2 ? MatchLangue($"{parts[0]}_{parts[1]}", supported) : null)
            ?? MatchLangue(IChannel.Current.GetLangCode() ?? "", supported)
            ?? MatchLangue(AppConst.Instance.DefaultLanguage, supported)
            ?? AppConst.Instance.DefaultLanguage;
    }

    /// <summary>Finds a language code in the list. Codes that are reserved words have the prefix "@" there.</summary>
    public static string? MatchLangue(string code, IReadOnlyCollection<string> supported)
    {
        var candidate = code.Replace('-', '_');
        foreach (var form in new[] { candidate, "@" + candidate })
        {
            if (!supported.Contains(form))
                continue;
            LogUtil.LogFormat("[LangueUtil]GetLangue Success: {0}", form);
            return form;
        }
        LogUtil.LogFormat("[LangueUtil]GetLangue Failed: {0}", candidate);
        return null;
    }
}
