namespace Quillmoor.Engine;

/// <summary>A set of pages, of which one is selected. The layout defines what is visible on each page.</summary>
public sealed class UIController(string name, IReadOnlyList<string> pages)
{
    private int selected;

    /// <summary>Raised when another page was selected.</summary>
    public event Action? Changed;

    public string Name { get; } = name;

    public IReadOnlyList<string> Pages { get; } = pages;

    public int PageCount => Pages.Count;

    public UIComponent Owner { get; internal set; } = null!;

    public int SelectedIndex
    {
        get => selected;
        set
        {
            if (Select(value))
                Changed?.Invoke();
        }
    }

    public string SelectedPage
    {
        get => Pages[selected];
        set
        {
            for (var i = 0; i < Pages.Count; i++)
            {
                if (Pages[i] == value)
                    SelectedIndex = i;
            }
        }
    }

    /// <summary>Selects a page by its number or name, as in a layout.</summary>
    public void SelectPage(string page)
    {
        if (int.TryParse(page, out var index))
            SelectedIndex = index;
        else
            SelectedPage = page;
    }

    /// <summary>Selects a page without raising <see cref="Changed"/>.</summary>
    public void SetSelectedIndex(int index) => Select(index);

    internal event Action? Apply;

    private bool Select(int index)
    {
        if (index < 0 || index >= Pages.Count || index == selected)
            return false;
        selected = index;
        Apply?.Invoke();
        return true;
    }
}
