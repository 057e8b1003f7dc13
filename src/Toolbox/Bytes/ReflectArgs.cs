namespace Quillmoor;

/// <summary>The frame's seconds as the only argument of a call by reflection, in the same list each time.</summary>
public static class ReflectArgs
{
    public static object[] GetArgs()
    {
        var run = GameRun.Current;
        var args = run.Single<List>().Args;
        args[0] = BoxUtil.Box((float)run.Clock.Delta);
        return args;
    }

    private sealed class List
    {
        public object[] Args { get; } = new object[1];
    }
}
