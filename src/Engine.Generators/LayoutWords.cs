namespace Quillmoor.Engine.Generators;

/// <summary>All elements of a layout with their attributes and classes.</summary>
internal static class LayoutWords
{
    private const string Common =
        "name at size pin stretch pivot anchor scale rotation alpha visible touch grayed order when";

    private const string Text = " style color font align valign fit lines translate";

    public static readonly Dictionary<string, HashSet<string>> Roots = Table(new()
    {
        ["component"] = "item size clip opaque mask hole",
        ["button"] = "item size clip opaque mask hole mode press sound",
        ["progress"] = "item size clip opaque mask hole value max",
    });

    public static readonly Dictionary<string, HashSet<string>> Children = Table(new()
    {
        ["text"] = Common + Text,
        ["rich"] = Common + Text,
        ["input"] = Common + Text + " prompt max restrict password",
        ["image"] = Common + " src color slice",
        ["loader"] = Common + " src fill color",
        ["graph"] = Common + " style fill radius line",
        ["figure"] = Common + " src play",
        ["component"] = Common + " use",
        ["button"] = Common + " use style icon sound translate",
        ["progress"] = Common + " use style value max",
        ["list"] = Common + " item flow columns gap padding scroll count",
        ["group"] = Common + " of gap",
    });

    /// <summary>Elements that are not children of the component, or that belong inside a child.</summary>
    public static readonly Dictionary<string, HashSet<string>> Others = Table(new()
    {
        ["controller"] = "name pages page",
        ["on"] = "page at text style src play color alpha size scale rotation grayed",
        ["transition"] = "name auto times",
        ["tween"] = "of at for ease times yoyo label scale alpha move rotate",
        ["set"] = "of at visible alpha src page",
        ["play"] = "at sound of transition",
        ["label"] = "name at",
        ["package"] = "id",
        ["picture"] = "name item src",
    });

    private static readonly Dictionary<string, string> Classes = new()
    {
        ["text"] = "UIText",
        ["rich"] = "UIRichText",
        ["input"] = "UITextInput",
        ["image"] = "UIImage",
        ["loader"] = "UILoader",
        ["graph"] = "UIGraph",
        ["figure"] = "UIFigure",
        ["component"] = "UIComponent",
        ["button"] = "UIButton",
        ["progress"] = "UIProgressBar",
        ["list"] = "UIList",
        ["group"] = "UIGroup",
    };

    public static string ClassOf(string element) => "global::Quillmoor.Engine." + Classes[element];

    private static Dictionary<string, HashSet<string>> Table(Dictionary<string, string> words) =>
        words.ToDictionary(pair => pair.Key, pair => new HashSet<string>(pair.Value.Split(' ')));
}
