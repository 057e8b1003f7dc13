namespace Quillmoor;

/// <summary>The controller of a screen of the first card. During the tutorial it opens only if the current step uses <see cref="ExchangeConfirm_oldUI"/>.</summary>
public abstract class StarterCardCtrl<T>(Msg open, Msg close) : GuidedScreenCtrl<T>(open, close) where T : BaseUI, new()
{
    protected override bool IsGuidanceOn => Guidance.IsGuiding && !Guidance.IsGuidedUI(nameof(ExchangeConfirm_oldUI));
}
