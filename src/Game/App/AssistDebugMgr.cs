namespace Quillmoor;

/// <summary>Opens the log and writes one entry about the machine.</summary>
public sealed class AssistDebugMgr : BaseMonoMgr<AssistDebugMgr>
{
    public override void Init()
    {
        base.Init();
        LogUtil.EnableLog(AssistSetting.Instance.IsEnableLog, JsonUtil.ToJson);
        LogUtil.Log(DeviceFacts.Instance.Describe());
    }
}

/// <summary>The framework's place for trials.</summary>
public sealed class TestMgr : BaseMonoMgr<TestMgr>;

/// <summary>The game's place for trials, the last of its own managers.</summary>
public sealed class TestMgr_Logic : BaseMonoMgr<TestMgr_Logic>;
