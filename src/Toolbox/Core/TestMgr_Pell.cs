namespace Quillmoor;

/// <summary>An empty manager for experiments, like <see cref="TestMgr"/>.</summary>
public sealed class TestMgr_Pell : BaseMonoMgr<TestMgr_Pell>;
