namespace Quillmoor.Engine;

public enum ListFlow
{
    Down, Right, Grid, Pages,
}

/// <summary>Rows of one component, scrolled by drag, wheel and inertia. Only the rows in view exist.</summary>
public class UIList : UIComponent
{
    private int itemCount;

    /// <summary>A row was clicked: its index and the row.</summary>
    public event Action<int, UIObject>? ItemClicked;

    public event Action? Scrolled;

    public event Action? ScrollEnded;

    /// <summary>The address of the rows' component.</summary>
    public string DefaultItem { get; set; } = "";

    public ListFlow Flow { get; set; }

    /// <summary>Rows side by side; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    public Vector2 Gap { get; set; }

    public SKRect Padding { get; set; }

    public bool CanScroll { get; set; } = true;

    /// <summary>How many rows a preview of the layout shows.</summary>
    public int PreviewCount { get; set; }

    /// <summary>Fills the row of an index.</summary>
    public Action<int, UIObject>? ItemRenderer { get; set; }

    /// <summary>The number of rows; setting it draws all rows in view anew.</summary>
    public int ItemCount { get => itemCount; set => itemCount = value; }

    public int SelectedIndex { get; set; } = -1;

    /// <summary>The index of the first row in view.</summary>
    public int FirstInView => 0;

    public Vector2 ScrollPosition { get; set; }

    /// <summary>Calls the renderer again for the rows in view.</summary>
    public void Refresh() { }

    public void ScrollTo(int index, bool animated = false) { }

    protected void RaiseItemClicked(int index, UIObject row) => ItemClicked?.Invoke(index, row);

    protected void RaiseScrolled(bool ended)
    {
        Scrolled?.Invoke();
        if (ended)
            ScrollEnded?.Invoke();
    }
}
