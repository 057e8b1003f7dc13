using static Quillmoor.NM_paypal;

namespace Quillmoor;

/// <summary>A card with its value on the front. After an exchange its stage is on the back.</summary>
internal sealed class CashCardItem : BaseItem<com_cashCard_language, CardData>
{
    private const int Videos = 1;
    private const int Queue = 2;
    private const int Rank = 3;
    private CardData? shown;

    private CardType_Common Type => (CardType_Common)(Data is CardData_Vell card ? ExchangeUtil.GetCardType(card.VO) : ExchangeUtil.GetCountryCardType(1));

    protected override void OnCreate()
    {
        UIUtil.OnFirstClick(View!, Flip);
        View!.Redeem.OnClick(Exchange);
    }

    public override void Refresh()
    {
        if (shown != Data)
            View!.SidePage.SelectedIndex = Data.IsExchangeState() ? 1 : 0;
        shown = Data;
        ExchangeUtil.ShowCardFace((UILoader)View!.GetChild("icon")!, View.Card, Type);
        View.Value.SetText(ExchangeUtil.GetLocalMoneyText(Data.Price, roundOff: false));
        View.Redeem.Grayed = !Data.CheckCanExchange();
        ShowStage();
    }

    /// <summary>Updates the card every second. When the time of a stage is over, the next stage starts or the stage repeats.</summary>
    public void Tick()
    {
        if (!Data.IsExchangeState())
            return;
        if (Data.GetRemainTime() <= 0)
            GoOn();
        ShowStage();
    }

    private void GoOn()
    {
        if (Data.StatusVO?.status == Videos && Data.CheckStateCondition())
        {
            Data.NextState();
            return;
        }
        if (Data.StatusVO?.status != Videos)
            Data.RefreshStatusData();
        Data.SetStatusTime(ExchangeUtil.GetNowSeconds());
    }

    private void ShowStage()
    {
        var stage = Data.IsExchangeState() ? Data.StatusVO : null;
        View!.StepPage.SelectedIndex = stage?.status switch
        {
            Videos => (Data.status == 1 ? 1 : 3) + (Data.CheckStateCondition() ? 1 : 0),
            Queue => 5,
            Rank => 6,
            _ => 0,
        };
        if (stage == null)
            return;
        var time = TimeMgr.FormatHms(Data.GetRemainTime());
        var minutes = Text((stage.adSpeed + 59) / 60);
        View.Time.SetVar("time", time);
        View.TimeLater.SetVar("time", time);
        View.Hint.SetVar("ad", Text(Data.GetNeedAdCount() - Data.GetAdCount())).SetVar("minute", minutes);
        View.Queue.SetVar("time", time).SetVar("people", Text(Data.GetPeople())).SetVar("rank", Text(Data.GetPeople()));
        View.Stage.SetVar("minute", minutes).SetVar("rank", Text(stage.sendRank));
        ShowVideos();
    }

    private void ShowVideos()
    {
        var watched = PlayerDataMgr.Instance.watchAdCount;
        var target = Data.GetNeedAdCount() - Data.GetAdCount() + watched;
        View!.Progress.Max = target;
        View.Progress.Value = watched;
        View.Progress.Count.SetText(target <= 0 ? "" : $"{watched}/{target}");
    }

    private void Flip()
    {
        if (!Data.IsExchangeState() || View!.ToBackMove.IsPlaying || View.ToFrontMove.IsPlaying)
            return;
        (View.SidePage.SelectedIndex == 0 ? View.ToBackMove : View.ToFrontMove).Play();
    }

    private void Exchange()
    {
        if (Data is not CardData_Vell { VO: { } row } || Data.IsExchangeState())
            return;
        if (!Data.IsValueEnough())
        {
            var missing = ExchangeUtil.GetNeedValue(row) - ExchangeUtil.RoundToShown(PlayerDataMgr.Instance.Cash);
            var text = LangueText.GetText(LangueVOSKey.exchange_tips1, "Collect another {0} to exchange for gift cards!");
            CommonUtil.Instance.ShowTips(text.Replace("{0}", ExchangeUtil.GetLocalMoneyText(missing, roundOff: false)));
        }
        else if (!ExchangeUtil.IsPayPalGold(row) || ExchangeUtil.IsAllMissionDone(row))
        {
            Exchange_VellCtrl.Instance.Exchange(new ExchangeData_Vell { vo = row, exchangeCallback = OnExchanged });
        }
        else if (Exchange_CommonCtrl.GetCardConditions(row.id).Find(static condition => condition.curValue < condition.needValue) is { } missing)
        {
            CommonUtil.Instance.ShowTips(missing.desc);
        }
    }

    /// <summary>Turns the card over to show its stage.</summary>
    private void OnExchanged(bool isDone)
    {
        if (!isDone || View!.IsDisposed)
            return;
        Refresh();
        Flip();
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
