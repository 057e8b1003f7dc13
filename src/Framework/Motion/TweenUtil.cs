namespace Quillmoor;

public static class TweenUtil
{
    private const int MostTweens = 1024;
    private const int MostSequences = 1024;

    /// <summary>Makes room for all tweens that a game may run at once, so that none has to wait for it later.</summary>
    public static void Init() => GameRun.Current.Tweens.Reserve(MostTweens + MostSequences);
}
