namespace Quillmoor;

public static class TweenUtil
{
    private const int MaxTweens = 1024;
    private const int MaxSequences = 1024;

    /// <summary>Allocates memory for all tweens that can run at the same time, so that none is allocated during the game.</summary>
    public static void Init() => GameRun.Current.Tweens.Reserve(MaxTweens + MaxSequences);
}
