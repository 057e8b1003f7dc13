namespace Quillmoor;

/// <summary>
/// Uses a motion player like a skeleton: bones are child objects, slots are child objects with a sprite, skins are clips without duration.
/// </summary>
public static class SkeletonUtil
{
    public const string IdleName = AnimStateConst.Idle;
    private const float FrameTime = AnimStateConst.FrameTime;

    public static void PlayIdle(SceneObject item)
    {
        if (item.Get<MotionPlayer>() is { } skeleton)
            PlayIdle(skeleton);
    }

    public static MotionTrack? PlayIdle(MotionPlayer skeleton) => PlayAnim(skeleton, IdleName);

    /// <summary>Plays an animation in a loop.</summary>
    public static MotionTrack? PlayAnim(MotionPlayer skeleton, string name) => Play(skeleton, name, isLoop: true);

    public static MotionTrack? Play(MotionPlayer skeleton, string name, bool isLoop) => skeleton.Play(name, Turns(isLoop));

    /// <summary>Plays an animation of a UI figure once.</summary>
    public static void Play(UIFigure figure, string name) => figure.Player?.Play(name, times: 1);

    public static MotionTrack? Queue(MotionPlayer skeleton, string name, bool isLoop, double delay) =>
        skeleton.Queue(name, Turns(isLoop), delay: delay);

    public static void Restart(MotionPlayer skeleton, string name)
    {
        skeleton.Clear();
        skeleton.Play(name, times: 1);
    }

    public static UITransitionPlan? FindAnimation(MotionPlayer skeleton, string name) => skeleton.Clips.GetValueOrDefault(name);

    public static UITransitionPlan? FindSkin(MotionPlayer skeleton, string name) =>
        FindAnimation(skeleton, name) is { Seconds: 0 } skin ? skin : null;

    public static SceneObject? FindBone(MotionPlayer skeleton, string name) => ObjectUtil.FindByName(skeleton.Object, name);

    public static string GetCurrentName(MotionPlayer skeleton) => skeleton.Current()?.Name ?? "";

    public static bool IsPlaying(MotionPlayer skeleton, string name) => GetCurrentName(skeleton) == name;

    public static void ResumeSpeed(MotionPlayer skeleton) => skeleton.TimeScale = 1;

    /// <summary>Sets the time of a track and optionally freezes it there.</summary>
    public static MotionTrack? SetTrackTime(MotionPlayer skeleton, int track, double time, bool freeze = false)
    {
        if (skeleton.Current(track) is not { } entry)
            return null;
        SetTrackTime(entry, time, freeze);
        skeleton.Apply();
        return entry;
    }

    public static MotionTrack? SetTrackTime(MotionTrack? entry, double time, bool freeze = false)
    {
        entry?.Time = time;
        if (freeze)
            entry?.TimeScale = 0;
        return entry;
    }

    public static void ClearTracks(MotionPlayer skeleton) => skeleton.Clear(-1);

    public static bool IsFlipped(MotionPlayer skeleton) => skeleton.Object.LocalScale.X < 0;

    public static void SetFlip(MotionPlayer skeleton, bool isFlipped) =>
        skeleton.Object.LocalScale = skeleton.Object.LocalScale with { X = isFlipped ? -1 : 1 };

    public static void SetColor(MotionPlayer skeleton, SKColor color)
    {
        foreach (var renderer in skeleton.Object.GetAll<Renderer>())
            renderer.Color = color;
    }

    /// <summary>Replaces the image of a slot.</summary>
    public static void SetAttachment(MotionPlayer skeleton, string slot, string picture) =>
        FindBone(skeleton, slot)?.Get<SpriteRenderer>()?.Sprite = skeleton.Run.Resources.Load<Texture>(picture);

    public static Renderer? GetRenderer(MotionPlayer skeleton) => skeleton.Object.GetAll<Renderer>().FirstOrDefault();

    public static int GetSortingOrder(MotionPlayer skeleton) => GetRenderer(skeleton)?.SortingOrder ?? 0;

    /// <summary>Returns the skeleton of the first child.</summary>
    public static MotionPlayer? GetInChild(SceneObject item) => item.Children.FirstOrDefault()?.Get<MotionPlayer>();

    public static void AddStartListener(MotionPlayer skeleton, Action<MotionTrack> listener) => skeleton.Began += listener;

    public static void AddEventListener(MotionPlayer skeleton, Action<MotionTrack, string> listener) => skeleton.Passed += listener;

    /// <summary>Adds a component that moves the skeleton's object with another object, for example a bone.</summary>
    public static FollowTransformMB AddUtilityBone(MotionPlayer skeleton) => skeleton.Object.Add<FollowTransformMB>();

    /// <summary>Returns the parent of the bones. They always exist as scene objects.</summary>
    public static SceneObject SpawnBoneHierarchy(MotionPlayer skeleton) => skeleton.Object;

    public static float FramesToSeconds(int frames) => frames * FrameTime;

    private static int Turns(bool isLoop) => isLoop ? -1 : 1;
}
