namespace Quillmoor.Engine;

/// <summary>A description from which world objects are created.</summary>
public class Template(string name)
{
    public string Name { get; } = name;

    /// <summary>Texture of its first sprite, or null.</summary>
    public virtual Texture? Sprite => null;

    /// <summary>Creates a new object with its children and components.</summary>
    public virtual SceneObject Create(SceneObject? parent = null) => new(Name, parent);
}

/// <summary>Turns a texture into a template for an object that shows it.</summary>
internal sealed class PictureTemplate(string name, Texture picture) : Template(name)
{
    public override Texture Sprite => picture;

    public override SceneObject Create(SceneObject? parent = null)
    {
        var item = base.Create(parent);
        item.Add<SpriteRenderer>().Sprite = picture;
        return item;
    }
}
