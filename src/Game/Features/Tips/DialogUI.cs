using static Quillmoor.C505_tips;

namespace Quillmoor;

/// <summary>Asks a question with two answers. Whoever closes it otherwise has said no.</summary>
public sealed class DialogUI : BaseUI<com_dialog>
{
    private DialogRequest? question;

    protected override UIButton BackButton => Panel.Cancel;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = NetState.Instance.IsMainSceneShown ? UILayer.Highest : UILayer.System;
    }

    protected override void OnCreate()
    {
        Panel.Confirm.OnClick(() => Answer(isConfirmed: true));
        Panel.Cancel.OnClick(() => Answer(isConfirmed: false));
    }

    protected override void OnOpenBefore()
    {
        question = Ctrl<DialogUICtrl>().Param;
        Panel.Text.SetText(question.Text);
        Panel.Confirm.Title = question.Confirm;
        Panel.Cancel.Title = question.Cancel;
    }

    protected override void OnClose() => Answer(isConfirmed: false);

    private void Answer(bool isConfirmed)
    {
        var asked = question;
        question = null;
        if (asked == null)
            return;
        RequestClose();
        (isConfirmed ? asked.OnConfirm : asked.OnCancel)?.Invoke();
    }
}

public sealed class DialogUICtrl : ScreenCtrl<DialogUI, DialogRequest>
{
    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ShowDialog, OpenUI);
    }
}
