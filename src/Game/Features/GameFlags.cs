namespace Quillmoor;

/// <summary>What screens of different features have to know of each other.</summary>
public sealed class GameFlags : Singleton<GameFlags>
{
    private bool isUpdateViewOpen;
    private bool isRewardAnimPlaying;

    public bool ShowBroadcast { get; set; } = true;

    /// <summary>The player's first start of the day.</summary>
    public bool IsNewDay { get; set; }

    /// <summary>Flying rewards dim the screen.</summary>
    public bool AnimationMask { get; set; }

    /// <summary>Its end is announced: what it has held back can show then.</summary>
    public bool IsUpdateViewOpen
    {
        get => isUpdateViewOpen;
        set
        {
            isUpdateViewOpen = value;
            if (value)
                return;
            LogUtil.Log("我关闭了更新界面");
            if (!AppIdentity.Instance.WeakNetworkMode)
                CtrlDispatcher.Instance.Dispatch(CtrlMsg.UpdateClosed);
        }
    }

    /// <summary>The end of the last flying reward is announced.</summary>
    public bool IsRewardAnimPlaying
    {
        get => isRewardAnimPlaying;
        set
        {
            isRewardAnimPlaying = value;
            if (value)
                return;
            LogUtil.Log("我停止了动画界面");
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.RewardAnimEnded);
        }
    }
}
