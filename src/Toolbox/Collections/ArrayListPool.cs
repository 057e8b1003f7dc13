namespace Quillmoor;

/// <summary>A pool of untyped lists for temporary use. They are empty when you get them.</summary>
public static class ArrayListPool
{
    public static ArrayList Get() => GameRun.Current.Single<Pool>().Get();

    public static void Release(ArrayList list) => GameRun.Current.Single<Pool>().Release(list);

    private sealed class Pool() : ObjectPool<ArrayList>(null, static list => list.Clear());
}
