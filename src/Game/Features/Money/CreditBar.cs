using static Quillmoor.A000_common;

namespace Quillmoor;

/// <summary>The coins on a screen that charges or pays them.</summary>
public sealed class CreditBar(com_credits bar)
{
    private readonly ShownBalance balance =
        new(bar.Amount, static () => PlayerDataMgr.Instance.Credit, static value => value.ToString("F0", CultureInfo.InvariantCulture));

    private bool isExpecting;

    public void Refresh()
    {
        if (!isExpecting)
            balance.Refresh();
    }

    /// <summary>Keeps the old number until the reward of a request flies, or until the request has failed.</summary>
    public void Expect(bool isExpecting = true)
    {
        this.isExpecting = isExpecting;
        Refresh();
    }

    /// <param name="from">The credits when the player claimed the reward.</param>
    public void Fly(int reward, int from, Action? then = null)
    {
        isExpecting = false;
        CommonUtil.Instance.ShowRewardTransition(new RewardTransitionData
        {
            Kind = RewardKind.other,
            From = from,
            To = from + reward,
            Balance = balance,
            Lifted = bar,
            Other = new RewardTarget(bar.FlyTarget.LocalToRoot(Vector2.Zero), CommonIconMgr.GetCommonIconUrl("icon_coins"), then),
        });
        Refresh();
    }
}
