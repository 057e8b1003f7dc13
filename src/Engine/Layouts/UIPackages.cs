using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>The packages of layouts under "UI/" and the typed classes of their components.</summary>
public sealed class UIPackages : IMoving
{
    private const double ReadAheadTime = 0.002;
    private const string Folder = "UI/";
    private readonly GameRun run;
    private readonly Dictionary<string, List<Func<UIComponent>>> classes = [];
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

    /// <summary>The place in a layout file that is read now, for what goes to the log.</summary>
    internal string Reading { get; set; } = "";

    public UITheme Theme { get; private set; }

    public IReadOnlyCollection<UIPackage> All => packages.Values;

    /// <summary>Names the class that is made for an address; the last one holds.</summary>
    public void Register(string address, Func<UIComponent> create)
    {
        if (!classes.TryGetValue(address, out var same))
            classes[address] = same = [];
        same.Remove(create);
        same.Add(create);
    }

    /// <summary>Reads a package by its name; a second call changes nothing. A layout with a fault is named in the log and left out.</summary>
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

    /// <summary>Forgets a package; components made from it stay.</summary>
    public void Remove(string name)
    {
        if (!packages.Remove(name, out var package))
            return;
        unused[name] = package;
        foreach (var layout in package.Layouts.Values)
            layouts.Remove(layout.Address);
    }

    /// <summary>Forgets all packages; what was read and drawn serves the next ones.</summary>
    public void RemoveAll()
    {
        foreach (var (name, package) in packages)
            unused[name] = package;
        packages.Clear();
        layouts.Clear();
        pictures.Clear();
    }

    internal void ReadAnew(TextFonts fonts)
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

    /// <summary>Reads the layouts of all packages bit by bit, so that no screen has to wait for its own.</summary>
    public void ReadAhead()
    {
        ahead ??= new Queue<ResourceFile>(run.Resources.List(Folder).Where(static file => file.Name == "package"));
        run.UI.Move(this);
    }

    bool IMoving.MoveOn(double seconds)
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

    /// <summary>"ui://" + package id + item id of a component or picture, or null.</summary>
    public string? AddressOf(string package, string item)
    {
        if (!packages.TryGetValue(package, out var found))
            return null;
        return found.Layouts.TryGetValue(item, out var layout) ? layout.Address
            : found.Pictures.TryGetValue(item, out var id) ? "ui://" + found.Id + id : null;
    }

    /// <summary>A new component, or null with an error in the log when there is none.</summary>
    public UIComponent? Create(string package, string component)
    {
        if (Add(package)?.Layouts.GetValueOrDefault(component) is { } layout)
            return Make(layout);
        run.Log.Error($"[UI]there is no component '{package}/{component}'");
        return null;
    }

    /// <summary>The component or picture of an address, or null with an error in the log.</summary>
    public UIObject? Create(string address)
    {
        if (layouts.TryGetValue(address, out var layout))
            return Make(layout);
        if (pictures.TryGetValue(address, out var source))
            return new UIImage { Source = source };
        run.Log.Error($"[UI]nothing has the address '{address}'");
        return null;
    }

    /// <summary>Texts of a language by package id + item id and child name; they hold for packages read later too.</summary>
    public void SetStrings(string xml)
    {
        strings = XDocument.Parse(xml).Root!.Elements("string")
            .GroupBy(static entry => entry.Attribute("name")?.Value ?? "")
            .ToDictionary(static same => same.Key, static same => same.Last().Value);
        Language++;
        TranslateAll(run.UI);
    }

    /// <summary>Counts the changes of language, for components that are off the stage meanwhile.</summary>
    internal int Language { get; private set; }

    /// <summary>Shows a design text in the present language.</summary>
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

    /// <summary>Writes the texts of the present language into everything below a component that the game has not filled itself.</summary>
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

    /// <summary>The picture of a "ui://" address, of a name in the package that an object stems from, or of a path.</summary>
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
            run.Log.Warning($"[UI]there is no picture '{name}'");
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
            var component = New(layout);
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

    /// <summary>Where two packages share an id, the class that stands in the package's own group is taken.</summary>
    private UIComponent New(UILayout layout)
    {
        if (!classes.TryGetValue(layout.Address, out var creators))
            return layout.Plain();
        var create = creators.Count == 1 ? null : creators.FindLast(create => create().GetType().DeclaringType?.Name == layout.Package.Name);
        return (create ?? creators[^1])();
    }

    /// <summary>A package without its layouts yet.</summary>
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

    /// <summary>Says once what is wrong with the theme, and again for each place in a layout that is read.</summary>
    private void Report(string fault)
    {
        if (reported.Add(Reading + fault))
            run.Log.Error($"[UI]{Reading}{fault}");
        reported.Add(fault);
    }
}
