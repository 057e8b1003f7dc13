using static Quillmoor.C504_raffle;

namespace Quillmoor;

/// <summary>Tells for a moment how many tickets have come.</summary>
public sealed class TicketBannerUI : BaseUI<com_getTicketBannerAnim>
{
    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Highest;

    protected override void OnCreate() => Panel.Opaque = false;

    protected override void OnOpen(object? tickets)
    {
        Panel.Banner.Tickets.SetText(tickets);
        Panel.ShowMove.Play(() => Ctrl<TicketBannerUICtrl>().CloseUI(this));
    }
}

/// <summary>Shows any number of banners at once.</summary>
public sealed class TicketBannerUICtrl : BaseUICtrl
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;

    public override void OpenUI(object? tickets)
    {
        var view = new TicketBannerUI { UIName = nameof(TicketBannerUI) };
        view.Create(this);
        view.Open(tickets);
    }

    public override void CloseUI(object? view) => (view as TicketBannerUI)?.Close();

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.TicketBannerOpen, OpenUI);
        UICtrlDispatcher.AddListener(UICtrlMsg.TicketBannerClose, CloseUI);
    }
}
