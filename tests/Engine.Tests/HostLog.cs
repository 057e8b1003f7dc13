/*
 * Filters the collected log lines of a host lazily into message texts, with logged exceptions
 * counted as errors.
 */
using Quillmoor.Engine;

namespace Quillmoor.Tests;

/// <summary>Reads the log of a game.</summary>
internal static class HostLog
{
    public static IEnumerable<string> Texts(this HeadlessHost host) => host.Lines.Select(static line => line.Message);

    public static IEnumerable<string> Errors(this HeadlessHost host) =>
        host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).Select(static line => line.Message);
}
