namespace Quillmoor;

/// <summary>The screens of the first card open together with the one that a tutorial may count on.</summary>
public abstract class StarterCardCtrl<T>(Msg open, Msg close) : GuidedScreenCtrl<T>(open, close) where T : BaseUI, new()
{
    protected override bool IsGuidanceOn => Guidance.IsGuiding && !Guidance.IsGuidedUI(nameof(ExchangeConfirm_oldUI));
}
