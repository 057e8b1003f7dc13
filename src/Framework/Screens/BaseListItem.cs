namespace Quillmoor;

/// <summary>The code for one cell of a list. It belongs to the same cell as long as the cell exists.</summary>
public abstract class ListItem : MessageUser
{
    private UIObject? cell;

    /// <summary>The open screen that contains the row.</summary>
    public BaseUI? ParentUI => cell == null ? null : UIMgr.Instance.GetUIAround(cell);

    /// <summary>The data that the row shows.</summary>
    public object? Data { get; private set; }

    /// <summary>Index of the row in its list, or -1 without a list.</summary>
    public int Index { get; internal set; } = -1;

    public virtual void SetData(object? data)
    {
        Data = data;
        Refresh();
    }

    /// <summary>Called by <see cref="ListRows{TRow}.Dispose"/>.</summary>
    public virtual void RemoveListeners() { }

    public virtual void Refresh() { }

    /// <summary>Connects the row to its component. Lists do this for their cells. Call it yourself for a single component.</summary>
    public void Attach(UIObject cell)
    {
        this.cell = cell;
        TakeView(cell);
        OnCreate();
        AddListeners();
    }

    /// <summary>Runs once when the cell exists. Add click handlers here.</summary>
    protected virtual void OnCreate() { }

    protected virtual void AddListeners() { }

    private protected abstract void TakeView(UIObject cell);
}

/// <summary>A row for cells of type <typeparamref name="T"/>. With any other cell, <see cref="View"/> is null.</summary>
public abstract class BaseListItem<T> : ListItem where T : UIObject
{
    protected T? View { get; private set; }

    private protected override void TakeView(UIObject cell) => View = cell as T;
}

/// <summary>A row with typed cells and data. Throws if the cell or the data has another type.</summary>
public abstract class BaseItem<TView, TData> : BaseListItem<TView> where TView : UIObject
{
    protected new TData Data => (TData)base.Data!;

    public override void SetData(object? data) => base.SetData((TData?)data);

    private protected override void TakeView(UIObject cell) => base.TakeView((TView)cell);
}
