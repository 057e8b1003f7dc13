using static Quillmoor.NM_orderRecord;

namespace Quillmoor;

/// <summary>The list of finished exchanges with their accounts and states.</summary>
public sealed class ExchangeRecord_CommonUI : BaseUI<com_orderRecord>
{
    private ListRows<ExchangeRecordItem_Common>? rows;
    private TimerTask timer = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnOpen()
    {
        var records = ExchangeRecord_CommonModel.GetRecords();
        Panel.RowsPage.SelectedIndex = records.Count > 0 ? 0 : 1;
        rows = Panel.Records.ShowRows<ExchangeRecordItem_Common>(records);
        timer = TimerUtil.GetTimer().AddLoopTimer(1, _ => ShowStates());
        PlayerDataMgr.Instance.newExchangeRecord = PlayerDataMgr.Instance.newExchangeStatus = false;
    }

    protected override void OnClose() => timer.Remove();

    protected override void OnLanguageChanged() => ShowStates();

    private void ShowStates()
    {
        foreach (var row in rows!.Items)
            row.ShowState();
    }

    private sealed class ExchangeRecordItem_Common : BaseItem<com_cardStatus, RecordData_Common>
    {
        public override void Refresh()
        {
            View!.Icon.Texture = ExchangeUtil.GetCountryIcon(Data.cardType);
            View.Account.SetText(ExchangeUtil.MaskEmail(Data.email));
            View.Amount.SetText(Data.cardType == CardType_Common.Amazon && ExchangeUtil.IsDollarCountry
                ? "$ " + Data.amount.ToString(CultureInfo.InvariantCulture)
                : ExchangeUtil.GetLocalMoneyText(Data.amount, roundOff: false));
            ShowState();
        }

        public void ShowState()
        {
            ExchangeRecord_CommonModel.Advance(Data);
            var (text, color) = ExchangeRecord_CommonModel.GetState(Data.statusType);
            View!.Status.SetText(text.Length == 0 ? "" : LangueText.GetText(text));
            View.Status.Color = color;
            View.StatusPage.SelectedIndex = Data.IsEnd() ? 1 : 0;
        }
    }
}

public sealed class ExchangeRecord_CommonUICtrl() : GuidedScreenCtrl<ExchangeRecord_CommonUI>(UICtrlMsg.ExchangeRecord_CommonOpen, UICtrlMsg.ExchangeRecord_CommonClose);
