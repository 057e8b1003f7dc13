namespace Quillmoor;

/// <summary>The balances on the screen. The screen that shows them registers them.</summary>
public sealed class TargetRegistration
{
    public RewardDisplay Coin { get; init; } = new();

    public RewardDisplay Diamond { get; init; } = new();

    public RewardDisplay Cash { get; init; } = new();

    /// <summary>The screen that is lifted above a flying reward.</summary>
    public string HeaderName { get; init; } = "BasicInfoUI";
}

/// <summary>One balance on the screen: its button, the mark that rewards fly to, the number, and the picture of one piece.</summary>
public sealed record RewardDisplay(UIObject? Item = null, UIObject? Mark = null, ShownBalance? Balance = null, Texture? Icon = null)
{
    public bool IsShown => Item is { IsDisposed: false, OnStage: true, Visible: true };

    /// <summary>The target of flying rewards, as a point of the stage.</summary>
    public Vector2 Position => Mark?.LocalToRoot(Vector2.Zero) ?? default;
}

/// <summary>Settings of all flying rewards.</summary>
public sealed class RewardTransitionConfig : Singleton<RewardTransitionConfig>
{
    public TargetRegistration Targets { get; set; } = new();
}
