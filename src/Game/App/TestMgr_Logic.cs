namespace Quillmoor;

/// <summary>A manager for experiments.</summary>
public sealed class TestMgr_Logic : BaseMonoMgr<TestMgr_Logic>;
