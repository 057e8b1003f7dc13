using System.Collections.Concurrent;
using System.Reflection;
using Xunit.v3;

[assembly: Quillmoor.Tests.TimeLimit]

namespace Quillmoor.Tests;

/// <summary>Names a test that does not end, and ends the test run.</summary>
internal sealed class TimeLimitAttribute : BeforeAfterTestAttribute
{
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(5);
    private static readonly ConcurrentDictionary<IXunitTest, System.Threading.Timer> Running = new();

    public override void Before(MethodInfo method, IXunitTest test) =>
        Running[test] = new(_ => Environment.FailFast($"{test.TestDisplayName} runs for more than {Limit.TotalMinutes} minutes."), null, Limit, System.Threading.Timeout.InfiniteTimeSpan);

    public override void After(MethodInfo method, IXunitTest test)
    {
        if (Running.TryRemove(test, out var timer))
            timer.Dispose();
    }
}
