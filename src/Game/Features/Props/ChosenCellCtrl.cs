namespace Quillmoor;

/// <summary>The controller of a screen that belongs to a tool: it hears which block was chosen, keeps the screen beside it and closes with the tool.</summary>
public abstract class ChosenCellCtrl<T>(Msg open, Msg close) : ScreenCtrl<T>(open, close) where T : BaseUI, new()
{
    private (int X, int Y)? chosen;

    protected override void AddListeners()
    {
        base.AddListeners();
        GameDispatcher.AddListener(GameMsg.PropCancelled, CloseUI);
        GameDispatcher.AddListener(GameMsg.PropUsed, OnPropUsed);
        GameDispatcher.AddListener(GameMsg.CellChosen, OnCellChosen);
        GameRun.Current.UI.SizeChanged += OnStageResized;
    }

    protected override void OnDispose() => GameRun.Current.UI.SizeChanged -= OnStageResized;

    protected abstract void ShowAt(T view, (int X, int Y) cell);

    protected virtual void OnPropUsed((int X, int Y) cell) { }

    public override void CloseUI()
    {
        chosen = null;
        base.CloseUI();
    }

    private void OnPropUsed()
    {
        if (View != null && chosen is { } cell)
            OnPropUsed(cell);
        CloseUI();
    }

    private void OnCellChosen((int X, int Y) cell)
    {
        if (View == null)
            return;
        chosen = cell;
        ShowAt(View, cell);
    }

    private void OnStageResized()
    {
        if (chosen != null)
            CoroutineMgr.Instance.StartRoutine(ShowAgain());
    }

    /// <summary>The board takes its new place one frame after the window.</summary>
    private IEnumerator ShowAgain()
    {
        yield return null;
        if (chosen is { } cell)
            OnCellChosen(cell);
    }
}
