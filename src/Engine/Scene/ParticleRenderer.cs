/*
 * Simulates a particle effect and paints all living particles with one DrawAtlas call. Play resets
 * the timers and throws the initial burst; OnUpdate then moves the particles, throws those that
 * Rate has made due and asks for a redraw. The first count entries of particles are the living
 * ones, and Draw derives the three drawing arrays from them. The effect ends once nothing more is
 * thrown and count is 0.
 */
namespace Quillmoor.Engine;

/// <summary>Creates particles and draws them in one call. Starts when its object is enabled.</summary>
public sealed class ParticleRenderer : Renderer
{
    private Particle[] particles = [];
    private SKRect[] pictures = [];
    private SKRotationScaleMatrix[] places = [];
    private SKColor[] colors = [];
    private Random random = null!;
    private int count;
    /// <summary>
    /// The variable due holds the particles still to be thrown, with a fraction that is carried
    /// into the next frame.
    /// </summary>
    private float time, due;
    private bool throws;

    public Texture? Sprite { get; set; }

    public ParticleStyle Style { get; set; } = new();

    /// <summary>False if the effect waits for <see cref="Play"/>.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>True if the effect continues while the game is paused.</summary>
    public bool IsUnscaled { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Called when the last particle has disappeared.</summary>
    public Action? Stopped { get; set; }

    /// <summary>The living particles, so that other code can move them. With <see cref="ParticleStyle.InWorld"/> they are in world space.</summary>
    public Span<Particle> Particles => particles.AsSpan(0, count);

    public override SKRect Bounds => default;

    /// <summary>
    /// Null means unknown; the inherited version would turn the empty Bounds into an empty area.
    /// </summary>
    internal override SKRect? Reach => null;

    /// <summary>Starts the effect again. Existing particles continue.</summary>
    public void Play()
    {
        (time, due, throws, IsPlaying) = (0, Style.Count, true, true);
        Throw();
    }

    /// <summary>Creates no more particles. Existing ones continue.</summary>
    public void Stop() => throws = false;

    public void Clear() => count = 0;

    protected internal override void OnWake() => random = new Random(Object.Id);

    protected internal override void OnEnable()
    {
        if (PlaysAtOnce)
            Play();
    }

    protected internal override void OnDisable()
    {
        Clear();
        IsPlaying = false;
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        var seconds = (float)Run.Clock.Motion(IsUnscaled);
        Move(seconds);
        time += seconds;
        if (Style.Rate == 0 || (Style.Duration > 0 && time >= Style.Duration))
            throws = false;
        if (throws)
        {
            // At a Rate of 30 and 0.05 seconds, due grows by 1.5: one particle is thrown and 0.5
            // remains.
            due += Style.Rate * seconds;
            Throw();
        }
        // Comes before the return, so that the disappearance of the last particle is drawn too.
        Redraw();
        if (count > 0 || throws)
            return;
        // Cleared before the callback, so that Stopped can call Play again.
        IsPlaying = false;
        Stopped?.Invoke();
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        if (Sprite == null || count == 0)
            return;
        if (Style.InWorld)
            canvas.Concat(FromWorld());
        var largest = 0f;
        foreach (ref var particle in Particles)
            largest = Math.Max(largest, SizeOf(particle));
        var image = Sprite.ImageFor(Texture.ScaleOf(canvas) * largest * 100 / Sprite.Width);
        // Covers the full arrays, as DrawAtlas takes them whole and would repeat entries of dead
        // particles.
        for (var i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[i];
            pictures[i] = new SKRect(0, 0, image.Width, image.Height);
            // Unused entries have no size.
            places[i] = i >= count ? default : SKRotationScaleMatrix.CreateDegrees(SizeOf(particle) * 100 / image.Width, -particle.Rotation,
                particle.Position.X * 100, particle.Position.Y * -100, image.Width / 2f, image.Height / 2f);
            colors[i] = i >= count ? default : Faded(particle);
        }
        canvas.DrawAtlas(image, pictures, places, colors, SKBlendMode.Modulate, Texture.Smooth, Tint.Paint(SKColors.White, Glow));
    }

    private void Move(float seconds)
    {
        // The power makes drag independent of the frame rate: a Drag of 0.5 leaves 0.25 of the
        // speed after 2 seconds.
        var slower = MathF.Pow(1 - Math.Clamp(Style.Drag, 0, 1), seconds);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Left -= seconds;
            if (particle.Left <= 0)
            {
                // The last living particle fills the gap, and i steps back so that it is moved in
                // this frame too.
                particle = particles[--count];
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * slower + new Vector2(0, Style.Gravity * seconds);
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
        }
    }

    private void Throw()
    {
        for (; due >= 1; due--)
        {
            if (count == particles.Length)
                MakeRoom();
            var angle = Between(Style.Angle) * MathF.PI / 180;
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var life = Between(Style.Life);
            var particle = new Particle
            {
                Position = direction * Between(Style.Distance),
                Velocity = direction * Between(Style.Speed),
                Size = Between(Style.Size),
                Rotation = Between(Style.Rotation),
                Spin = Between(Style.Spin),
                Life = life,
                Left = life,
            };
            if (Style.InWorld)
            {
                // Draw cancels the object's transform in this mode, so it is applied once here.
                // TransformNormal leaves out the translation, which must not change a speed.
                particle.Position = Vector2.Transform(particle.Position, Object.World);
                particle.Velocity = Vector2.TransformNormal(particle.Velocity, Object.World);
                particle.Size *= Object.Scale.X;
            }
            particles[count++] = particle;
        }
    }

    private void MakeRoom()
    {
        // Only called when the arrays are full. Without a burst, the room grows from 4 to 12 to
        // 28.
        var room = count == 0 && Style.Count > 0 ? Style.Count : count * 2 + 4;
        // Only particles keeps its contents; Draw refills the other three, which must have the
        // same length. A span taken from Particles earlier still points to the old array.
        Array.Resize(ref particles, room);
        (pictures, places, colors) = (new SKRect[room], new SKRotationScaleMatrix[room], new SKColor[room]);
    }

    private SKColor Faded(in Particle particle)
    {
        // With a Life of 2 and a Fade of 0.4, fading starts at 0.8 seconds left, and at 0.4 the
        // alpha is halved. The minimum avoids a division by zero.
        var left = particle.Left / Math.Max(particle.Life * Style.Fade, 0.001f);
        return Color.WithAlpha((byte)(Color.Alpha * Math.Min(1, left)));
    }

    private float SizeOf(in Particle particle) => particle.Size * (1 + (Style.Grow - 1) * (1 - particle.Left / particle.Life));

    private float Between(Vector2 range) => range.X + (range.Y - range.X) * random.NextSingle();

    private SKMatrix FromWorld()
    {
        // Pixels become world units, then units of the object, then pixels again. With an
        // unrotated, unscaled object at x = 2, a particle at world x = 3 goes from 300 to 3, 1 and
        // 100.
        Matrix3x2.Invert(Object.World, out var back);
        return (Matrix3x2.CreateScale(0.01f, -0.01f) * back * Matrix3x2.CreateScale(100, -100)).ForCanvas();
    }
}
