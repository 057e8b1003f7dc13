/*
 * Parses the XML of one layout file into a UILayout, whose settings and create functions run later
 * for each component built. Read checks names, pages and values first, so most of the work is done
 * once per file. It goes through controllers, then children, then transitions, and finally mask
 * and hole, because later steps look up names that earlier ones have added. At wraps the reading
 * of an element, so that a failure can be tied to its place in the file. The reader keeps the
 * layout in a field that its helpers share.
 */
using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>Reads a layout file.</summary>
internal sealed class UILayoutReader(UIPackages packages, UIPackage package, ResourceFile file)
{
    /// <summary>
    /// Attributes that ReadSettings skips because they are not properties to set. A new attribute
    /// of this sort must be added here, or ReadSettings looks it up as a property and throws if
    /// there is none.
    /// </summary>
    private static readonly string[] Placing = ["name", "at", "size", "pin", "stretch", "when", "use", "item", "of", "translate"];
    private readonly UITheme theme = packages.Theme;
    /// <summary>
    /// Null until Read creates it. The helpers that use it may run only after that.
    /// </summary>
    private UILayout layout = null!;

    public UILayout Read()
    {
        var root = file.ReadXml();
        return At(root, () =>
        {
            layout = new UILayout(package, file.Name, Text(root, "item") ?? file.Name) { Size = UIValues.Pair(Text(root, "size") ?? "720 1280") };
            ReadRoot(root);
            // Controllers must come before children, because ReadCondition turns controller names
            // into indexes of this list.
            foreach (var child in root.Elements("controller"))
                At(child, () => ReadController(child));
            // Any other element is a child. File order becomes the child index, which mask and
            // hole refer to.
            foreach (var child in root.Elements().Where(static child => child.Name.LocalName is not ("controller" or "transition")))
                layout.Parts.Add(At(child, () => ReadPart(child)));
            foreach (var child in root.Elements("transition"))
                layout.Transitions.Add(At(child, () => UITransitionReader.Read(child)));
            (layout.Mask, layout.Hole) = (PartIndex(Text(root, "mask")), PartIndex(Text(root, "hole")));
            return layout;
        });
    }

    /// <summary>
    /// Null means that the attribute is absent, while an unknown name throws. If names repeat, the
    /// first child wins.
    /// </summary>
    private int? PartIndex(string? name)
    {
        if (name == null)
            return null;
        var index = layout.Parts.FindIndex(part => part.Name == name);
        return index < 0 ? throw new FormatException($"there is no child '{name}'") : index;
    }

    private void ReadRoot(XElement root)
    {
        layout.CreateDefault = root.Name.LocalName switch
        {
            "component" => static () => new UIComponent(),
            "button" => static () => new UIButton(),
            "progress" => static () => new UIProgressBar(),
            var other => throw new FormatException($"a layout cannot be a '{other}'"),
        };
        var settings = new List<Action<UIObject>>();
        foreach (var attribute in root.Attributes())
        {
            var value = attribute.Value;
            // Null means nothing to apply: the attribute is read elsewhere, or its flag asks for
            // no change. Only clip set to true and opaque set to false produce a setting.
            Action<UIObject>? setting = attribute.Name.LocalName switch
            {
                "item" or "size" or "mask" or "hole" => null,
                "clip" when UIValues.Flag(value) => static item => ((UIComponent)item).Clips = true,
                "opaque" when !UIValues.Flag(value) => static item => ((UIComponent)item).Opaque = false,
                "clip" or "opaque" => null,
                "mode" => Set<UIButton, ButtonMode>(UIValues.Word<ButtonMode>(value), static (button, mode) => button.Mode = mode),
                "press" => Set<UIButton, DownEffect>(UIValues.Word<DownEffect>(value), static (button, effect) => button.DownEffect = effect),
                "sound" => Sound(value),
                "value" => Set<UIProgressBar, float>(UIValues.Number(value), static (bar, number) => bar.Value = number),
                "max" => Set<UIProgressBar, float>(UIValues.Number(value), static (bar, number) => bar.Max = number),
                var other => throw new FormatException($"a layout has no '{other}'"),
            };
            if (setting != null)
                settings.Add(setting);
        }
        layout.Settings = [.. settings];
    }

    private void ReadController(XElement entry)
    {
        var pages = (Text(entry, "pages") ?? throw new FormatException("pages are missing")).Split('|');
        // With pages "closed|open", a page of "open" selects index 1. Without the attribute, the
        // first page is selected.
        var selected = Text(entry, "page") is { } page ? PageIndex(page, pages) : 0;
        layout.Controllers.Add((Text(entry, "name") ?? "", pages, selected));
    }

    private UIPart ReadPart(XElement entry)
    {
        // Only a reference of exactly two segments names a package: "icons/star" adds "icons" as a
        // dependency, unless this is that package.
        if ((Text(entry, "use") ?? Text(entry, "item"))?.Split('/') is [var other, _] && other != package.Name)
            package.Dependencies.Add(other);
        // The part is not in the list yet, so Count is its own index: an unnamed third child is
        // called "n2". The name is also part of the translation key, so inserting a child before
        // an unnamed one changes that key.
        var name = Text(entry, "name") ?? "n" + layout.Parts.Count;
        var kind = entry.Name.LocalName;
        var pin = ReadPin(Text(entry, "pin"));
        var text = UIPartKinds.HasText(kind) ? UIPartKinds.TextOf(entry) : "";
        return new UIPart
        {
            Name = name,
            Create = UIPartKinds.Find(kind, entry, theme, packages),
            At = UIValues.Pair(Text(entry, "at") ?? "0"),
            Size = Text(entry, "size") is { } size ? UIValues.Pair(size) : null,
            Pin = pin,
            Stretch = ReadStretch(Text(entry, "stretch")),
            Settings = [.. ReadSettings(kind, entry)],
            Text = text.Length == 0 ? null : (layout.Address["ui://".Length..] + "-" + name, text),
            GroupMembers = kind == "group" ? [.. UIValues.Words(Text(entry, "of") ?? "").Select(member => Neighbour(entry, member))] : [],
            Conditions = [.. UIValues.Words(Text(entry, "when") ?? "").Select(ReadCondition)],
            PageValues = [.. entry.Elements("on").SelectMany(on => At(on, () => ReadPageValues(on, name).ToArray()))],
        };
    }

    /// <summary>
    /// Searches the XML and not the parts read so far, so a group can list members that follow it
    /// in the file.
    /// </summary>
    private static string Neighbour(XElement entry, string name) => entry.Parent!.Elements().Any(other => Text(other, "name") == name)
        ? name
        : throw new FormatException($"there is no child '{name}'");

    private IEnumerable<Action<UIObject>> ReadSettings(string kind, XElement entry)
    {
        // Style comes first so that the other attributes override it wherever they are written.
        // The sort is stable and keeps the rest in file order.
        foreach (var attribute in entry.Attributes().OrderBy(static attribute => attribute.Name.LocalName == "style" ? 0 : 1))
        {
            var name = attribute.Name.LocalName;
            if (Placing.Contains(name) || name == "style" && kind is "button" or "progress" || name == "src" && kind == "figure")
                continue;
            // The result is dropped. The lookup runs here so that an exception from it is raised
            // while reading, at this element, and not when a component is built.
            if (name == "style")
                _ = kind == "graph" ? (object)theme.Ground(attribute.Value) : theme.Text(attribute.Value);
            // A setting specific to the kind wins over a common property of the same name. The
            // property value is read once and shared by all objects made from this part.
            if (UIPartKinds.Setting(kind, name, attribute.Value, theme) is { } own)
                yield return own;
            else if (name == "sound" && kind == "button")
                yield return Sound(attribute.Value);
            else if (UIProperty.Find(name) is { } property && property.Read(theme, attribute.Value) is var value)
                yield return item => property.Set(item, value);
            else
                throw new FormatException($"a {kind} has no '{name}'");
        }
    }

    /// <summary>
    /// Runs lazily, so it has to be enumerated inside At, as ReadPart does with ToArray. Otherwise
    /// an exception would be tied to the wrong element.
    /// </summary>
    private IEnumerable<UIPageValue> ReadPageValues(XElement entry, string name)
    {
        var condition = ReadCondition(Text(entry, "page") ?? throw new FormatException("a page is missing"));
        foreach (var attribute in entry.Attributes().Where(static attribute => attribute.Name.LocalName != "page"))
        {
            if (attribute.Name.LocalName == "text")
            {
                // Each page text gets its own key, made of the child's key and the page as
                // written, such as "n2@open" at its end.
                var key = $"{layout.Address["ui://".Length..]}-{name}@{Text(entry, "page")}";
                yield return new UIPageValue(condition, UIPages.Text, (key, attribute.Value));
                continue;
            }
            var property = UIProperty.Find(attribute.Name.LocalName) ?? throw new FormatException($"a page cannot change '{attribute.Name}'");
            yield return new UIPageValue(condition, property, property.Read(theme, attribute.Value));
        }
    }

    /// <summary>Reads a condition such as "state:0,2" or "state:open": the name of a controller, then pages by index or name.</summary>
    private UICondition ReadCondition(string text)
    {
        var colon = text.IndexOf(':');
        // A missing colon is treated like an unknown controller. For pages "closed|open|busy",
        // "state:closed,2" gives the pages 0 and 2.
        var index = colon < 0 ? -1 : layout.Controllers.FindIndex(controller => controller.Name == text[..colon]);
        if (index < 0)
            throw new FormatException($"'{text}' names no controller of this layout");
        return new UICondition(index, [.. text[(colon + 1)..].Split(',').Select(page => PageIndex(page, layout.Controllers[index].Pages))]);
    }

    private static int PageIndex(string page, string[] pages)
    {
        // A name wins over a number: with pages "2|5", the text "2" means index 0. Only a text
        // that is no page name is parsed as an index, which must be within range.
        var index = Array.IndexOf(pages, page);
        if (index < 0 && (!int.TryParse(page, out index) || index < 0 || index >= pages.Length))
            throw new FormatException($"there is no page '{page}'");
        return index;
    }

    /// <summary>
    /// Each word sets one axis, starting from left and top, and a later word overrides an earlier
    /// one on the same axis. "center" alone gives (0.5, 0.5), but "center bottom" gives (0.5, 1),
    /// because beside other words it is only horizontal.
    /// </summary>
    private static Vector2 ReadPin(string? text)
    {
        var pin = Vector2.Zero;
        foreach (var word in UIValues.Words(text ?? ""))
        {
            pin = word switch
            {
                "left" => pin with { X = 0 },
                "right" => pin with { X = 1 },
                "top" => pin with { Y = 0 },
                "middle" => pin with { Y = 0.5f },
                "bottom" => pin with { Y = 1 },
                "center" => text == "center" ? new Vector2(0.5f) : pin with { X = 0.5f },
                _ => throw new FormatException($"'{word}' is not a side to pin to"),
            };
        }
        return pin;
    }

    private static Vector2 ReadStretch(string? text) => text switch
    {
        null => Vector2.Zero,
        "width" => Vector2.UnitX,
        "height" => Vector2.UnitY,
        "both" => Vector2.One,
        _ => throw new FormatException($"'{text}' is not one of width, height, both"),
    };

    /// <summary>
    /// The clip is loaded when the setting runs on a button, since the resources come from the Run
    /// of that button.
    /// </summary>
    private static Action<UIObject> Sound(string path) => path == "none"
        ? static item => ((UIButton)item).MuteClickSound = true
        : item => ((UIButton)item).Sound = item.Run.Resources.Load<AudioClip>(path);

    /// <summary>
    /// The value is fixed while reading, but the cast happens when the setting is applied, so the
    /// object built must be a TItem.
    /// </summary>
    private static Action<UIObject> Set<TItem, T>(T value, Action<TItem, T> set) where TItem : UIObject => item => set((TItem)item, value);

    private static string? Text(XElement entry, string attribute) => entry.Attribute(attribute)?.Value;

    private void At(XElement entry, Action read) => At(entry, () =>
    {
        read();
        return true;
    });

    private T At<T>(XElement entry, Func<T> read)
    {
        // XElement implements IXmlLineInfo explicitly, hence the cast. The line number is 0 if the
        // XML was loaded without line information.
        packages.Reading = $"{file}({((System.Xml.IXmlLineInfo)entry).LineNumber}): ";
        return UIFormatException.At(entry, file.Place, read);
    }
}
