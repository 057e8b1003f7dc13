using static Quillmoor.A000_common;

namespace Quillmoor;

/// <summary>The credits on a screen that pays with them or brings them. A reward that flies there counts up on its arrival.</summary>
public sealed class CreditBar(com_credits bar)
{
    private double shown;
    private int flying;
    private bool isExpecting;
    private bool hasChanged;

    /// <summary>Shows the balance, unless a reward is on its way.</summary>
    public void Refresh()
    {
        hasChanged = true;
        if (flying == 0 && !isExpecting)
            bar.Amount.SetText(shown = PlayerDataMgr.Instance.Credit);
    }

    /// <summary>Keeps the old number for a reward that flies later, until it does or will not come.</summary>
    public void Expect(bool isExpecting = true)
    {
        this.isExpecting = isExpecting;
        Refresh();
    }

    public void Fly(int reward, Action? then = null)
    {
        var from = shown;
        shown += reward;
        isExpecting = hasChanged = false;
        flying++;
        CommonUtil.Instance.ShowRewardTransition(new RewardTransitionData
        {
            Kind = RewardKind.other,
            From = from,
            To = shown,
            Lifted = bar,
            Other = new RewardTarget(bar.FlyTarget.LocalToRoot(Vector2.Zero), bar.Amount, CommonIconMgr.GetCommonIconUrl("icon_coins"), Format, null),
            Callback = () =>
            {
                flying--;
                // A slow server pays later than the reward arrives.
                if (hasChanged || PlayerDataMgr.Instance.Credit >= shown)
                    Refresh();
                then?.Invoke();
            },
        });
    }

    private static string Format(double value) => value.ToString("F0", CultureInfo.InvariantCulture);
}
