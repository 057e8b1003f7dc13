using System.Numerics;
using SkiaSharp;

namespace Quillmoor.Tests;

public sealed class MotionTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly SceneObject item = new("item");

    [Fact]
    public void Particles_reach_the_target_at_the_end_of_their_life()
    {
        var style = new ParticleStyle { Count = 4, Life = new Vector2(1), Distance = new Vector2(1) };
        var particles = new ParticleRenderer { PlaysAtOnce = false, Style = style };
        item.Add(particles);
        item.LocalPosition = new Vector3(5, 0, 0);
        var flight = item.Add<GoldFlyPar>();
        flight.TargetPos = new Vector3(5, 3, 0);
        var ends = 0;
        flight.Play(() => ends++);
        host.Advance(0.1);
        Assert.Equal(1, particles.Particles[0].Position.Length(), 0.01f);
        host.Advance(0.85);
        Assert.All(particles.Particles.ToArray(), static particle => Assert.Equal(3, particle.Position.Y, 0.3f));
        host.Advance(0.2);
        Assert.Equal(1, ends);
    }

    public void Dispose() => host.Dispose();
}
