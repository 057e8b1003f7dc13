namespace Quillmoor;

/// <summary>Measures the duration of named operations.</summary>
public static class ProfilerUtil
{
    public static bool Enabled { get => Now.Enabled; set => Now.Enabled = value; }

    /// <summary>All measurements by name.</summary>
    public static IReadOnlyDictionary<string, Sampler> Samplers => Now.Samplers;

    private static State Now => GameRun.Current.Single<State>();

    /// <summary>Returns the sampler of a name. Returns null if measuring is disabled.</summary>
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

/// <summary>The number and total duration of an operation's runs.</summary>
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
