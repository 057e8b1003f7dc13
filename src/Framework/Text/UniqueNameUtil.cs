namespace Quillmoor;

/// <summary>Creates unique names from a prefix, a counter and the time.</summary>
public static class UniqueNameUtil
{
    private const int MaxNumber = 1000;

    public static string Next(string prefix)
    {
        var counter = GameRun.Current.Single<Counter>();
        counter.Value = counter.Value == MaxNumber ? 0 : counter.Value + 1;
        return string.Create(CultureInfo.InvariantCulture, $"{prefix}{counter.Value}_{TimeMgr.Instance.GetNow():yyyyMMddHHmmss}");
    }

    private sealed class Counter
    {
        public int Value { get; set; }
    }
}
