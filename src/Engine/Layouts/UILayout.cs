namespace Quillmoor.Engine;

/// <summary>One child of a layout. It is read once and then applied to each new component.</summary>
internal sealed class UIPart
{
    public required string Name { get; init; }

    /// <summary>Creates the object. An exception is logged with the name of the layout.</summary>
    public required Func<UIObject> Create { get; init; }

    /// <summary>Actions that set the properties of a new object, in this order.</summary>
    public required Action<UIObject>[] Settings { get; init; }

    public Vector2 At { get; init; }

    public Vector2? Size { get; init; }

    public Vector2 Pin { get; init; }

    public Vector2 Stretch { get; init; }

    /// <summary>The text of the layout and its key in the language files.</summary>
    public (string Key, string Text)? Text { get; init; }

    public IReadOnlyList<string> GroupMembers { get; init; } = [];

    public IReadOnlyList<UICondition> Conditions { get; init; } = [];

    public IReadOnlyList<UIPageValue> PageValues { get; init; } = [];
}

/// <summary>A set of pages of one controller.</summary>
internal sealed record UICondition(int Controller, int[] Pages);

/// <summary>A property value for some pages. On all other pages the child keeps its normal value.</summary>
internal sealed record UIPageValue(UICondition On, UIProperty Property, object Value);

/// <summary>The content of a layout file.</summary>
internal sealed class UILayout(UIPackage package, string name, string item)
{
    public UIPackage Package { get; } = package;

    public string Name { get; } = name;

    public string Address { get; } = "ui://" + package.Id + item;

    public Vector2 Size { get; set; }

    /// <summary>Creates an instance of the base class, for a component without a generated class.</summary>
    public Func<UIComponent> CreateDefault { get; set; } = static () => new UIComponent();

    public Action<UIObject>[] Settings { get; set; } = [];

    /// <summary>Index of the child that masks the component.</summary>
    public int? Mask { get; set; }

    /// <summary>Index of the child whose area is cut out of the component.</summary>
    public int? Hole { get; set; }

    public List<(string Name, string[] Pages, int Selected)> Controllers { get; } = [];

    public List<UIPart> Parts { get; } = [];

    public List<UITransitionPlan> Transitions { get; } = [];

    /// <summary>Adds children, controllers and transitions to a new component.</summary>
    public void Build(UIComponent into, UIPackages packages)
    {
        (into.Address, into.Language) = (Address, packages.Language);
        into.Size = Size;
        foreach (var setting in Settings)
            setting(into);
        foreach (var (controller, pages, selected) in Controllers)
        {
            var made = new UIController(controller, pages);
            into.AddController(made);
            made.SetSelectedIndex(selected);
        }
        foreach (var part in Parts)
            Add(part, into, packages);
        foreach (var part in Parts)
        {
            foreach (var member in part.GroupMembers)
                ((UIGroup)into.GetChild(part.Name)!).Add(into.GetChild(member)!);
        }
        foreach (var transition in Transitions)
            into.AddTransition(new UITransition(transition));
        into.MaskChild = Mask is { } mask ? into.Children[mask] : null;
        into.HoleChild = Hole is { } hole ? into.Children[hole] : null;
        UIPages.Bind(into, Parts);
        into.OnBuilt();
        into.OnConstruct();
    }

    private void Add(UIPart part, UIComponent into, UIPackages packages)
    {
        UIObject child;
        try
        {
            child = part.Create();
        }
        catch (Exception e)
        {
            // Add an empty component, because code finds the other children by index.
            into.Run.Log.Error($"[UI]{Package.Name}/{Name}: '{part.Name}' cannot be created: {e.Message}");
            child = new UIComponent();
        }
        (child.Name, child.Pivot) = (part.Name, new Vector2(0.5f));
        if (part.Size is { } size)
            child.Size = size;
        foreach (var setting in part.Settings)
            setting(child);
        if (part.Text is { } text)
            packages.Translate(child, text);
        into.AddChild(child);
        (child.Pin, child.Stretch) = (part.Pin, part.Stretch);
        child.Position = part.At + child.PinOrigin;
    }
}
