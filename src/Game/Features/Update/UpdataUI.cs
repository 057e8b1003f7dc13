using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Asks the player to get a newer version.</summary>
public sealed class UpdataUI : BaseUI<com_gameUpdate>
{
    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.System;
        info.HasMask = info.OpenAnim = true;
    }

    protected override void OnCreate()
    {
        Panel.Update.OnClick(OpenStore);
        Panel.Close.OnClick(RequestClose);
    }

    private static void OpenStore() => ((UpdataUICtrl)ModuleMgr.GetUICtrl(nameof(UpdataUICtrl))!).OpenStore();
}
