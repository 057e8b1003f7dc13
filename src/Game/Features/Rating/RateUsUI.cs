using static Quillmoor.CS602_rateUs;

namespace Quillmoor;

/// <summary>Asks once for a rating. A good one opens the store.</summary>
public sealed class RateUsUI : BaseUI<com_rateUs>
{
    private const int MaxStars = 5;
    private const int GoodStars = 4;
    private int stars = GoodStars;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate()
    {
        Panel.Submit.OnClick(Submit);
        Panel.Stars.ItemRenderer = (index, star) => ((btn_star)star).StatePage.SelectedIndex = index < stars ? 1 : 0;
        Panel.Stars.ItemClicked += (index, _) => Show(index + 1);
        Panel.Stars.ItemCount = MaxStars;
    }

    /// <summary>Records that the player was asked, so that the game does not ask again.</summary>
    protected override void OnOpen() => QMLocalDataCtrl.Instance.IsRate = true;

    private void Show(int count)
    {
        stars = count;
        Panel.Stars.Refresh();
    }

    private void Submit()
    {
        RequestClose();
        if (stars >= GoodStars)
            Channel.Current.OpenAppInGooglePlay();
    }
}

public sealed class RateUsUICtrl() : ScreenCtrl<RateUsUI>(UICtrlMsg.RateUsOpen, UICtrlMsg.RateUsClose)
{
    private const int Best = 4;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRateUs;

    /// <summary>Asks for a rating in the store after the best rating, and for feedback after any other.</summary>
    public void RateWithStars(int index)
    {
        LogUtil.Log($"您评价了  {index}  星");
        if (index < 0)
            return;
        UICtrlDispatcher.Dispatch(index == Best ? UICtrlMsg.FullRateOpen : UICtrlMsg.FeedBackOpen);
        CloseUI();
    }
}
