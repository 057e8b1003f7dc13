namespace Quillmoor;

/// <summary>The code behind one cell of a list; it serves the cell for its whole life.</summary>
public abstract class ListItem : MessageUser
{
    private UIObject? cell;

    /// <summary>The open screen in which the row is.</summary>
    public BaseUI? ParentUI => cell == null ? null : UIMgr.Instance.GetUIAround(cell);

    /// <summary>What the row shows now.</summary>
    public object? Data { get; private set; }

    /// <summary>The row's place in the list; -1 outside one.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>Overridden where the data is wanted in another form.</summary>
    public virtual void SetData(object? data)
    {
        Data = data;
        Refresh();
    }

    /// <summary>Called by whoever disposes of the rows.</summary>
    public virtual void RemoveListeners() { }

    public virtual void Refresh() { }

    /// <summary>Takes the component that it serves: a list does so for its cells, anybody else for a single one.</summary>
    public void Attach(UIObject cell)
    {
        this.cell = cell;
        TakeView(cell);
        OnCreate();
        AddListeners();
    }

    /// <summary>The cell is there: take its children and hook its clicks.</summary>
    protected virtual void OnCreate() { }

    protected virtual void AddListeners() { }

    private protected abstract void TakeView(UIObject cell);
}

/// <summary>A row over a component of one kind. On a cell of another kind it has no view.</summary>
public abstract class BaseListItem<T> : ListItem where T : UIObject
{
    protected T? View { get; private set; }

    private protected override void TakeView(UIObject cell) => View = cell as T;
}

/// <summary>A row that shows records of one type. A cell or a record of another kind is an error.</summary>
public abstract class BaseItem<TView, TData> : BaseListItem<TView> where TView : UIObject
{
    protected new TData Data => (TData)base.Data!;

    public override void SetData(object? data) => base.SetData((TData?)data);

    private protected override void TakeView(UIObject cell) => base.TakeView((TView)cell);
}
