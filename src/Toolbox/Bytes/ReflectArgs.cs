using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Provides the frame time as the argument of a reflection call. Reuses the array, so that calls do not allocate.</summary>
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
