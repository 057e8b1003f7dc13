using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>Loads the packages of layouts in the folder "UI" and creates their components.</summary>
public sealed class UIPackages : IUpdating
{
    private const double ReadAheadTime = 0.002;
    private const string Folder = "UI/";
    private readonly GameRun run;
    private readonly Dictionary<string, Func<UIComponent>> classes = [];
    private readonly Dictionary<string, UIPackage> packages = [];
    private readonly Dictionary<string, UIPackage> unused = [];
    private readonly Dictionary<string, UILayout> layouts = [];
    private readonly Dictionary<string, string> pictures = [];
    private readonly Dictionary<string, Texture?> textures = [];
    private readonly HashSet<string> reported = [];
    private Queue<ResourceFile>? ahead;
    private Dictionary<string, string> strings = [];

    internal UIPackages(GameRun run, TextFonts fonts)
    {
        this.run = run;
        Theme = ReadTheme(fonts);
    }

    /// <summary>The layout file and line that are being read, for log messages.</summary>
    internal string Reading { get; set; } = "";

    public UITheme Theme { get; private set; }

    public IReadOnlyCollection<UIPackage> All => packages.Values;

    /// <summary>Registers the class for an address. The last registration is used.</summary>
    public void Register(string address, Func<UIComponent> create) => classes[address] = create;

    /// <summary>Loads a package, unless it is already loaded. Layouts with errors are logged and skipped.</summary>
    public UIPackage? Add(string name)
    {
        if (packages.TryGetValue(name, out var known))
            return known;
        if (run.Resources.Find(Folder + name + "/package", ".xml") is not { } file)
        {
            run.Log.Error($"[UI]there is no package '{name}'");
            return null;
        }
        if (!unused.Remove(name, out var package))
            package = Read(name, file);
        while (package.Unread.Count > 0)
            ReadNext(package);
        packages[name] = package;
        foreach (var (item, source) in package.PicturesByItem)
            pictures["ui://" + package.Id + item] = source;
        foreach (var (picture, item) in package.Pictures)
            pictures[$"ui://{name}/{picture}"] = package.PicturesByItem[item];
        foreach (var layout in package.Layouts.Values)
        {
            if (layouts.TryGetValue(layout.Address, out var other) && other.Name != layout.Name)
                run.Log.Error($"[UI]{run.Resources.Find($"{Folder}{name}/{layout.Name}", ".xml")?.Place}(1): {other.Package.Name}/{other.Name} has the same item id");
            layouts[layout.Address] = layout;
        }
        return package;
    }

    public UIPackage? Get(string name) => packages.GetValueOrDefault(name);

    /// <summary>Removes a package. Existing components stay.</summary>
    public void Remove(string name)
    {
        if (!packages.Remove(name, out var package))
            return;
        unused[name] = package;
        foreach (var layout in package.Layouts.Values)
            layouts.Remove(layout.Address);
    }

    /// <summary>Removes all packages. Their layouts stay in a cache.</summary>
    public void RemoveAll()
    {
        foreach (var (name, package) in packages)
            unused[name] = package;
        packages.Clear();
        layouts.Clear();
        pictures.Clear();
    }

    internal void Reload(TextFonts fonts)
    {
        RemoveAll();
        unused.Clear();
        textures.Clear();
        strings.Clear();
        Theme = ReadTheme(fonts);
        if (ahead == null)
            return;
        ahead = null;
        ReadAhead();
    }

    /// <summary>Reads all layouts in advance, a few in each frame, so that screens open without a delay.</summary>
    public void ReadAhead()
    {
        ahead ??= new Queue<ResourceFile>(run.Resources.List(Folder).Where(static file => file.Name == "package"));
        run.UI.StartUpdating(this);
    }

    bool IUpdating.Update(double seconds)
    {
        for (var end = run.Clock.RealTime + ReadAheadTime; run.Clock.RealTime < end && ahead!.TryPeek(out var file);)
        {
            var name = file.Path.Split('/')[1];
            if (packages.ContainsKey(name))
                ahead.Dequeue();
            else if (!unused.TryGetValue(name, out var package))
                unused[name] = Read(name, file);
            else if (package.Unread.Count > 0)
                ReadNext(package);
            else
                ahead.Dequeue();
        }
        return ahead!.Count > 0;
    }

    /// <summary>Returns the address of a component or image ("ui://" + package id + item id), or null.</summary>
    public string? AddressOf(string package, string item)
    {
        if (!packages.TryGetValue(package, out var found))
            return null;
        return found.Layouts.TryGetValue(item, out var layout) ? layout.Address
            : found.Pictures.TryGetValue(item, out var id) ? "ui://" + found.Id + id : null;
    }

    /// <summary>Creates a component. Logs an error and returns null if it does not exist.</summary>
    public UIComponent? Create(string package, string component)
    {
        if (Add(package)?.Layouts.GetValueOrDefault(component) is { } layout)
            return Make(layout);
        run.Log.Error($"[UI]there is no component '{package}/{component}'");
        return null;
    }

    /// <summary>Creates the component or image of an address. Logs an error and returns null if it does not exist.</summary>
    public UIObject? Create(string address)
    {
        if (layouts.TryGetValue(address, out var layout))
            return Make(layout);
        if (pictures.TryGetValue(address, out var source))
            return new UIImage { Source = source };
        run.Log.Error($"[UI]there is no component or image '{address}'");
        return null;
    }

    /// <summary>
    /// Sets the texts of a language and translates the whole stage. Each text has the package id, item id and child name as its key.
    /// </summary>
    public void SetStrings(string xml)
    {
        strings = XDocument.Parse(xml).Root!.Elements("string")
            .GroupBy(static entry => entry.Attribute("name")?.Value ?? "")
            .ToDictionary(static same => same.Key, static same => same.Last().Value);
        Language++;
        TranslateAll(run.UI);
    }

    /// <summary>
    /// Version number of the texts. Increases with each change of language, so that a component off the stage can find out later if its texts are
    /// outdated.
    /// </summary>
    internal int Language { get; private set; }

    /// <summary>Shows a text of the layout in the current language.</summary>
    internal void Translate(UIObject item, (string Key, string Text) design)
    {
        var text = strings.GetValueOrDefault(design.Key, design.Text);
        if (item is UIButton button)
            item = button.TitleText ?? item;
        if (item is not UIText { IsDesignText: true } shown)
            return;
        shown.Design = design;
        shown.Text = text;
    }

    /// <summary>Translates all texts of a component and its descendants, except those that code has set.</summary>
    public void TranslateAll(UIComponent component)
    {
        component.Language = Language;
        foreach (var child in component.Children)
        {
            if (child is UIText { Design: { } design })
                Translate(child, design);
            else if (child is UIComponent inner)
                TranslateAll(inner);
        }
    }

    /// <summary>Returns the image of a "ui://" address, of a name in the package of an object, or of a path.</summary>
    public Texture? Picture(string name, UIObject? near = null)
    {
        if (name.Length == 0)
            return null;
        if (!pictures.TryGetValue(name, out var path))
            path = NameNear(name, near) ?? name;
        if (textures.TryGetValue(path, out var texture))
            return texture;
        texture = run.Resources.Load<Texture>(path);
        if (texture == null)
            run.Log.Warning($"[UI]there is no image '{name}'");
        return textures[path] = texture;
    }

    private string? NameNear(string name, UIObject? near)
    {
        for (var item = near; item != null; item = item.Parent)
        {
            if (item is UIComponent { Address.Length: > 0 } component && layouts.TryGetValue(component.Address, out var layout)
                && layout.Package.Pictures.TryGetValue(name, out var id))
                return layout.Package.PicturesByItem[id];
        }
        return null;
    }

    private UIComponent? Make(UILayout layout)
    {
        try
        {
            var component = (classes.GetValueOrDefault(layout.Address) ?? layout.CreateDefault)();
            component.Name = layout.Name;
            layout.Build(component, this);
            return component;
        }
        catch (Exception e)
        {
            run.Log.Exception(e, $"{layout.Package.Name}/{layout.Name}");
            return null;
        }
    }

    /// <summary>Reads package.xml and lists the layout files.</summary>
    private UIPackage Read(string name, ResourceFile file)
    {
        var layouts = run.Resources.List($"{Folder}{name}/").Where(layout => layout.EndsWith(".xml") && layout.Path != file.Path);
        var unread = new Queue<ResourceFile>(layouts.OrderBy(static layout => layout.Name, StringComparer.Ordinal));
        var package = new UIPackage(name, "") { Unread = unread };
        try
        {
            var root = file.ReadXml();
            package = new UIPackage(name, root.Attribute("id")?.Value ?? name) { Unread = unread };
            foreach (var picture in root.Elements("picture"))
                package.AddPicture(picture.Attribute("name")!.Value, picture.Attribute("item")?.Value, picture.Attribute("src")!.Value);
        }
        catch (Exception e)
        {
            run.Log.Error($"[UI]{file} cannot be read: {e.Message}");
        }
        return package;
    }

    private void ReadNext(UIPackage package)
    {
        var file = package.Unread.Dequeue();
        try
        {
            package.Add(new UILayoutReader(this, package, file).Read());
        }
        catch (Exception e)
        {
            run.Log.Error($"[UI]{(e is UIFormatException ? e.Message : $"{file}: {e.Message}")}");
        }
        Reading = "";
    }

    private UITheme ReadTheme(TextFonts fonts)
    {
        var file = run.Resources.Find(Folder + "theme", ".xml");
        try
        {
            return new UITheme(file?.Place ?? "theme.xml", file?.ReadXml(), fonts, Report);
        }
        catch (Exception e) when (e is System.Xml.XmlException or IOException or UnauthorizedAccessException)
        {
            run.Log.Error($"[UI]{file}: {e.Message}");
            return new UITheme("theme.xml", null, fonts, Report);
        }
    }

    /// <summary>Logs an error of the theme once, and once for each line of a layout that is affected.</summary>
    private void Report(string fault)
    {
        if (reported.Add(Reading + fault))
            run.Log.Error($"[UI]{Reading}{fault}");
        reported.Add(fault);
    }
}
