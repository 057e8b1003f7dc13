using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Asks the player to get a newer version.</summary>
public sealed class UpdataUI : BaseUI<com_gameUpdate>
{
    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = UILayer.System;
        info.CloseAnim = false;
    }

    protected override void OnCreate()
    {
        Panel.Update.OnClick(Ctrl<UpdataUICtrl>().OpenStore);
        Panel.Close.OnClick(RequestClose);
    }

    /// <summary>Without a mandatory update there is nothing to go on to, so that one cannot be put aside.</summary>
    public void ShowKind() => Panel.KindPage.SelectedPage = Ctrl<UpdataUICtrl>().IsMandatory ? "must" : "may";

    protected override void OnOpen() => ShowKind();
}
