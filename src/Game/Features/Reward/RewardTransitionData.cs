namespace Quillmoor;

public enum RewardKind
{
    coin = 1,
    diamond = 2,
    cash = 3,
    other = 4,
}

/// <summary>A reward that flies to where the balance is shown, which then counts up. What is left out follows from the kind.</summary>
public sealed class RewardTransitionData
{
    public RewardKind Kind { get; init; } = RewardKind.diamond;

    public double From { get; init; }

    public double To { get; init; }

    public Vector3 TargetPosition { get; init; }

    /// <summary>The number that counts up.</summary>
    public UIText? Text { get; init; }

    /// <summary>Shown above the animation while it plays.</summary>
    public UIObject? Lifted { get; init; }

    public string? Sound { get; init; }

    public Action? Callback { get => field ?? Other?.Callback; init; }

    public RewardTarget? Other { get; init; }
}

/// <summary>Where a reward of the kind "other" flies to.</summary>
public sealed record RewardTarget(Vector2 Position, UIText? Text, string IconUrl, Func<double, string>? Format, Action? Callback);

/// <summary>What the congratulation popup shows.</summary>
public sealed record CongratulationData(string Icon, int Amount, string Format, Action? OnCollect);
