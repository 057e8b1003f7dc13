namespace Quillmoor;

/// <summary>The value and the callbacks of a store card that another feature offers.</summary>
public sealed class GPCardRewardArgs
{
    /// <summary>The value of the card. By default it is the next step of the ladder.</summary>
    public float? Value { get; init; }

    public Action? OnAdClick { get; init; }

    public Action? OnRewarded { get; init; }

    public Action? OnClose { get; init; }
}
