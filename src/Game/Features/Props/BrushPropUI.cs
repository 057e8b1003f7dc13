/*
 * Shows a palette from which the player recolours the chosen block. BrushPropUICtrl feeds it: the
 * BrushColors message fills the list, and its base class ChosenCellCtrl calls ShowAt when a cell
 * is chosen. Picking a colour dispatches PropUsed and the last entry PropCancelled; the base class
 * closes the screen on either.
 */
using static Quillmoor.G004_brushProp;

namespace Quillmoor;

/// <summary>Shows the other colours next to the chosen block. The last entry cancels the brush.</summary>
public sealed class BrushPropUI : BaseUI<com_brushProp>
{
    private const float Distance = 60;
    private int[] colors = [];

    public void SetColors(int[] colors)
    {
        this.colors = colors;
        var list = Panel.Palette.Colors;
        // One entry more than there are colours: index colors.Length is the cancel button, which
        // ShowColor and Pick recognise by that index.
        list.ItemCount = colors.Length + 1;
        list.Refresh();
        var last = list.GetRow(colors.Length)!;
        // Fits the palette to its entries, with the left margin of the list repeated on the right.
        // With list.X 20, last.X 300 and a last width of 80, the palette becomes 420 wide.
        Panel.Palette.Width = 2 * list.X + last.X + last.Width;
    }

    /// <summary>Moves the palette above the block, but keeps it on the screen.</summary>
    public void ShowAt(Vector3 point)
    {
        var palette = Panel.Palette;
        palette.Visible = true;
        UIGeometryUtil.SetWorldPosition(palette, point);
        // Centres the palette over the point and lifts it by its own height plus the gap. A
        // palette 420 wide and 100 high moves 210 left and 160 up.
        palette.Position -= new Vector2(palette.Width / 2, palette.Height + Distance);
        UIGeometryUtil.ClampInside(palette, Panel, GameSettingConst.ToolMargin);
    }

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate()
    {
        Panel.Palette.Visible = false;
        Panel.Palette.Colors.ItemRenderer = ShowColor;
        Panel.Palette.Colors.ItemClicked += (index, _) => Pick(index);
    }

    private void ShowColor(int index, UIObject cell)
    {
        var button = (btn_color)cell;
        button.MuteClickSound = true;
        button.Icon = index < colors.Length ? "ui://G004_brushProp/icon_star_" + colors[index] : "art/close";
    }

    private void Pick(int index)
    {
        if (index >= colors.Length)
        {
            GameDispatcher.Dispatch(GameMsg.PropCancelled);
            return;
        }
        // The colour is set before PropUsed is dispatched, because that message ends the choice
        // and closes this screen.
        GamePlayWorld.Current?.PropSystem.ChosenBlock?.SetColor(colors[index]);
        GameDispatcher.Dispatch(GameMsg.PropUsed);
        AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.PropClick);
    }
}

public sealed class BrushPropUICtrl() : ChosenCellCtrl<BrushPropUI>(UICtrlMsg.BrushPropOpen, UICtrlMsg.BrushPropClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.BrushColors, SetColors);
    }

    protected override void ShowAt(BrushPropUI view, (int X, int Y) cell) => view.ShowAt(LevelEntity.GetCellPosition(cell));

    /// <summary>
    /// Colours that arrive while there is no view are dropped.
    /// </summary>
    private void SetColors(int[] colors) => View?.SetColors(colors);
}
