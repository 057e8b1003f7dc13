namespace Quillmoor;

/// <summary>Shortcuts to the texts of a language controller.</summary>
public abstract class LangueText<TCtrl> where TCtrl : LangueCtrl
{
    private static TCtrl Ctrl => (TCtrl)ModuleMgr.Instance.GetCtrl(typeof(TCtrl).Name)!;

    public static bool IsMultiLanguage() => LangueCtrl.IsMultiLanguage();

    public static string GetText(int id) => Ctrl.GetText(id);

    public static string GetText(int id, string otherwise) => Ctrl.GetText(id, otherwise);

    public static string GetText(string key) => Ctrl.GetText(key);

    public static string GetText(string key, string otherwise) => Ctrl.GetText(key, otherwise);

    public static string Translate(string text) => Ctrl.Translate(text);
}

public abstract class LangueText : LangueText<LangueCtrl>;

public abstract class LangueGameText : LangueText<LangueGameCtrl>;

public abstract class LangueConfigText : LangueText<LangueConfigCtrl>;
