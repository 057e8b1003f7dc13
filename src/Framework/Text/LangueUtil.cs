namespace Quillmoor;

/// <summary>Chooses the language of the texts by that of the device.</summary>
public static class LangueUtil
{
    /// <summary>The language without its region.</summary>
    public static string GetLangue() => (IChannel.Current.GetLang() ?? "").Split('_')[0];

    /// <summary>The entry of the list that fits the device best, else the game's default language.</summary>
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

    /// <summary>A code that is a reserved word is listed with an "@" before it.</summary>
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
