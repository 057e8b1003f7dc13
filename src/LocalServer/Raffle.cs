using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>
/// Runs the raffle without a timer. Each request for the raffle first brings it up to date: fills the pool, closes the sale, picks the
/// winners, opens the next sale.
/// </summary>
internal static class Raffle
{
    private const int Prizes = 3;
    private const int SimulatedPastDraws = 5;

    /// <summary>Brings the raffle up to date and returns it.</summary>
    public static RaffleState Update(Call call)
    {
        var raffle = call.Raffle;
        if (raffle.Draw == 0)
            Begin(call, raffle);
        // The system clock may have been ahead when the time was stored.
        raffle.RevealAt = Math.Min(raffle.RevealAt, call.Seconds + call.Settings.Raffle.Countdown);
        if (raffle.RevealAt == 0 && Progress(call, raffle) >= 1)
            raffle.RevealAt = FullAt(call.Settings.Raffle, raffle) + call.Settings.Raffle.Countdown;
        if (raffle.RevealAt != 0 && call.Seconds >= raffle.RevealAt)
            Reveal(call, raffle);
        return raffle;
    }

    /// <summary>Returns the sold share of the pool, from 0 to 1. Invented players buy tickets too.</summary>
    public static double Progress(Call call, RaffleState raffle)
    {
        var rules = call.Settings.Raffle;
        var simulated = (call.Seconds - raffle.OpenedAt) / 60.0 * rules.SimulatedTicketsPerMinute;
        return raffle.RevealAt != 0 ? 1 : Math.Min(1, (raffle.Sold + simulated) / rules.Pool);
    }

    /// <summary>Counts bought tickets. Closes the sale if they fill the pool.</summary>
    public static void Sell(Call call, RaffleState raffle, int count)
    {
        raffle.Sold += count;
        if (Progress(call, raffle) >= 1)
            raffle.RevealAt = call.Seconds + call.Settings.Raffle.Countdown;
    }

    /// <summary>Returns the player's tickets for the current draw. Tickets for an earlier draw are discarded.</summary>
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

    /// <summary>Returns the chance of each prize for a player with this number of tickets. A player wins at most one prize.</summary>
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

    /// <summary>Starts the first draw, with a history of invented draws before it.</summary>
    private static void Begin(Call call, RaffleState raffle)
    {
        raffle.Draw = 1;
        for (var past = SimulatedPastDraws; past > 0; past--)
            NextDraw(raffle, call.Seconds, InventedWinner(call, raffle.Draw, call.Seconds - (past * 3600)));
    }

    /// <summary>Picks the winners and opens the next sale.</summary>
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

    /// <summary>Pays the last prize if the player has not claimed it yet. A new prize would replace it otherwise.</summary>
    public static void PayPrize(Call call, PlayerState player)
    {
        if (player.Prize is { } prize)
            Wallet.Pay(call, player, prize.Type, prize.Value, "Raffle");
        player.Prize = null;
    }

    /// <summary>Returns the time when invented players bought the last ticket. Nobody may have looked at the raffle for long after that.</summary>
    private static long FullAt(RaffleRules rules, RaffleState raffle) =>
        raffle.OpenedAt + (long)Math.Ceiling((rules.Pool - raffle.Sold) / rules.SimulatedTicketsPerMinute * 60);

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
