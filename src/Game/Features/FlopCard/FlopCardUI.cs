using static Quillmoor.NM_flipCard;

namespace Quillmoor;

/// <summary>Four hidden prizes, each for a video, and a bonus for turning all of them.</summary>
public sealed class FlopCardUI : BaseUI<com_flipCard>
{
    private const double OpenDelay = 0.6;
    private const double HalfTurn = 0.25;
    private const double ProgressSeconds = 1;

    private btn_card[] cards = [];
    private FlopPrize[] prizes = [];
    private FlopPrize bonus = null!;
    private Payment? wonBonus;

    /// <summary>True once the cards lie face down.</summary>
    private bool canSelect;

    /// <summary>Chosen cards that wait until the last one has been counted.</summary>
    private readonly Queue<int> selected = [];

    private static QMLocalDataCtrl Data => QMLocalDataCtrl.Instance;

    private int TurnedCount => prizes.Count(static prize => prize.turned);

    /// <summary>True while no card turns. The player can turn a card or close the screen only then.</summary>
    private bool CanTurn
    {
        get;
        set
        {
            field = value;
            Panel.Close.Touchable = value;
            UIUtil.Fade(Panel.Close, value ? 1 : 0);
        }
    }

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false, sound: GameAudioConst.PrizePopup);

    protected override void OnCreate()
    {
        cards = [Panel.Card1, Panel.Card2, Panel.Card3, Panel.Card4];
        for (var i = 0; i < cards.Length; i++)
        {
            var index = i;
            cards[i].SetClick(() => SelectCard(index));
        }
        Panel.Close.Alpha = 0;
        Panel.Close.Touchable = false;
    }

    /// <summary>Shows the prizes, then turns the cards face down. After a restart, cards that the player has turned stay face up.</summary>
    protected override void OnOpen()
    {
        if (Data.PassPrizes.Count != cards.Length + 1)
        {
            Data.PassPrizes = [FlopPrize.Pick(ExchangeCommonVOStatic.FlipCardSchedule), .. cards.Select(static _ => FlopPrize.Pick(ExchangeCommonVOStatic.FlipCardValue))];
            PlayerDataMgr.Instance.Commit();
        }
        (bonus, prizes) = (Data.PassPrizes[0], [.. Data.PassPrizes.Skip(1)]);
        if (bonus.IsDiamonds() || bonus.IsCash())
            LogUtil.Log((bonus.IsDiamonds() ? "得到钻石金额:" : "得到pp卡金额:") + bonus.amount.ToString(CultureInfo.InvariantCulture));
        for (var i = 0; i < cards.Length; i++)
            ShowCard(cards[i], prizes[i]);
        Panel.BonusIcon.Texture = bonus.IsCash() ? ExchangeUtil.GetCountryIcon(slot: 1) : Panel.BonusIcon.Texture;
        Panel.BonusAmount.SetText("?");
        Panel.Progress.Value = 100.0 * TurnedCount / cards.Length;
        ShowCount();
        Panel.OpenMove.SetHook("tran", () =>
        {
            for (var i = 0; i < cards.Length; i++)
                cards[i].FacePage.SelectedIndex = prizes[i].turned ? 1 : 0;
            canSelect = true;
        });
        Panel.OpenMove.Play(AllowTurn, delay: OpenDelay);
    }

    private static void ShowCard(btn_card card, FlopPrize prize)
    {
        card.FacePage.SelectedIndex = 1;
        card.Amount.SetText(prize.GetText());
        if (prize.IsDiamonds())
            card.Icon.Url = "ui://A000_common/img_diamonds";
        else
            card.Icon.Texture = prize.IsCash() ? ExchangeUtil.GetCountryCard(slot: 1) : null;
    }

    private void ShowCount() => Panel.Progress.Count.SetText($"{TurnedCount}/{cards.Length}");

    /// <summary>Turns a card as soon as the last one has been counted.</summary>
    private void SelectCard(int index)
    {
        if (!canSelect || prizes[index].turned || selected.Contains(index))
            return;
        selected.Enqueue(index);
        if (CanTurn)
        {
            TurnSelected();
            return;
        }
        UIUtil.PlayButtonSound();
        UIUtil.PopIn(cards[index]);
    }

    private void AllowTurn()
    {
        CanTurn = true;
        TurnSelected();
    }

    private void TurnSelected()
    {
        if (!selected.TryPeek(out var index))
            return;
        CanTurn = false;
        RewardUtil.WatchVideo(hasPaid =>
        {
            if (IsClosed)
                return;
            if (!hasPaid)
            {
                selected.Clear();
                CanTurn = true;
                return;
            }
            selected.Dequeue();
            prizes[index].turned = true;
            var isLast = TurnedCount == cards.Length;
            if (isLast)
            {
                // The next popup deals new cards.
                Data.PassPrizes = [];
                Data.NotePassReward();
            }
            else
            {
                Data.SavePassPrizes();
            }
            var prize = prizes[index].Win()?.ShownBy(this);
            if (isLast)
                wonBonus = bonus.Win()?.ShownBy(this);
            // The player has paid with a video, so everything is saved together before the card turns.
            PlayerDataMgr.Instance.Commit();
            var card = cards[index];
            // The animation of the click may still run.
            GameRun.Current.Tweens.Kill(card, complete: true);
            AudioMgr.Instance.PlayDynamicEffect(SoundNames.ui_drawcard);
            ScaleX(card, 0, () =>
            {
                card.FacePage.SelectedIndex = 1;
                ScaleX(card, 1, () => OnTurned(card, prize));
            });
        });
    }

    private static void ScaleX(UIObject card, float end, Action then) =>
        GameRun.Current.Tweens.To(() => card.ScaleX, value => card.ScaleX = value, end, HalfTurn).For(card).Then(then);

    private void OnTurned(btn_card card, Payment? prize)
    {
        if (prize != null)
            RewardUtil.Fly(prize, from: card);
        ShowCount();
        Panel.Progress.TweenValue(100.0 * TurnedCount / cards.Length, ProgressSeconds).Then(() =>
        {
            LogUtil.Log($"数量:{TurnedCount},{cards.Length}");
            if (TurnedCount < cards.Length)
                AllowTurn();
            else
                PayBonus();
        });
    }

    private void PayBonus()
    {
        Panel.BonusAmount.SetText(bonus.GetText());
        Panel.PayoutMove.Play(() =>
        {
            if (IsClosed)
                return;
            if (wonBonus != null)
                RewardUtil.Fly(wonBonus, from: Panel.BonusIcon);
            RequestClose();
        });
    }
}

public sealed class FlopCardUICtrl() : AwaitedCtrl<FlopCardUI>(UICtrlMsg.FlopCardOpen, UICtrlMsg.FlopCardClose)
{
    protected override bool CanOpen => CommonUtil.Instance.IsGiftsOn();
}
