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

/// <summary>Takes nothing over yet: the framework keeps a place for trials in its list.</summary>
public sealed class TestMgr : BaseMonoMgr<TestMgr>;

/// <summary>The game's own place for trials, the last of its managers.</summary>
public sealed class TestMgr_Logic : BaseMonoMgr<TestMgr_Logic>;
