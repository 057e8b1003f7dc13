namespace Quillmoor;

/// <summary>
/// The steps that all exchanges share. The player enters an account, then the server or the game does the exchange, then a callback gets the
/// result. Nobody is ever paid.
/// </summary>
public sealed class Exchange_CommonCtrl : BaseCtrl
{
    private const int NoLimit = 99999;

    public static Exchange_CommonCtrl Instance => ModuleMgr.GetCtrl<Exchange_CommonCtrl>();

    /// <summary>Opens the form for the account. The form starts the exchange.</summary>
    public void Exchange(ExchangeData_Common? data)
    {
        if (data == null)
            return;
        data.email ??= PlayerDataMgr.Instance.account_old;
        UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeEmail_CommonOpen, data);
    }

    /// <summary>Sends an exchange to the server, after the player has confirmed the account.</summary>
    public void SendRedeem(ExchangeData_Common data)
    {
        var mobile = CommonUtil.Instance.GetPersonal()?.mobile;
        IBookedOnce? request = data.exchangeType switch
        {
            ExchangeType_Common.SpecCoin => new C2S_redeem_spec_coin
            {
                data = new()
                {
                    amount = data.amount,
                    redeem_email = data.email,
                    mobile = mobile,
                    type = "PP",
                    redeem_type = data.redeem_type,
                    item_id = data.item_id,
                    limit_cnt = NoLimit,
                    country = "US",
                },
            },
            ExchangeType_Common.Gift => new C2S_redeem { data = new() { id = data.item_id, redeem_email = data.email, mobile = mobile } },
            ExchangeType_Common.Invite => new C2S_redeem_invite { data = new() { id = data.item_id, redeem_email = data.email } },
            _ => null,
        };
        if (request != null)
            Order(request, data);
    }

    /// <summary>Completes an exchange in the game, after the player has confirmed the account. Only a price in cash is charged by the server.</summary>
    public void LocalRedeem(ExchangeData_Common data)
    {
        if (data.payFunc == null && data.costType is CardType_Common.PayPal or CardType_Common.Amazon)
        {
            Order(ExchangeUtil.CreateCost(data.cost, data.costType), data);
            return;
        }
        var isPaid = data.payFunc?.Invoke() ?? true;
        End(data, isPaid);
        if (isPaid)
            DispatchFinishEvt(data);
        PlayerDataMgr.Instance.Commit();
    }

    public static void DispatchFinishEvt(ExchangeOrder data)
    {
        var message = data.exchangeType switch
        {
            ExchangeType_Common.SpecCoin => UICtrlMsg.SpecCoinExchangeFinished,
            ExchangeType_Common.Gift => UICtrlMsg.GiftExchangeFinished,
            ExchangeType_Common.Invite => UICtrlMsg.InviteExchangeFinished,
            _ => null,
        };
        if (data.isDispatchFinishEvt && message != null)
            UICtrlDispatcher.Dispatch(message, data);
    }

    /// <summary>Returns the player's progress in the conditions of a card.</summary>
    public static List<CardConditionData> GetCardConditions(int cardId)
    {
        var missions = ActivityCardVOModel.Instance.HasId(cardId) ? ActivityCardVOModel.Instance.GetVO(cardId)!.MissionIDArray : null;
        return
        [
            .. (missions ?? []).Where(ActivityCardMissionVOModel.Instance.HasId).Select(static id =>
            {
                var mission = ActivityCardMissionVOModel.Instance.GetVO(id)!;
                return new CardConditionData
                {
                    needValue = mission.AchieveCondition,
                    type = (CardMissionType)mission.MissionType,
                    desc = ExchangeUtil.GetMissionDesc(mission),
                    curValue = ExchangeUtil.GetMissionCurValue(mission),
                };
            }),
        ];
    }

    protected override void AddListeners()
    {
        ExchangeRedDotWatcher.Start();
        Payments.Instance.OnPaid(OrderKind.Exchange, Finish);
    }

    private static void Order(IBookedOnce request, ExchangeData_Common data) => Payments.Instance.Order(request, refusal =>
    {
        if (refusal != null)
            LogUtil.LogErrorFormat("{0}失败 :{1}", NameOf(data.exchangeType), refusal);
        End(data, refusal == null);
    }, data.kind.With(data), data.name);

    private static string NameOf(ExchangeType_Common type) => type switch
    {
        ExchangeType_Common.Gift => "钻石兑换",
        ExchangeType_Common.Invite => "邀请兑换",
        _ => "特殊货币兑换",
    };

    /// <summary>
    /// Completes an exchange that the server has processed. The server has charged the value. If the price was rounded up, the difference is charged
    /// here.
    /// </summary>
    private static void Finish(ExchangeOrder order)
    {
        var surplus = order.isReal ? order.cost - order.amount : 0;
        if (surplus > 0 && order.exchangeType == ExchangeType_Common.SpecCoin)
            ExchangeUtil.CostSpecCoin(surplus, order.costType);
        else if (surplus > 0 && order.exchangeType == ExchangeType_Common.Gift)
            ExchangeUtil.CostCredit((int)surplus);
        DispatchFinishEvt(order);
    }

    /// <summary>Passes the result to the callback. After a failure the form stays open with its entries.</summary>
    private static void End(ExchangeData_Common data, bool isDone)
    {
        AppFacade.HideWaiting();
        GameRun.Current.Guard(() => data.exchangeCallback?.Invoke(isDone, data.email), nameof(Exchange_CommonCtrl));
        if (!isDone)
            return;
        UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeEmail_CommonClose);
        if (data.isOpenSuccessUI)
            UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeSuccess_CommonOpen, data);
        else
            data.endCallback?.Invoke();
    }
}
