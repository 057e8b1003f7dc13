using static Quillmoor.MM507_commonMask;

namespace Quillmoor;

/// <summary>Swallows every touch while something runs that must not be disturbed.</summary>
public sealed class CommonMaskUI : BaseUI<btn_mask>
{
    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Tips;
        info.DisableSceneRaycast = true;
    }
}

public sealed class CommonMaskUICtrl() : ScreenCtrl<CommonMaskUI>(UICtrlMsg.InputMaskOpen, UICtrlMsg.InputMaskClose);
