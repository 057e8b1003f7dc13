/*
 * Checks the rules for money text, rewards, cards and finished exchanges against a headless run
 * without a server of its own. The constructor starts the game and then the client config, and
 * xUnit builds a new instance for each case, so every case begins with its own host. The tests
 * write balances, cards and counters straight into the singletons PlayerDataMgr and ModuleMgr.
 * They then ask ExchangeUtil, CardUtil_Vell or the card itself for the result. Messages go through
 * the dispatchers where a rule depends on an event.
 */
using Quillmoor.Engine;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ExchangeRuleTests : IDisposable
{
    private readonly HeadlessHost host = TestGame.CreateRun();

    public ExchangeRuleTests()
    {
        // The tests read table rows such as those of PayPalCardVOModel, so the client config has
        // to start before a test body runs.
        Game.Start(host.Run);
        ConfigMgr.Instance.StartClientConfig();
    }

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The texts imply a rate per language: 1.5 dollars read as IDR 23.400,00, so one dollar is
    /// 15,600 rupiah. The yen row gives 19.70333 x 150 = 2,955.5, shown as 2,956. The rounded text
    /// keeps the first digit, so 2,956 becomes 3,000 and 540 becomes 500. The float literal is
    /// slightly inexact, and that error must not show in the 5.000.000,00.
    /// </summary>
    [Theory]
    [InlineData("en_US", 835.7, "USD 835.70", "USD 800.00")]
    [InlineData("id_ID", 1.5, "IDR 23.400,00", "IDR 20.000,00")]
    [InlineData("id_ID", 320.51282f, "IDR 5.000.000,00", "IDR 5.000.000,00")]
    [InlineData("pt_BR", 100, "BRL 540.00", "BRL 500.00")]
    [InlineData("ja", 19.703333333333329, "JPY 2,956.00", "JPY 3,000.00")]
    [InlineData("ja", 20000000, "JPY 3,000,000.00K", "JPY 2,000,000.00K")]
    public void Money_is_shown_in_the_countrys_currency(string language, double dollars, string exact, string rounded)
    {
        host.Language = language;

        Assert.Equal(exact, ExchangeUtil.GetLocalMoneyText(dollars, roundOff: false));
        if (dollars < 1000000)
            Assert.Equal(rounded, ExchangeUtil.GetLocalMoneyText(dollars, roundOff: true));
    }

    /// <summary>Shown rewards add up to the shown balance. If it reads like the price of a card, the player can buy the card.</summary>
    [Theory]
    [InlineData("en_US")]
    [InlineData("en_GB")]
    [InlineData("de_DE")]
    [InlineData("hi_IN")]
    [InlineData("ja")]
    [InlineData("id_ID")]
    public void Shown_rewards_add_up_to_the_balance_and_a_shown_price_is_enough(string language)
    {
        host.Language = language;
        // The model holds this same object, so each later change to coins.PP is the balance that
        // CanExchange sees.
        var coins = new SPEC_COIN_Basic();
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { gifts_switch = true, SPEC_COIN = coins };
        var card = ActivityCardVOModel.Instance.GetFirstVO()!;
        var price = Read(ExchangeUtil.GetNeedValue(card));
        Player.card_VellDic[card.id] = new() { id = card.id };
        // While the sum of the shown rewards is below the shown price, the card must stay out of
        // reach. The sum is a decimal, so it adds the texts exactly as a player would, without
        // binary rounding errors.
        for (var shown = 0m; shown < price;)
        {
            Assert.False(CardUtil_Vell.CanExchange(card));
            // The cap at the missing amount keeps the last reward from lifting the balance above
            // the price.
            var reward = Math.Min(ExchangeUtil.RandomPayPalReward(PayPalOutputType.Normal), ExchangeUtil.GetNeedValue(card) - coins.PP);
            coins.PP += reward;
            shown += Read(reward);
            Assert.Equal(shown, Read(coins.PP));
        }
        // How much 0.003 dollars matters depends on the currency: it is under a cent, but about 47
        // rupiah at 15,600 per dollar. The shown balance may therefore still read like the price
        // or fall below it, and the right to buy must follow what is shown.
        coins.PP -= 0.003;
        Assert.Equal(Read(coins.PP) >= price, CardUtil_Vell.CanExchange(card));
    }

    [Fact]
    public void Cash_rewards_are_smaller_for_players_who_have_had_much_cash()
    {
        var coins = new SPEC_COIN_Basic();
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { SPEC_COIN = coins };
        var rows = PayPalCardVOModel.Instance.GetVOList();
        // The order of the entries matters. The last one sets the cash back to 0 and still expects
        // row 1, so the choice rests on the highest cash so far and not on the present balance.
        foreach (var (cash, row) in new[] { (0, 0), (rows[0].HistoryValue, 1), (0, 1) })
        {
            coins.PP = cash;
            Assert.Equal(rows[row].id, ExchangeUtil.GetPayPalCardVO().id);
        }
    }

    /// <summary>
    /// Turns a shown amount back into a number. A text ending in ",00" uses dots between thousands,
    /// so "23.400,00" loses its last three characters and its dots and gives 23400. Other texts
    /// parse with the invariant culture, which accepts "2,956.00". An amount shortened with K would
    /// throw here.
    /// </summary>
    private static decimal Read(double dollars)
    {
        var text = ExchangeUtil.GetLocalMoneyText(dollars, roundOff: false).Split(' ')[1];
        return decimal.Parse(text.EndsWith(",00", StringComparison.Ordinal) ? text[..^3].Replace(".", "") : text, System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Halves go up, and a carry may add a digit: 45 gives 50 and 95 gives 100. A single digit
    /// stays as it is. The last row lies close to the largest int, so an overflow on the way would
    /// show.
    /// </summary>
    [Theory]
    [InlineData(7, 7)]
    [InlineData(45, 50)]
    [InlineData(95, 100)]
    [InlineData(1234, 1000)]
    [InlineData(1550, 2000)]
    [InlineData(2000000000, 2000000000)]
    public void A_price_keeps_its_first_digit(int value, int rounded) => Assert.Equal(rounded, ExchangeUtil.RoundTwoDigits(value));

    [Fact]
    public void A_card_goes_through_videos_queue_and_rank()
    {
        var info = ModuleMgr.Instance.GetModel<InfoModel>().info;
        info.basic = new() { gifts_switch = true, SPEC_COIN = new() { PP = 30 } };
        var card = new CardData_Vell { id = 1 };
        Player.card_VellDic[1] = card;
        card.Init();
        Assert.True(card.CheckCanExchange());

        card.NextState();
        // Status 1 lasts one day, and a card in progress cannot be exchanged a second time.
        Assert.Equal((1, 86400, false), (card.status, card.GetRemainTime(), card.CheckCanExchange()));
        // Five videos meet the condition of this state but do not yet shorten the wait. The sixth
        // takes one hour off, which leaves 82,800 seconds.
        Player.watchAdCount += 5;
        Assert.Equal((true, false), (card.CheckStateCondition(), card.SpeedUp()));
        Player.watchAdCount++;
        Assert.Equal(86400 - 3600, card.GetRemainTime());

        card.NextState();
        // The video count starts again from 0 in each state, and the queue lasts two days.
        Assert.Equal((2, 0, 172800), (card.status, card.GetAdCount(), card.waitTime));
        // Moving the start back by half the wait acts as if one day had passed, so about half the
        // queue is left. The range allows one person more for rounding.
        card.statusTme -= card.waitTime / 2;
        Assert.InRange(card.GetPeople(), card.people / 2, card.people / 2 + 1);
        card.people = 0;
        Assert.Equal(0, card.GetPeople());

        card.NextState();
        card.people = 4;
        Assert.True(card.SpeedPeople());
        Assert.Equal((3, 0), (card.status, card.GetPeople()));
        // Status 3 is the last one, so a further NextState leaves it unchanged.
        card.NextState();
        Assert.Equal(3, card.status);

        card.ResetData();
        Assert.Equal((false, "", 1), (card.IsExchangeState(), card.email, card.adCountId));
    }

    [Fact]
    public void A_card_can_be_bought_again_when_its_exchange_has_ended()
    {
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { gifts_switch = true, SPEC_COIN = new() { PP = 30 } };
        (Player.isEnd_old, Player.isExchangeInit_Vell) = (true, true);
        foreach (var row in Exchange_VellModel.Cards)
            Player.card_VellDic[row.id] = new() { id = row.id };
        // The second value is the age of the exchange in days. Card 1 at 29.1 days is set free and
        // card 2 at 28.9 is expected to stay in progress, which puts the limit between the two.
        foreach (var (id, days) in new[] { (1, 29.1), (2, 28.9), (3, 1) })
        {
            Player.card_VellDic[id].NextState();
            Player.card_VellDic[id].exchangeTime = ExchangeUtil.GetNowSeconds() - (long)(days * 86400);
        }
        // An exchange that has run out still blocks its card until MainSceneStart resets it, so no
        // card is available yet.
        Assert.False(ExchangeRed_Vell.CheckAllCard());

        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneStart);
        Assert.Equal((0, ""), (Player.card_VellDic[1].status, Player.card_VellDic[1].email));
        Assert.True(ExchangeRed_Vell.CheckAllCard());
        Assert.Equal([1, 2, 3, 6], ExchangeMain_VellUI.GetVisibleCards().Cast<CardData_Vell>().Select(static card => card.id));
    }

    [Fact]
    public void The_golden_card_requires_its_missions()
    {
        var golden = ActivityCardVOModel.Instance.GetVOList().First(ExchangeUtil.IsPayPalGold);
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { gifts_switch = true, SPEC_COIN = new() { PP = 1000 } };
        ModuleMgr.Instance.GetModel<LoginModel>().data = new() { login_days = 7 };
        Player.card_VellDic[golden.id] = new() { id = golden.id };
        // Balance and login days already suffice, so the one missing video alone decides the
        // result.
        Player.watchAdCount = 19;
        Assert.False(CardUtil_Vell.CanExchange(golden));
        Assert.EndsWith("[color=#ff2e2e]19/20[/color][/size][/color]  video rewards", ExchangeUtil.GetMissionDesc(ActivityCardMissionVOModel.Instance.GetVO(2)!));

        Player.watchAdCount = 20;
        Assert.True(CardUtil_Vell.CanExchange(golden));
        // A single exchange uses up the golden card, although its balance and missions are still
        // met.
        Player.card_VellDic[golden.id].exchangeCount = 1;
        Assert.False(CardUtil_Vell.CanExchange(golden));
        // A golden card that is done leaves the list, even if all others are in progress.
        foreach (var row in Exchange_VellModel.Cards.Where(static row => !ExchangeUtil.IsPayPalGold(row)))
            Player.card_VellDic[row.id] = new() { id = row.id, status = 1 };
        Assert.Equal(Exchange_VellModel.Cards.Count - 1, ExchangeMain_VellUI.GetVisibleCards().Count);
    }

    [Fact]
    public void Finished_exchanges_are_counted_and_an_empty_list_keeps_the_old_offers()
    {
        var model = ExchangeUtil.GetCommonModel();
        // All three messages carry item 3, but the one of type Gift must not be counted, which
        // leaves 2.
        foreach (var type in new[] { ExchangeType_Common.SpecCoin, ExchangeType_Common.Gift, ExchangeType_Common.SpecCoin })
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.SpecCoinExchangeFinished, new ExchangeData_Common { item_id = 3, exchangeType = type });
        Assert.Equal(2, Player.exchangeCountDic[3]);

        WSNetMgr.Instance.DispatchLocal(new S2C_gift_list { data = new() { gift_list = [new() { provider = "Shop", gifts = [new() { id = 4, credit = 500 }] }] } });
        WSNetMgr.Instance.DispatchLocal(new S2C_gift_list { data = new() { gift_list = [] } });
        host.Advance(0.5);
        Assert.Equal(("Shop", 4, 500), model.GiftCards.Select(static gift => (gift.provider, gift.id, gift.credit)).Single());
    }
}
