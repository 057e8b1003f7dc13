using System.Numerics;

namespace Quillmoor.Tests;

/// <summary>A test figure with a hat and a hand. Its clips rotate the hand.</summary>
internal sealed class Figure
{
    public Figure()
    {
        var figure = new SceneObject("figure");
        Hand = new SceneObject("hand", figure).Add<SpriteRenderer>();
        Hat = new SceneObject("hat", figure).Add<SpriteRenderer>();
        UITransitionPlan[] clips = [Turn("Idle", 2), Turn("Move", 1), Turn("Bald", 0)];
        Player = new MotionPlayer { Clips = clips.ToDictionary(static clip => clip.Name) };
        figure.Add(Player);
        SkeletonUtil.SetAttachment(Player, "hand", "fist");
        SkeletonUtil.SetAttachment(Player, "hat", "cap");
    }

    public MotionPlayer Player { get; }

    public SpriteRenderer Hand { get; }

    public SpriteRenderer Hat { get; }

    /// <summary>Creates a clip that rotates the hand by 90 degrees.</summary>
    public static UITransitionPlan Turn(string name, double seconds) =>
        new(name, [new UIStep(UIStepKind.Rotate, 0) { Of = "hand", Seconds = seconds, Ease = Ease.Linear, To = new Vector2(90) }]);
}
