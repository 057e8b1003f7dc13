using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Boxes numbers without allocating. Each type has one shared object, which the next call overwrites.</summary>
public static class BoxUtil
{
    public static object Box<T>(T value) where T : struct
    {
        var cell = GameRun.Current.Single<Cell<T>>().Value;
        Unsafe.Unbox<T>(cell) = value;
        return cell;
    }

    private sealed class Cell<T> where T : struct
    {
        public object Value { get; } = default(T);
    }
}
