namespace Quillmoor;

/// <summary>Where the balances are shown, as the screen that shows them tells it.</summary>
public sealed class TargetRegistration
{
    public RewardDisplay Coin { get; init; } = new();

    public RewardDisplay Diamond { get; init; } = new();

    public RewardDisplay Cash { get; init; } = new();

    /// <summary>The screen that is lifted above a flying reward.</summary>
    public string HeaderName { get; init; } = "BasicInfoUI";
}

/// <summary>One balance on the screen: its button, the mark that rewards fly to, the number, and the picture of one piece.</summary>
public sealed record RewardDisplay(UIObject? Item = null, UIObject? Mark = null, UIText? Text = null, Texture? Icon = null, Func<double, string>? Format = null)
{
    public bool IsShown => Item is { IsDisposed: false, OnStage: true, Visible: true };

    /// <summary>A point of the stage.</summary>
    public Vector2 Position => Mark?.LocalToRoot(Vector2.Zero) ?? default;
}

/// <summary>What all flying rewards share.</summary>
public sealed class RewardTransitionConfig : Singleton<RewardTransitionConfig>
{
    public TargetRegistration Targets { get; set; } = new();

    /// <summary>The numbers that count up now; a later reward for the same number takes it over.</summary>
    public Dictionary<UIText, BalanceCount> Counting { get; } = [];
}

/// <summary>A number that counts up to its end.</summary>
public sealed record BalanceCount(Tween Tween, double End);
