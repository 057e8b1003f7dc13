using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Asks an offline player whether to reconnect or to play without the server.</summary>
public sealed class NetworkErrorUI : BaseUI<com_networkError>
{
    private const double RefreshInterval = 1;
    private double sinceRefresh;

    protected override UIButton BackButton => Panel.Offline;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.System;
        info.NeedUpdate = info.HasMask = info.DisableSceneRaycast = true;
    }

    protected override void OnCreate()
    {
        Panel.Reconnect.OnClick(ChooseReconnect);
        Panel.Offline.OnClick(ChooseOffline);
        ShowState();
    }

    protected override void OnRefresh()
    {
        sinceRefresh += GameRun.Current.Clock.UnscaledDelta;
        if (sinceRefresh < RefreshInterval)
            return;
        sinceRefresh = 0;
        ShowState();
    }

    private void ShowState() => Panel.State.SetText(WSNetMgr.Instance.NetStatus.ToString());

    private void ChooseReconnect()
    {
        NetworkErrorCtrl.ChooseReconnect();
        RequestClose();
    }

    private void ChooseOffline()
    {
        NetworkErrorCtrl.ChooseOffline();
        RequestClose();
    }
}

public sealed class NetworkErrorUICtrl : ScreenCtrl<NetworkErrorUI>
{
    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.OpenNetworkError, OpenUI);
}
