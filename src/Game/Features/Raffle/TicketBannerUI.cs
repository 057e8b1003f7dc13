using static Quillmoor.C504_raffle;

namespace Quillmoor;

/// <summary>Shows the number of new tickets for a moment.</summary>
public sealed class TicketBannerUI : BaseUI<com_getTicketBannerAnim>
{
    public required int Tickets { get; init; }

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Highest;
        info.Sound = GameAudioConst.AddCoin;
    }

    protected override void OnCreate() => Panel.Opaque = false;

    protected override void OnOpen()
    {
        Panel.Banner.Tickets.SetText(Tickets);
        Panel.ShowMove.Play(Close);
    }
}

/// <summary>Opens a banner of its own for each order, so that several can be visible at once.</summary>
public sealed class TicketBannerUICtrl : BaseUICtrl
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.TicketBannerOpen, Open);
        UICtrlDispatcher.AddListener(UICtrlMsg.TicketBannerClose, static view => view?.Close());
    }

    private void Open(int tickets)
    {
        var view = new TicketBannerUI { UIName = nameof(TicketBannerUI), Tickets = tickets };
        view.Create(this);
        view.Open();
    }
}
