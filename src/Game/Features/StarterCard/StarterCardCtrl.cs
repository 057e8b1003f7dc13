namespace Quillmoor;

/// <summary>The screens of the first card open together with the one that a tutorial may count on.</summary>
public abstract class StarterCardCtrl<T>(uint openId, uint closeId) : GuidedScreenCtrl<T>(openId, closeId) where T : BaseUI, new()
{
    protected override bool IsGuidanceOn => Guidance.IsGuiding && !Guidance.IsGuidedUI(nameof(ExchangeConfirm_oldUI));
}
