namespace Quillmoor;

/// <summary>The controller of a screen that belongs to a tool: it hears which block was chosen and closes with the tool.</summary>
public abstract class ChosenCellCtrl<T>(Msg open, Msg close) : ScreenCtrl<T>(open, close) where T : BaseUI, new()
{
    protected override void AddListeners()
    {
        base.AddListeners();
        GameDispatcher.AddListener(GameMsg.PropCancelled, CloseUI);
        GameDispatcher.AddListener(GameMsg.PropUsed, CloseUI);
        GameDispatcher.AddListener(GameMsg.CellChosen, OnCellChosen);
    }

    protected abstract void ShowAt(T view, (int X, int Y) cell);

    private void OnCellChosen((int X, int Y) cell)
    {
        if (View != null)
            ShowAt(View, cell);
    }
}
