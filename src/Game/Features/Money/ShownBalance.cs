namespace Quillmoor;

/// <summary>
/// A balance on the screen. Only this class writes its number. The number includes a reward as soon as its animation arrives, even if the balance
/// changes earlier or later.
/// </summary>
public sealed class ShownBalance(UIText text, Func<double> balance, Func<double, string> format)
{
    /// <summary>The time in seconds in which a connected server must pay a reward that has landed. The game may send the claim only after 20 seconds.</summary>
    private const int PaymentTimeout = 30;

    /// <summary>Amounts that differ by less are equal.</summary>
    private const double Tolerance = 0.005;

    private readonly List<FlyingReward> rewards = [];
    private double known = balance();

    /// <summary>Sum of the rewards for which the number is counting up. They are paid when the count ends.</summary>
    private double landing;

    private double number, end;
    private Tween? count;
    private bool isReward;

    /// <summary>Never negative, even if the player spends a reward that still flies.</summary>
    private double Total => Math.Max(0, balance() + landing + rewards.Sum(static reward => reward.Difference));

    /// <summary>Shows a changed balance. If it has grown, the number counts up for the given time.</summary>
    public void Refresh(double seconds = 0)
    {
        FindPaid();
        var hasGrown = Total > end + Tolerance;
        end = Total;
        if (count is { IsRunning: true } && (isReward || !hasGrown))
            return;
        if (hasGrown && seconds > 0)
            Count(seconds);
        else
            Write(end);
    }

    /// <summary>Announces a reward that the server adds to the balance itself, before or after it lands.</summary>
    /// <param name="from">The balance when the player claimed the reward.</param>
    /// <param name="to">The balance with the reward.</param>
    public FlyingReward Expect(double from, double to)
    {
        var reward = new FlyingReward(to - from);
        rewards.Add(reward);
        FindPaid();
        // The balance may have contained the reward before this call.
        reward.IsPaid |= balance() >= to - Tolerance;
        Refresh();
        return reward;
    }

    /// <summary>Counts up by an expected reward that has arrived.</summary>
    public void Land(FlyingReward reward, double seconds)
    {
        FinishCount();
        reward.HasLanded = true;
        Count(seconds, isReward: true);
        AwaitPayment(reward);
    }

    /// <summary>Counts up by a reward that has arrived. The callback pays it at the end.</summary>
    public void Land(double amount, double seconds, Action pay)
    {
        FinishCount();
        landing += amount;
        Count(seconds, isReward: true).Then(() =>
        {
            landing -= amount;
            known += amount;
            pay();
            Refresh();
        });
    }

    /// <summary>Counts down by a price that was already subtracted from the balance.</summary>
    public void Spend(double price, double seconds, Action done)
    {
        FinishCount();
        number = Total + price;
        Count(seconds, isReward: true).With(Ease.QuartIn).Then(done);
    }

    /// <summary>Removes a reward from the number if the server does not pay it in time.</summary>
    private void AwaitPayment(FlyingReward reward, int seconds = PaymentTimeout) => text.After(1, () =>
    {
        if (reward.IsPaid)
            return;
        if (seconds > 0)
        {
            AwaitPayment(reward, NetState.IsOnline ? seconds - 1 : PaymentTimeout);
            return;
        }
        rewards.Remove(reward);
        Refresh();
    });

    /// <summary>Finds the expected rewards that explain a higher balance.</summary>
    private void FindPaid()
    {
        var rise = balance() - known;
        known += rise;
        foreach (var reward in rewards.Where(reward => !reward.IsPaid && reward.Amount <= rise + Tolerance))
        {
            reward.IsPaid = true;
            rise -= reward.Amount;
        }
        rewards.RemoveAll(static reward => reward is { IsPaid: true, HasLanded: true });
    }

    /// <summary>Ends a running count at once, so that its reward is paid.</summary>
    private void FinishCount()
    {
        if (isReward)
            count?.Kill(complete: true);
    }

    /// <summary>Counts from the current number to the balance, even if the balance changes meanwhile.</summary>
    private Tween Count(double seconds, bool isReward = false)
    {
        count?.Kill();
        (this.isReward, end) = (isReward, Total);
        var start = number;
        return count = GameRun.Current.Tweens.Run(seconds, part => Write(start + (end - start) * part)).IgnoreTimeScale();
    }

    private void Write(double value)
    {
        number = value;
        if (!text.IsDisposed)
            text.SetText(format(value));
    }
}

/// <summary>A reward that flies to a <see cref="ShownBalance"/>.</summary>
public sealed class FlyingReward(double amount)
{
    internal double Amount => amount;

    internal bool IsPaid { get; set; }

    internal bool HasLanded { get; set; }

    /// <summary>The difference between the number on the screen and the balance.</summary>
    internal double Difference => HasLanded == IsPaid ? 0 : HasLanded ? amount : -amount;
}
