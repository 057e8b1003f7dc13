using System.Globalization;

namespace Quillmoor.Bench;

/// <summary>Prints measured values, one per line.</summary>
internal static class Figure
{
    private static TextWriter output = Console.Out;

    public static void Print(string name, double value, string unit) =>
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.0#} {unit}"));

    /// <summary>Hides the output of the games.</summary>
    public static void SilenceTheRest()
    {
        output = Console.Out;
        Console.SetOut(TextWriter.Null);
    }

    public static void PrintMedian(string name, IEnumerable<double> values, string unit)
    {
        var sorted = values.Order().ToArray();
        Print(name, sorted[sorted.Length / 2], unit);
    }

    /// <summary>Prints the 99th percentile.</summary>
    public static void PrintP99(string name, double[] milliseconds)
    {
        Array.Sort(milliseconds);
        Print(name, milliseconds[milliseconds.Length * 99 / 100], "ms");
    }
}
