using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Numbers as objects without garbage: there is one object for each kind of number, and the next call changes it.</summary>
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
