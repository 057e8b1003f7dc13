namespace Quillmoor;

/// <summary>Controls the screen of a tool. Places it next to the chosen block and closes it with the tool.</summary>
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

    /// <summary>Waits a frame, because the board moves one frame after the window has changed its size.</summary>
    private IEnumerator ShowAgain()
    {
        yield return null;
        if (chosen is { } cell)
            OnCellChosen(cell);
    }
}
