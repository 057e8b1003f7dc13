namespace Quillmoor;

public enum RewardKind
{
    coin = 1,
    diamond = 2,
    cash = 3,
    other = 4,
}

/// <summary>A reward that flies to its balance on the screen, which then counts up. Values that are not set depend on the kind.</summary>
public sealed class RewardTransitionData
{
    public RewardKind Kind { get; init; } = RewardKind.diamond;

    /// <summary>The balance when the player claimed the reward.</summary>
    public required double From { get; init; }

    /// <summary>The balance with the reward. If the player already has it, the reward is not counted again.</summary>
    public required double To { get; init; }

    public Vector3 TargetPosition { get; init; }

    /// <summary>The balance that counts up.</summary>
    public ShownBalance? Balance { get; init; }

    /// <summary>An object that is shown above the animation while it plays.</summary>
    public UIObject? Lifted { get; init; }

    public string? Sound { get; init; }

    public Action? Callback { get => field ?? Other?.Callback; init; }

    public RewardTarget? Other { get; init; }
}

/// <summary>The target of a reward of the kind "other".</summary>
public sealed record RewardTarget(Vector2 Position, string IconUrl, Action? Callback);

/// <summary>The content of the congratulation popup.</summary>
public sealed record CongratulationData(string Icon, int Amount, string Format, Action? OnCollect);
