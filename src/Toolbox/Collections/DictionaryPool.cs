namespace Quillmoor;

/// <summary>A pool of dictionaries for temporary use. They are empty when you get them.</summary>
public static class DictionaryPool<TKey, TValue> where TKey : notnull
{
    public static Dictionary<TKey, TValue> Get() => GameRun.Current.Single<Pool>().Get();

    public static void Release(Dictionary<TKey, TValue> map) => GameRun.Current.Single<Pool>().Release(map);

    private sealed class Pool() : ObjectPool<Dictionary<TKey, TValue>>(null, static map => map.Clear());
}
