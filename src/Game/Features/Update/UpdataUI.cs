using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Asks the player to install a newer version of the game.</summary>
public sealed class UpdataUI : BaseUI<com_gameUpdate>
{
    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = UILayer.System;
        info.CloseAnim = false;
    }

    protected override void OnCreate() => Panel.Update.OnClick(Ctrl<UpdataUICtrl>().OpenStore);

    /// <summary>Shows a close button only for an optional update.</summary>
    public void ShowKind() => Panel.KindPage.SelectedPage = Ctrl<UpdataUICtrl>().IsMandatory ? "must" : "may";

    protected override void OnOpen() => ShowKind();
}
