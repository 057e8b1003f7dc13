/*
 * Turns an XML description of an object into a tree of parts once, and then builds world objects
 * from that tree as often as asked. The constructor walks the elements recursively, loads the
 * pictures through the store and stores each sprite or particle element as a delegate that adds a
 * renderer to an object. Creating an object walks the finished tree and runs these delegates, so
 * it neither parses XML nor loads pictures again. Format errors therefore appear while the
 * template is read, not when an object is created.
 */
using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>A template from an XML file. It contains an object with its children, sprites, particles and animations.</summary>
internal sealed class TemplateFile : Template
{
    private static readonly Dictionary<string, SKColor> NoNames = [];
    private readonly string file;
    private readonly ResourceStore store;
    private readonly Part root;
    /// <summary>
    /// Set while the tree is read, by the first sprite element in document order that has a
    /// picture. Sprites of nested objects count too, but particles do not. It stays null if no
    /// sprite has a picture.
    /// </summary>
    private Texture? firstSprite;

    private TemplateFile(ResourceFile file, XElement element, ResourceStore store) : base(file.Name)
    {
        (this.file, this.store) = (file.Place, store);
        // Must come last: reading the tree uses the file for error positions, the store for
        // pictures and the name that the base constructor has set.
        root = Read(element);
    }

    public override Texture? Sprite => firstSprite;

    /// <summary>Reads a template. Returns null if the file contains something else, for example a layout or a table of texts.</summary>
    public static TemplateFile? Read(ResourceFile file, ResourceStore store) =>
        file.ReadXml() is { Name.LocalName: "object" } element ? new TemplateFile(file, element, store) : null;

    public override SceneObject Create(SceneObject? parent = null) => Make(root, parent);

    private static SceneObject Make(Part part, SceneObject? parent)
    {
        var item = new SceneObject(part.Name, parent) { Active = part.Active };
        // Templates are flat: position and scale are pairs, so z is 0 for the position and 1 for
        // the scale, and the rotation turns around z only.
        item.LocalPosition = new Vector3(part.At, 0);
        item.LocalScale = new Vector3(part.Scale, 1);
        item.LocalRotation = new Vector3(0, 0, part.Rotation);
        foreach (var add in part.Components)
            add(item);
        // Children follow after the part's own components, even if the file lists them first.
        // Among themselves, components and children each keep their order in the file.
        foreach (var child in part.Children)
            Make(child, item);
        // Objects made from the same part are handed the same dictionary of clips, not a copy for
        // each.
        if (part.Clips.Count > 0)
            item.Add(new MotionPlayer { Clips = part.Clips });
        return item;
    }

    /// <summary>
    /// Nested objects come through here again, so an error is reported with the innermost object,
    /// sprite, particles or transition element around it.
    /// </summary>
    private Part Read(XElement element) => UIFormatException.At(element, file, () => ReadObject(element));

    private Part ReadObject(XElement element)
    {
        // The default is the template's name, for nested objects as well: in "star.xml", a child
        // without a name is also called "star".
        var part = new Part { Name = Name };
        foreach (var attribute in element.Attributes())
        {
            var value = attribute.Value;
            // Each "with" makes a shallow copy that shares the lists of the previous part. That
            // does no harm because they are filled only after this loop.
            part = attribute.Name.LocalName switch
            {
                "name" => part with { Name = value },
                "at" => part with { At = UIValues.Pair(value) },
                "scale" => part with { Scale = UIValues.Pair(value) },
                "rotation" => part with { Rotation = UIValues.Number(value) },
                "active" => part with { Active = UIValues.Flag(value) },
                var other => throw new FormatException($"an object has no '{other}'"),
            };
        }
        foreach (var child in element.Elements())
        {
            switch (child.Name.LocalName)
            {
                case "object":
                    part.Children.Add(Read(child));
                    break;
                case "sprite":
                    part.Components.Add(UIFormatException.At(child, file, () => ReadSprite(child)));
                    break;
                case "particles":
                    part.Components.Add(UIFormatException.At(child, file, () => ReadParticles(child)));
                    break;
                case "transition":
                    var clip = UIFormatException.At(child, file, () => ReadClip(child, element));
                    // Throws if the object already has a clip of this name, so a duplicate makes
                    // the whole template fail to load.
                    part.Clips.Add(clip.Name, clip);
                    break;
                case var other:
                    throw new FormatException($"an object cannot hold '{other}'");
            }
        }
        return part;
    }

    private static UITransitionPlan ReadClip(XElement entry, XElement owner)
    {
        var clip = UITransitionReader.Read(entry);
        foreach (var step in clip.Steps)
        {
            if (step.Kind == UIStepKind.Page)
                throw new FormatException("an object has no pages");
            // A step without a target skips this check. Otherwise the name must be written on an
            // object below the owner: neither the owner itself nor a child that merely got the
            // default name is found. With no nested objects, any target is rejected.
            if (step.Of.Length > 0 && owner.Descendants("object").All(part => part.Attribute("name")?.Value != step.Of))
                throw new FormatException($"there is no object '{step.Of}'");
        }
        return clip;
    }

    private Action<SceneObject> ReadSprite(XElement element)
    {
        var (picture, look, own) = ReadRenderer(element);
        Vector2? size = null;
        // The common attributes are already taken out, so anything left other than the size is an
        // error.
        foreach (var (name, value) in own)
            size = name == "size" ? UIValues.Pair(value) : throw new FormatException($"a sprite has no '{name}'");
        firstSprite ??= picture;
        // The renderer is created inside the delegate, so each object gets its own, while the
        // picture is shared.
        return item =>
        {
            var renderer = new SpriteRenderer { Sprite = picture, Size = size };
            look(renderer);
            item.Add(renderer);
        };
    }

    private Action<SceneObject> ReadParticles(XElement element)
    {
        var (picture, look, own) = ReadRenderer(element);
        var style = new ParticleStyle();
        // Particles play at once unless told otherwise: play="false" turns into waits = true and
        // then PlaysAtOnce = false.
        var waits = false;
        foreach (var (name, value) in own)
        {
            if (name == "play")
                waits = !UIValues.Flag(value);
            else
                style = Read(style, name, value);
        }
        return item =>
        {
            var renderer = new ParticleRenderer { Sprite = picture, Style = style, PlaysAtOnce = !waits };
            look(renderer);
            item.Add(renderer);
        };
    }

    /// <summary>
    /// Returns a changed copy, so the caller has to keep the result. The count is cut to a whole
    /// number: 2.9 becomes 2.
    /// </summary>
    private static ParticleStyle Read(ParticleStyle style, string name, string value) => name switch
    {
        "count" => style with { Count = (int)UIValues.Number(value) },
        "rate" => style with { Rate = UIValues.Number(value) },
        "for" => style with { Duration = UIValues.Number(value) },
        "life" => style with { Life = UIValues.Pair(value) },
        "speed" => style with { Speed = UIValues.Pair(value) },
        "angle" => style with { Angle = UIValues.Pair(value) },
        "size" => style with { Size = UIValues.Pair(value) },
        "rotation" => style with { Rotation = UIValues.Pair(value) },
        "spin" => style with { Spin = UIValues.Pair(value) },
        "distance" => style with { Distance = UIValues.Pair(value) },
        "gravity" => style with { Gravity = UIValues.Number(value) },
        "drag" => style with { Drag = UIValues.Number(value) },
        "grow" => style with { Grow = UIValues.Number(value) },
        "fade" => style with { Fade = UIValues.Number(value) },
        "stay" => style with { InWorld = UIValues.Flag(value) },
        _ => throw new FormatException($"particles have no '{name}'"),
    };

    /// <summary>Reads the attributes that sprites and particles have in common. Returns all others in <c>Own</c>.</summary>
    private (Texture? Picture, Action<Renderer> Look, List<(string Name, string Value)> Own) ReadRenderer(XElement element)
    {
        Texture? picture = null;
        var (color, glow, order) = (SKColors.White, default(SKColor), 0);
        var own = new List<(string, string)>();
        foreach (var attribute in element.Attributes())
        {
            var value = attribute.Value;
            switch (attribute.Name.LocalName)
            {
                case "src":
                    // The picture is loaded while the template is read, and the template's
                    // delegates then keep it in memory. A missing or unreadable picture rejects
                    // the whole template instead of leaving a gap.
                    picture = store.Load<Texture>(value) ?? throw new FormatException($"there is no image '{value}'");
                    break;
                case "color":
                    color = UIValues.Color(value, NoNames);
                    break;
                case "glow":
                    glow = UIValues.Color(value, NoNames);
                    break;
                case "order":
                    order = (int)UIValues.Number(value);
                    break;
                case var other:
                    // Unknown names are not an error yet. The caller knows which ones its element
                    // allows and must reject the rest.
                    own.Add((other, value));
                    break;
            }
        }
        return (picture, renderer => (renderer.Color, renderer.Glow, renderer.SortingOrder) = (color, glow, order), own);
    }

    /// <summary>
    /// Filled while the file is read. Creating objects only reads it, so one tree serves any number
    /// of them.
    /// </summary>
    private sealed record Part
    {
        public string Name { get; init; } = "";

        public Vector2 At { get; init; }

        public Vector2 Scale { get; init; } = Vector2.One;

        public float Rotation { get; init; }

        public bool Active { get; init; } = true;

        public List<Action<SceneObject>> Components { get; } = [];

        public List<Part> Children { get; } = [];

        public Dictionary<string, UITransitionPlan> Clips { get; } = [];
    }
}
