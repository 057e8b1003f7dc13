namespace Quillmoor.Engine;

/// <summary>A text with pictures in its lines and links that can be clicked.</summary>
public class UIRichText : UIText
{
    private Dictionary<string, Texture?>? pictures;

    public event Action<string>? LinkClicked;

    /// <summary>Gives the place "[img=name]" a picture of the game.</summary>
    public void SetPicture(string name, Texture? picture)
    {
        (pictures ??= [])[name] = picture;
        Refresh();
    }

    protected override Texture? FindPicture(string name) => pictures?.GetValueOrDefault(name) ?? base.FindPicture(name);

    protected internal override UIObject? HitTest(Vector2 point) => LinkClicked != null && Layout.LinkAt(point) != null ? this : base.HitTest(point);

    protected internal override void OnClicked(UIEvent click)
    {
        if (Layout.LinkAt(RootToLocal(click.Position)) is { } link)
            LinkClicked?.Invoke(link);
        base.OnClicked(click);
    }
}
