namespace Quillmoor;

/// <summary>Dispatches messages with a number as key and any payload.</summary>
public sealed class IntDispatcher : BaseDispatcher<IntDispatcher, int, object?>;
