using static Quillmoor.A000_common;

namespace Quillmoor;

/// <summary>The credits on a screen that pays with them or brings them.</summary>
internal static class CreditBar
{
    public static void Show(com_credits bar) => bar.Amount.SetText(PlayerDataMgr.Instance.Credit);

    /// <summary>Lets a reward fly there that the server has not told the game of yet.</summary>
    public static void Fly(com_credits bar, int reward)
    {
        var balance = PlayerDataMgr.Instance.Credit;
        CommonUtil.Instance.ShowRewardTransition(new RewardTransitionData
        {
            Kind = RewardKind.other,
            From = balance,
            To = balance + reward,
            Lifted = bar,
            Other = new RewardTarget(bar.FlyTarget.LocalToRoot(Vector2.Zero), bar.Amount, CommonIconMgr.GetCommonIconUrl("icon_coins"), Format, () => Show(bar)),
        });
    }

    private static string Format(double value) => value.ToString("F0", CultureInfo.InvariantCulture);
}
