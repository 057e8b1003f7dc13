namespace Quillmoor;

/// <summary>Picks the language to show from what the device speaks and what the game has texts for.</summary>
public static class LangueUtil
{
    /// <summary>The device's language without its region.</summary>
    public static string GetLangue() => (Channel.Current.GetLang() ?? "").Split('_')[0];

    /// <summary>The best language of a list for this device.</summary>
    public static string GetLangue(IReadOnlyCollection<string> supported)
    {
        var device = Channel.Current.GetLang() ?? "";
        var parts = device.Replace('-', '_').Split('_');
        return MatchLangue(device, supported)
            ?? (parts.Length > 2 ? MatchLangue($"{parts[0]}_{parts[1]}", supported) : null)
            ?? MatchLangue(Channel.Current.GetLangCode() ?? "", supported)
            ?? MatchLangue(AppConst.Instance.DefaultLanguage, supported)
            ?? AppConst.Instance.DefaultLanguage;
    }

    /// <summary>The entry of a list that stands for a code; "@in" stands for "in".</summary>
    public static string? MatchLangue(string code, IReadOnlyCollection<string> supported)
    {
        var candidate = code.Replace('-', '_');
        foreach (var form in (string[])[candidate, "@" + candidate])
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
