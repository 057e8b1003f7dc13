namespace Quillmoor;

/// <summary>The stages of a card after its exchange: waiting and a simulated queue. Videos shorten both.</summary>
public static class CardStages
{
    private const int Videos = 1;
    private const int Queue = 2;
    private const int Rank = 3;

    extension(CardData card)
    {
        /// <summary>The current stage, or null before an exchange.</summary>
        public CardStatusVO? StatusVO =>
            card.status > 0 && card.status <= card.Stages.Length ? CardStatusVOModel.Instance.GetVO(card.Stages[card.status - 1]) : null;

        private int[] Stages => card is CardData_Vell vell ? vell.VO?.Status ?? [] : ExchangeCommonVOStatic.FrontState;

        /// <summary>Starts the counter of videos for this card.</summary>
        public void Init() => card.adCountId = ExchangeUtil.NewAdCountId();

        public bool IsExchangeState() => card.status > 0;

        /// <summary>Starts the next stage. The last stage repeats.</summary>
        public void NextState()
        {
            card.status = Math.Min(card.status + 1, Math.Max(1, card.Stages.Length));
            card.statusTme = ExchangeUtil.GetNowSeconds();
            card.RefreshStatusData();
            if (card.adCountId > 0)
                ExchangeUtil.ResetAdCount(card.adCountId);
            else
                card.Init();
            card.Save();
        }

        public void SetStatusTime(long time)
        {
            card.statusTme = time;
            card.Save();
        }

        public long GetStatusTime() => card.statusTme;

        public void SetWaitTime(int time, bool isAutoSave = false)
        {
            card.waitTime = time;
            if (isAutoSave)
                card.Save();
        }

        public int GetWaitTime() => card.waitTime - card.speedTime;

        /// <summary>Picks a random waiting time and queue for the current stage.</summary>
        public void RefreshStatusData()
        {
            card.speedTime = card.speedPeople = 0;
            if (card.StatusVO is not { } stage)
                return;
            card.waitTime = CardUtil_Vell.RandomWaitTime(stage);
            card.people = CardUtil_Vell.RandomQueuePeople(stage);
        }

        public long GetRemainTime() => Math.Max(0, card.statusTme + card.waitTime - card.speedTime - ExchangeUtil.GetNowSeconds());

        public int GetNeedAdCount() => card.StatusVO?.video ?? 0;

        public int GetAdCount()
        {
            if (card.adCountId <= 0)
                card.Init();
            return ExchangeUtil.GetAdCountSince(card.adCountId);
        }

        public bool CheckStateCondition() => card.GetAdCount() >= card.GetNeedAdCount();

        public bool IsValueEnough() => ExchangeUtil.HasCash(card.Price);

        public bool CheckCanExchange() =>
            card is CardData_Vell { VO: { } row } ? CardUtil_Vell.CanExchange(row) : card.IsValueEnough() && !card.IsExchangeState();

        /// <summary>Returns the number of people ahead in the queue. It falls steadily during the wait. A rank falls only with videos.</summary>
        public int GetPeople()
        {
            switch (card.StatusVO?.status)
            {
                case Rank:
                    return Math.Max(0, card.people - card.speedPeople);
                case Queue when card.people <= 0 || card.waitTime <= 0:
                    return 0;
                case Queue:
                    var done = (long)(card.waitTime - card.GetRemainTime()) * card.people / card.waitTime;
                    return (int)Math.Max(0, card.people - done);
                default:
                    return card.people;
            }
        }

        /// <summary>Shortens the wait after a video. If the stage requires videos, only those beyond the required number shorten it.</summary>
        public bool SpeedUp()
        {
            if (card.StatusVO is not { adSpeed: > 0 } stage || (stage.status == Videos && card.GetAdCount() <= stage.video))
                return false;
            card.speedTime += stage.adSpeed;
            return true;
        }

        public bool SpeedPeople()
        {
            if (card.StatusVO is not { } stage)
                return false;
            card.speedPeople += CardUtil_Vell.RandomAdPeople(stage);
            return true;
        }

        public void ResetData()
        {
            card.exchangeTime = card.statusTme = 0;
            card.status = card.waitTime = card.speedTime = card.speedPeople = 0;
            card.email = "";
            (card as CardData_Vell)?.price = 0;
            card.Save();
        }

        /// <summary>The cash in dollars that the card costs. After an exchange it is the price that was paid.</summary>
        public double Price => card switch
        {
            CardData_old_Ref old => old.cardValue,
            CardData_Vell { price: > 0 } paid => paid.price,
            CardData_Vell { VO: { } row } => ExchangeUtil.GetNeedValue(row),
            _ => 0,
        };

        private void Save() =>
            PlayerDataMgr.Instance.SaveField(card is CardData_Vell ? nameof(Preferences.card_VellDic) : nameof(Preferences.cardData_old));
    }

    extension(CardData_Vell card)
    {
        public ActivityCardVO? VO => ActivityCardVOModel.Instance.HasId(card.id) ? ActivityCardVOModel.Instance.GetVO(card.id) : null;

        /// <summary>The card's value in dollars.</summary>
        public float CardCount => card.VO?.CardDenomination ?? 0;
    }
}
