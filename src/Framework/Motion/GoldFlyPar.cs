namespace Quillmoor;

/// <summary>Moves the particles of its object to a target in the last part of their lifetime.</summary>
public sealed class GoldFlyPar : Component
{
    private const float PullSeconds = 0.8f;
    private ParticleRenderer? particles;

    /// <summary>The target in world coordinates.</summary>
    public Vector3 TargetPos { get; set; }

    /// <summary>Called when the first particle arrives.</summary>
    public Action? Arrived { get; set; }

    /// <summary>Called when all particles have arrived.</summary>
    public Action? Complete { get; set; }

    public void Play(Action complete)
    {
        Complete = complete;
        particles?.Play();
    }

    protected override void OnWake()
    {
        particles = Object.Get<ParticleRenderer>();
        particles?.Stopped = () =>
        {
            Arrive();
            Complete?.Invoke();
        };
    }

    protected override void OnUpdate()
    {
        if (particles is not { IsPlaying: true })
            return;
        var seconds = (float)Run.Clock.Motion(particles.IsUnscaled);
        var place = particles.Style.InWorld ? TargetPos : Object.ToLocal(TargetPos);
        var end = new Vector2(place.X, place.Y);
        var hasArrived = false;
        foreach (ref var particle in particles.Particles)
        {
            if (particle.Left < seconds)
            {
                particle.Left = 0;
                hasArrived = true;
            }
            else if (particle.Left < PullSeconds)
                particle.Position = Vector2.Lerp(particle.Position, end, seconds / particle.Left);
        }
        if (hasArrived)
            Arrive();
    }

    private void Arrive()
    {
        var call = Arrived;
        Arrived = null;
        call?.Invoke();
    }
}
