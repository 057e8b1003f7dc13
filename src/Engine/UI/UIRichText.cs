namespace Quillmoor.Engine;

/// <summary>A text that can contain images and clickable links.</summary>
public class UIRichText : UIText
{
    private Dictionary<string, Texture?>? pictures;

    public event Action<string>? LinkClicked;

    /// <summary>Sets the image that is shown for "[img=name]".</summary>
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
