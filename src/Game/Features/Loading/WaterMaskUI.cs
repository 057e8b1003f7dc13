using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Shows the player's invitation code as a watermark.</summary>
public sealed class WaterMaskUI : BaseUI<com_waterMask>
{
    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.System;

    protected override void OnCreate() => Panel.Touchable = false;

    protected override void OnOpen()
    {
        var code = Model<LoginModel>().data?.invite_code ?? "";
        Panel.Mark.SetText(Channel.ServerEnv == ServerEnv.LocalDebug ? "TestServer_" + code : code);
        MakeRoom();
    }

    protected override void AddListeners()
    {
        AppDispatcher.AddListener(AppMsg.UIOpened, MakeRoom);
        AppDispatcher.AddListener(AppMsg.UIClosed, MakeRoom);
    }

    /// <summary>Hides the watermark while a broadcast is shown in the same place.</summary>
    private void MakeRoom() => Panel.Mark.Visible = !UIMgr.IsExistUI(nameof(BroadcastUI));
}

public sealed class WaterMaskUICtrl() : ScreenCtrl<WaterMaskUI>(UICtrlMsg.WaterMaskOpen, UICtrlMsg.WaterMaskClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenWaterMask;

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OpenUI);
    }
}
