namespace Quillmoor;

/// <summary>The game's place for trials, the last of its own managers.</summary>
public sealed class TestMgr_Logic : BaseMonoMgr<TestMgr_Logic>;
