using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

internal static class RaffleRequests
{
    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_common_raffle_extra_info_data>(State);
        table.Add<C2S_common_raffle_history_data>((call, _) => new S2C_common_raffle_history_data { history = Raffle.Update(call).History });
        table.AddBooked<C2S_common_raffle_pool_buy_ticket_data>(Buy);
        table.AddBooked<C2S_common_raffle_pool_free_ticket_data>(TakeFree);
        table.AddBooked<C2S_get_common_raffle_reward_data>(Claim);
    }

    private static S2C_common_raffle_extra_info_data State(Call call, C2S_common_raffle_extra_info_data data)
    {
        var raffle = Raffle.Update(call);
        var player = call.Player;
        var tickets = Raffle.Tickets(raffle, player);
        var chances = Raffle.Chances(call, tickets.Count);
        return new S2C_common_raffle_extra_info_data
        {
            ticket = tickets.Count,
            rank = player.Prize?.Rank ?? 0,
            progress = Raffle.Progress(call, raffle),
            is_free = player.Today.FreeTicketTaken ? 0 : 1,
            reveal_time = raffle.RevealAt,
            now = call.Seconds,
            last_reward = player.Prize == null ? 0 : 1,
            reward_type = player.Prize?.Type ?? 0,
            credit = player.Prize is { Type: 2 } credit ? credit.Value : 0,
            USDs = player.Prize is { Type: not 2 } cash ? cash.Value : 0,
            // The game doubles these numbers and shows the first prize in the second row.
            probability = new Probability
            {
                reward1 = (float)chances[1] / 2,
                reward2 = (float)chances[0] / 2,
                reward3 = (float)chances[2] / 2,
            },
            last_ad_buy_time = tickets.LastVideoAt,
            ad_lefts = call.Conf.ad_cnt - player.Today.TicketVideos,
            cur_buy_cnt0 = tickets.Bought[0],
            cur_buy_cnt1 = tickets.Bought[1],
            cur_buy_cnt2 = tickets.Bought[2],
        };
    }

    private static void Buy(Call call, C2S_common_raffle_pool_buy_ticket_data data)
    {
        var raffle = Raffle.Update(call);
        var player = call.Player;
        var tickets = Raffle.Tickets(raffle, player);
        Call.Require(raffle.RevealAt == 0, call.Errors.SaleClosed);
        Call.Require(data.price_type >= 0 && data.price_type < tickets.Bought.Length, call.Errors.UnknownItem);

        var pack = call.Conf.shop![data.price_type];
        var discount = Math.Min((decimal)call.Conf.sale_max, (decimal)call.Conf.sale_rate * tickets.Bought[data.price_type]);
        Wallet.ChangeCredit(call, player, -(long)Math.Ceiling((1 - discount) * pack.price), "Raffle");
        tickets.Bought[data.price_type]++;
        Raffle.AddTickets(raffle, player, pack.tickets);
        Raffle.Sell(call, raffle, pack.tickets);
    }

    private static void TakeFree(Call call, C2S_common_raffle_pool_free_ticket_data data)
    {
        var raffle = Raffle.Update(call);
        var player = call.Player;
        if (data.ad)
        {
            var tickets = Raffle.Tickets(raffle, player);
            Call.Require(player.Today.TicketVideos < call.Conf.ad_cnt, call.Errors.AlreadyClaimed);
            Call.Require(call.Seconds >= tickets.LastVideoAt + (call.Conf.ad_wait_time * 60), call.Errors.NotYet);
            player.Today.TicketVideos++;
            tickets.LastVideoAt = call.Seconds;
        }
        else if (!call.IsLate(data))
        {
            Call.Require(!player.Today.FreeTicketTaken, call.Errors.AlreadyClaimed);
            player.Today.FreeTicketTaken = true;
        }
        else
        {
            Call.Require(!player.Today.LateTicketTaken, call.Errors.AlreadyClaimed);
            player.Today.LateTicketTaken = true;
        }
        Raffle.AddTickets(raffle, player, data.ad ? 1 : call.Conf.daily_free);
    }

    private static void Claim(Call call, C2S_get_common_raffle_reward_data data)
    {
        Call.Require(call.Player.Prize != null, call.Errors.AlreadyClaimed);
        Raffle.PayPrize(call, call.Player);
    }
}
