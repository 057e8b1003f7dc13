using System.Globalization;

namespace Quillmoor.Bench;

/// <summary>Writes what was measured, one line a figure.</summary>
internal static class Figure
{
    private static TextWriter output = Console.Out;

    public static void Print(string name, double value, string unit) =>
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.0#} {unit}"));

    /// <summary>Keeps what the games write away from the figures.</summary>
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

    /// <summary>The time that all but one frame in a hundred stay below.</summary>
    public static void PrintP99(string name, double[] milliseconds)
    {
        Array.Sort(milliseconds);
        Print(name, milliseconds[milliseconds.Length * 99 / 100], "ms");
    }
}
