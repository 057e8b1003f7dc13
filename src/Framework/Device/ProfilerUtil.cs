namespace Quillmoor;

/// <summary>Measures named pieces of work, for whoever looks for what is slow.</summary>
public static class ProfilerUtil
{
    /// <summary>Off, nothing new is measured.</summary>
    public static bool Enabled { get => Now.Enabled; set => Now.Enabled = value; }

    /// <summary>All that was measured so far, by name.</summary>
    public static IReadOnlyDictionary<string, Sampler> Samplers => Now.Samplers;

    private static State Now => GameRun.Current.Single<State>();

    /// <summary>The one sampler of a name, or null while nothing is measured.</summary>
    public static Sampler? CreateSampler(string name)
    {
        if (!Enabled)
            return null;
        if (!Now.Samplers.TryGetValue(name, out var sampler))
            Now.Samplers[name] = sampler = new Sampler();
        return sampler;
    }

    public static void Sample(string name, Action action)
    {
        var (sampler, start) = (CreateSampler(name), GameRun.Current.Clock.RealTime);
        try
        {
            action();
        }
        finally
        {
            sampler?.Add(GameRun.Current.Clock.RealTime - start);
        }
    }

    private sealed class State
    {
        public bool Enabled { get; set; } = true;

        public Dictionary<string, Sampler> Samplers { get; } = [];
    }
}

/// <summary>How often a piece of work was done and how long that took.</summary>
public sealed class Sampler
{
    public int Count { get; private set; }

    public double Seconds { get; private set; }

    public void Add(double seconds)
    {
        Count++;
        Seconds += seconds;
    }
}
