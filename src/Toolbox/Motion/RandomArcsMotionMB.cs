namespace Quillmoor;

/// <summary>Moves its object from one object to another in one second, on a random arc. Then destroys its object.</summary>
public sealed class RandomArcsMotionMB : Component
{
    private const double RestSeconds = 0.2;
    private const float Arrived = 1e-4f;
    private Vector3 bend;
    private double elapsed;
    private bool isFlying;

    public required SceneObject From { get; init; }

    public required SceneObject To { get; init; }

    protected override void OnStart()
    {
        bend = new Vector3(MathUtil.Random01(), RandomUtil.Range(-5f, 5f), 0);
        isFlying = true;
    }

    protected override void OnUpdate()
    {
        if (!isFlying)
            return;
        elapsed += Run.Clock.Delta;
        var middle = (From.Position + To.Position) / 2 - bend;
        Object.Position = middle + MathUtil.Slerp(From.Position - middle, To.Position - middle, (float)elapsed);
        if (!MathUtil.WithinDistance(Object.Position, To.Position, Arrived))
            return;
        isFlying = false;
        Object.Destroy(RestSeconds);
    }
}
