namespace Quillmoor.Engine;

/// <summary>The description of a world object, read once; every use is a copy of its own.</summary>
public class Template(string name)
{
    public string Name { get; } = name;

    /// <summary>The picture of its sprite renderer, if it has one.</summary>
    public virtual Texture? Sprite => null;

    /// <summary>Makes a new object with all parts and components.</summary>
    public virtual SceneObject Create(SceneObject? parent = null) => new(Name, parent);
}

/// <summary>Any picture is also a template: an object with a sprite renderer.</summary>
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
