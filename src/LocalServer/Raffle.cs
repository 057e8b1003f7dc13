using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>
/// Runs the draws. Nobody needs one while nobody looks, so that a request carries the raffle on to the present: the pool fills, the sale
/// closes, the prizes are drawn, the next sale opens.
/// </summary>
internal static class Raffle
{
    private const int Prizes = 3;
    private const int SimulatedPastDraws = 5;

    public static RaffleState Now(Call call)
    {
        var raffle = call.Raffle;
        if (raffle.Draw == 0)
            Begin(call, raffle);
        // The clock may have been ahead.
        raffle.RevealAt = Math.Min(raffle.RevealAt, call.Seconds + call.Settings.Raffle.Countdown);
        if (raffle.RevealAt == 0 && Progress(call, raffle) >= 1)
            raffle.RevealAt = call.Seconds + call.Settings.Raffle.Countdown;
        if (raffle.RevealAt != 0 && call.Seconds >= raffle.RevealAt)
            Reveal(call, raffle);
        return raffle;
    }

    public static double Progress(Call call, RaffleState raffle)
    {
        var rules = call.Settings.Raffle;
        var simulated = (call.Seconds - raffle.OpenedAt) / 60.0 * rules.SimulatedTicketsPerMinute;
        return raffle.RevealAt != 0 ? 1 : Math.Min(1, (raffle.Sold + simulated) / rules.Pool);
    }

    /// <summary>The player's tickets for the present draw; those for an earlier one are worthless.</summary>
    public static TicketState Tickets(RaffleState raffle, PlayerState player)
    {
        if (player.Tickets.Draw != raffle.Draw)
            player.Tickets = new TicketState { Draw = raffle.Draw, LastVideoAt = player.Tickets.LastVideoAt };
        return player.Tickets;
    }

    public static void AddTickets(RaffleState raffle, PlayerState player, int count)
    {
        Tickets(raffle, player).Count += count;
        if (!raffle.Holders.Contains(player.Uid))
            raffle.Holders.Add(player.Uid);
    }

    /// <summary>The chance of each prize for somebody with so many tickets, who can win only one.</summary>
    public static double[] Chances(Call call, int tickets)
    {
        var left = 1.0;
        var chances = new double[Prizes];
        for (var prize = 0; prize < Prizes; prize++)
        {
            chances[prize] = left * (1 - Math.Pow(1 - call.Conf.reward![prize].probability, tickets));
            left -= chances[prize];
        }
        return chances;
    }

    private static void Begin(Call call, RaffleState raffle)
    {
        raffle.Draw = 1;
        for (var past = SimulatedPastDraws; past > 0; past--)
            NextDraw(raffle, call.Seconds, InventedWinner(call, raffle.Draw, call.Seconds - (past * 3600)));
    }

    private static void Reveal(Call call, RaffleState raffle)
    {
        HistoryInfo? first = null;
        var prizes = call.Conf.reward!;
        var left = prizes.Select(prize => prize.number).ToArray();
        var holders = raffle.Holders.ToArray();
        call.Random.Shuffle(holders);
        foreach (var uid in holders)
        {
            if (call.Open(uid) is not { } player)
                continue;
            var tickets = Tickets(raffle, player).Count;
            var luck = call.Random.NextDouble();
            var chances = Chances(call, tickets);
            var prize = 0;
            while (prize < Prizes && luck >= chances[prize])
                luck -= chances[prize++];
            if (prize == Prizes || left[prize]-- <= 0)
                continue;

            PayPrize(call, player);
            player.Prize = new PrizeState(prize + 1, prizes[prize].type, prizes[prize].value);
            if (prize == 0)
                first = Winner(call, raffle.Draw, raffle.RevealAt, player.Name, call.CountryOf(player), tickets);
        }
        NextDraw(raffle, call.Seconds, first ?? InventedWinner(call, raffle.Draw, raffle.RevealAt));
        var surplus = raffle.History.Count - call.Settings.Raffle.History;
        if (surplus > 0)
            raffle.History.RemoveRange(0, surplus);
    }

    /// <summary>Pays the prize that waits, so that one never takes the place of another.</summary>
    public static void PayPrize(Call call, PlayerState player)
    {
        if (player.Prize is { } prize)
            Wallet.Pay(call, player, prize.Type, prize.Value, "Raffle");
        player.Prize = null;
    }

    private static void NextDraw(RaffleState raffle, long now, HistoryInfo winner)
    {
        raffle.History.Add(winner);
        raffle.Draw++;
        raffle.OpenedAt = now;
        raffle.Sold = 0;
        raffle.RevealAt = 0;
        raffle.Holders.Clear();
    }

    private static HistoryInfo InventedWinner(Call call, int draw, long time)
    {
        var winners = call.Settings.Raffle.Winners;
        var winner = winners[call.Random.Next(winners.Length)];
        return Winner(call, draw, time, winner.Name, winner.Country, call.Random.Next(1, 100));
    }

    private static HistoryInfo Winner(Call call, int draw, long time, string name, string country, int tickets) => new()
    {
        NO = draw,
        name = name,
        icon = "",
        country = country,
        revealed_time = time,
        ticket = tickets,
        price = call.Conf.reward![0].value,
    };
}
