using System.Numerics;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class TemplateTests
{
    private const string Burst = """
        <object>
          <object name="mark" at="1 2" active="no"><sprite src="dot" size="0.5"/></object>
          <particles src="dot" count="6" rate="10" for="0.5" life="0.4" speed="2" gravity="-1"/>
        </object>
        """;

    [Fact]
    public void Each_instance_of_a_template_has_its_own_parts()
    {
        using var host = HostWith(Burst);
        var template = host.Run.Resources.Load<Template>("Burst")!;
        var (first, second) = (template.Create(), template.Create());

        first.Find("mark")!.Active = true;

        Assert.Equal(new Vector3(1, 2, 0), second.Find("mark")!.LocalPosition);
        Assert.False(second.Find("mark")!.Active);
        Assert.Same(template.Sprite, first.Find("mark")!.Get<SpriteRenderer>()!.Sprite);
    }

    [Fact]
    public void Particles_fly_stop_and_restart_when_their_object_is_activated_again()
    {
        using var host = HostWith(Burst);
        var burst = host.Run.Resources.Load<Template>("Burst")!.Create();
        var particles = burst.Get<ParticleRenderer>()!;
        var ends = 0;
        particles.Stopped = () => ends++;
        Assert.Equal(6, particles.Particles.Length);

        host.Advance(0.25);
        Assert.InRange(particles.Particles.Length, 7, 9);
        Assert.InRange(particles.Particles[0].Position.Length(), 0.4f, 0.6f);

        host.Advance(1);
        Assert.False(particles.IsPlaying);
        Assert.Equal(1, ends);

        burst.Active = false;
        burst.Active = true;
        Assert.Equal(6, particles.Particles.Length);
    }

    [Theory]
    [InlineData("<object><sprite src='nothing'/></object>", "there is no image 'nothing'")]
    [InlineData("<object><particles src='dot' speeed='1'/></object>", "particles have no 'speeed'")]
    [InlineData("<object><sprite src='dot' size='big'/></object>", "'big' is not a number")]
    public void A_faulty_template_is_logged_and_returns_null(string text, string fault)
    {
        using var host = HostWith(text);
        Assert.Null(host.Run.Resources.Load<Template>("Burst"));
        Assert.Contains(host.Lines, line => line.Message.Contains("Burst.xml(1): " + fault));
    }

    [Theory]
    [InlineData("bad.png")]
    [InlineData("bad.skp")]
    public void A_damaged_image_is_logged_and_returns_null(string file)
    {
        var content = TemporaryFolder.Create();
        File.WriteAllText(Path.Combine(content, file), "no picture");
        using var host = TestHost.Create(content: content);
        Assert.Null(host.Run.Resources.Load<Texture>("bad"));
        Assert.Contains(host.Lines, static line => line.Kind == LogKind.Error && line.Message.Contains("bad cannot be read"));
    }

    private static HeadlessHost HostWith(string template)
    {
        var content = TemporaryFolder.Create();
        File.WriteAllText(Path.Combine(content, "Burst.xml"), template);
        TestHost.WritePicture(content, "dot");
        return TestHost.Create(content: content);
    }
}
