namespace Quillmoor;

/// <summary>Messages with numbers for keys and anything for a payload.</summary>
public sealed class IntDispatcher : BaseDispatcher<IntDispatcher, int, object?>;
