namespace Quillmoor;

/// <summary>Stops an effect that was started. Does nothing once the effect is over.</summary>
public sealed class SoundEffect
{
    /// <summary>The source that plays the effect. Null as soon as another effect uses the source.</summary>
    internal AudioSource? Source { get; set; }

    public void Stop() => Source?.Stop();
}
