namespace Quillmoor;

/// <summary>A second place for trials, beside <see cref="TestMgr"/>.</summary>
public sealed class TestMgr_Pell : BaseMonoMgr<TestMgr_Pell>;
