/*
 * Gives shared names to animation states and hashes them once, when the type is initialized, with
 * the function that AnimatorUtil.Play uses to find a clip by hash.
 */
namespace Quillmoor;

/// <summary>Names and hashes of common animation states.</summary>
public static class AnimStateConst
{
    public const string Idle = "Idle";
    public const string Move = "Move";
    public const string Atk = "Atk";
    public const string Skill = "Skill";
    public const string Dizzy = "Dizzy";
    public const string Rise = "Rise";
    public const int FrameRate = 30;
    /// <summary>
    /// The float 1f keeps the fraction, as 1 / 30 in integers is 0. SkeletonUtil.FramesToSeconds
    /// multiplies by it, so 15 frames give 0.5 seconds.
    /// </summary>
    public const float FrameTime = 1f / FrameRate;
    public static readonly int IdleHash = AnimatorUtil.NameToHash(Idle);
    public static readonly int MoveHash = AnimatorUtil.NameToHash(Move);
    public static readonly int AtkHash = AnimatorUtil.NameToHash(Atk);
    public static readonly int SkillHash = AnimatorUtil.NameToHash(Skill);
    public static readonly int DizzyHash = AnimatorUtil.NameToHash(Dizzy);
    public static readonly int RiseHash = AnimatorUtil.NameToHash(Rise);
}
