using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>The frame's seconds as the only argument of a call by reflection, in the same list each time.</summary>
public static class ReflectArgs
{
    public static object[] GetArgs()
    {
        var run = GameRun.Current;
        var args = run.Single<List>().Args;
        Unsafe.Unbox<float>(args[0]) = (float)run.Clock.Delta;
        return args;
    }

    private sealed class List
    {
        public object[] Args { get; } = [0f];
    }
}
