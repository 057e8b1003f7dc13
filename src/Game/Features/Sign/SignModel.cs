namespace Quillmoor;

public enum SignReward
{
    Cash = 1,
    Diamonds = 2,
}

public enum SignState
{
    Coming,
    Today,
    Signed,
}

/// <summary>The daily sign-in: one reward for each login day. After the last reward it does not start again.</summary>
public sealed class SignModel : BaseModel
{
    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static SignVOModel Table => SignVOModel.Instance;

    public bool CanSign => !Player.todaySign && Player.lastSign != Table.GetLastId();

    /// <summary>Row of the next reward. This is the first row if the table no longer contains the last claimed one.</summary>
    private static SignVO? NextRow =>
        Table.HasId(Player.lastSign) ? Table.GetVOList().ElementAtOrDefault(Table.GetVO(Player.lastSign)!.index + 1) : Table.GetFirstVO();

    public static SignReward RewardType(SignVO row) => (SignReward)(CommonUtil.Instance.IsGiftsOn() ? row.type : row.blackType);

    public static int RewardValue(SignVO row) => CommonUtil.Instance.IsGiftsOn() ? row.value : row.blackValue;

    public SignState GetState(SignVO row) =>
        Player.lastSign >= row.id ? SignState.Signed : CanSign && row == NextRow ? SignState.Today : SignState.Coming;

    public void Sign()
    {
        if (!CanSign || NextRow is not { } row)
            return;
        Player.lastSign = row.id;
        Player.todaySign = true;
        var amount = RewardValue(row);
        switch (RewardType(row))
        {
            case SignReward.Diamonds:
                RewardUtil.GiveDiamonds(amount);
                break;
            case SignReward.Cash:
                RewardUtil.GiveCash(amount, $"{nameof(Player.lastSign)}_{row.id}");
                break;
        }
        UICtrlDispatcher.Dispatch(UICtrlMsg.SignChanged);
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.NewLoginDay, ResetToday);

    private static void ResetToday()
    {
        Player.todaySign = false;
        UICtrlDispatcher.Dispatch(UICtrlMsg.SignChanged);
    }
}
