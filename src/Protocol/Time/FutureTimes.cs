namespace Quillmoor.Protocol;

/// <summary>Corrects stored times that were saved while the system clock was ahead.</summary>
public static class FutureTimes
{
    /// <summary>
    /// Replaces start times in a record that are in the future by the present time, because the player would have to wait for them. Each
    /// <see cref="long"/> in the record and in its lists counts as a start time in Unix seconds, unless it has a
    /// <see cref="MayBeInFutureAttribute"/>.
    /// </summary>
    /// <param name="tolerance">Seconds by which a time may be later than now.</param>
    /// <returns>The names of the record's members that have changed.</returns>
    public static IReadOnlyList<string> Fix(object record, long now, int tolerance = 0) =>
        [.. ((RecordShape)JsonShape.Of(record.GetType())).FixMembers(record, new TimeLimit(now, tolerance))];
}

/// <summary>Marks the time of a later event, such as the end of a wait. <see cref="FutureTimes"/> does not change it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class MayBeInFutureAttribute : Attribute;

internal sealed record TimeLimit(long Now, int Tolerance);
