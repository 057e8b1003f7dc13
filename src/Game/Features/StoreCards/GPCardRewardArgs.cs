namespace Quillmoor;

/// <summary>What a feature that offers a store card may want to say and to hear.</summary>
public sealed class GPCardRewardArgs
{
    /// <summary>The card's value; without one the next step of the ladder counts.</summary>
    public float? Value { get; init; }

    public Action? OnAdClick { get; init; }

    public Action? OnRewarded { get; init; }

    public Action? OnClose { get; init; }
}
