namespace Quillmoor;

/// <summary>Uses a motion player like an armature. Contains only what <see cref="SkeletonUtil"/> lacks.</summary>
public static class ArmatureUtil
{
    private const double FadeSeconds = 0.1;

    /// <summary>Plays an animation `times` times. 0 repeats it forever.</summary>
    public static MotionTrack? Play(MotionPlayer armature, string name, int times = 0) => armature.Play(name, Turns(times));

    /// <summary>Plays an animation and blends from the current pose.</summary>
    public static MotionTrack? FadeIn(MotionPlayer armature, string name, int times = 0) =>
        armature.Play(name, Turns(times), fade: FadeSeconds);

    public static MotionTrack? GetState(MotionPlayer armature, string name) =>
        armature.Current() is { } state && state.Name == name ? state : null;

    public static bool IsPlaying(MotionPlayer armature, string name) => GetState(armature, name) is { IsPlaying: true };

    public static SpriteRenderer? GetSlot(MotionPlayer armature, string name) =>
        SkeletonUtil.FindBone(armature, name)?.Get<SpriteRenderer>();

    public static SceneObject? GetSlotObject(MotionPlayer armature, string name) => GetSlot(armature, name)?.Object;

    /// <summary>Copies the image of one slot to another.</summary>
    public static void ReplaceSlotDisplay(MotionPlayer armature, string slot, string display)
    {
        if (GetSlot(armature, display) is { } other)
            GetSlot(armature, slot)?.Sprite = other.Sprite;
    }

    public static void DisposeArmature(MotionPlayer armature) => armature.Object.Destroy();

    private static int Turns(int times) => times == 0 ? -1 : times;
}
