using static Quillmoor.MM507_commonMask;

namespace Quillmoor;

/// <summary>Blocks all touches while a tool works on the board.</summary>
public sealed class CommonMaskUI : BaseUI<btn_mask>
{
    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Tips;
        info.DisableSceneRaycast = true;
    }
}

public sealed class CommonMaskUICtrl() : ScreenCtrl<CommonMaskUI>(UICtrlMsg.InputMaskOpen, UICtrlMsg.InputMaskClose);
