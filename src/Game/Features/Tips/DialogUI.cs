using static Quillmoor.C505_tips;

namespace Quillmoor;

/// <summary>Asks a question with two answers. Closing it in any other way counts as "no".</summary>
public sealed class DialogUI : BaseUI<com_dialog>
{
    private DialogRequest? question;
    private bool isRisky;

    protected override UIButton BackButton => No;

    private UIButton Yes => isRisky ? Panel.Second : Panel.Main;

    private UIButton No => isRisky ? Panel.Main : Panel.Second;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = NetState.Instance.IsMainSceneShown ? UILayer.Highest : UILayer.System;
    }

    protected override void OnCreate()
    {
        Panel.Main.OnClick(() => Answer(isConfirmed: !isRisky));
        Panel.Second.OnClick(() => Answer(isConfirmed: isRisky));
    }

    protected override void OnOpenBefore()
    {
        question = Ctrl<DialogUICtrl>().Param;
        isRisky = question.IsRisky;
        Panel.Text.SetText(question.Text);
        Yes.Title = question.Confirm;
        No.Title = question.Cancel;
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

/// <summary>Queues questions and shows one at a time.</summary>
public sealed class DialogUICtrl : ScreenCtrl<DialogUI, DialogRequest>
{
    private readonly Queue<DialogRequest> waiting = new();

    public override void OpenUI(DialogRequest question)
    {
        if (View == null)
            base.OpenUI(question);
        else
            waiting.Enqueue(question);
    }

    public override void Dispose()
    {
        waiting.Clear();
        base.Dispose();
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ShowDialog, OpenUI);
        AppDispatcher.AddListener(AppMsg.UIClosed, AskNext);
    }

    private void AskNext()
    {
        if (View == null && waiting.TryDequeue(out var question))
            OpenUI(question);
    }
}
