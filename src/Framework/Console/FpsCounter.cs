/*
 * Counts frames and real time, and sets the rate each time the interval has run out. The first
 * update already gives a rate, because `timeLeft` starts at 0.
 */
namespace Quillmoor;

/// <summary>Calculates the frame rate over an interval.</summary>
public sealed class FpsCounter
{
    private readonly double updateInterval;
    private int frames;
    private double accumulated, timeLeft;

    public FpsCounter(double updateInterval)
    {
        if (updateInterval <= 0)
            LogUtil.LogError("Update interval is invalid.");
        this.updateInterval = updateInterval;
    }

    public double CurrentFps { get; private set; }

    public void Update(double realElapsed)
    {
        if (updateInterval <= 0)
            return;
        frames++;
        accumulated += realElapsed;
        timeLeft -= realElapsed;
        if (timeLeft > 0)
            return;
        CurrentFps = accumulated > 0 ? frames / accumulated : 0;
        (frames, accumulated) = (0, 0);
        // Adding keeps the overshoot: after -0.1 the next interval of 0.5 lasts 0.4.
        timeLeft += updateInterval;
    }

    public void Reset() => (CurrentFps, frames, accumulated, timeLeft) = (0, 0, 0, 0);
}
