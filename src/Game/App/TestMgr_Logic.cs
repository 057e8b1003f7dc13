namespace Quillmoor;

/// <summary>An empty manager for experiments with the game.</summary>
public sealed class TestMgr_Logic : BaseMonoMgr<TestMgr_Logic>;
