namespace Quillmoor;

/// <summary>Flags that screens of different features share.</summary>
public sealed class GameFlags : Singleton<GameFlags>
{
    private bool isUpdateViewOpen;
    private bool isRewardAnimPlaying;

    public bool ShowBroadcast { get; set; } = true;

    /// <summary>True if a new day has begun since the start of the program.</summary>
    public bool IsNewDay { get; set; }

    /// <summary>True if reward animations dim the screen behind them.</summary>
    public bool AnimationMask { get; set; }

    /// <summary>True while the update screen is open. It blocks the reconnect screen until <see cref="CtrlMsg.UpdateClosed"/> is sent.</summary>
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

    /// <summary>True while a reward animation plays. Sends <see cref="CtrlMsg.RewardAnimEnded"/> when the last one ends.</summary>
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
