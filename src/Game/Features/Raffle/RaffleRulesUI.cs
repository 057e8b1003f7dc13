using static Quillmoor.C504_raffle;

namespace Quillmoor;

/// <summary>The rules on two pages, shown before the first raffle.</summary>
public sealed class RaffleRulesUI : BaseUI<com_lotteryRules>
{
    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(sound: GameAudioConst.TutorialPopup);
        info.CloseAnim = false;
    }

    protected override void OnCreate()
    {
        Panel.Pages.ShowRows<RulesPage>(RaffleModel.RuleImages);
        // A click turns the page too, because few players drag with a mouse.
        Panel.Pages.ItemClicked += (page, _) => Panel.Pages.ScrollTo((page + 1) % RaffleModel.RuleImages.Length, animated: true);
        Panel.Pages.ScrollEnded += () => Panel.PagePage.SelectedIndex = Panel.Pages.FirstInView;
    }

    protected override void OnClose() => CtrlDispatcher.Dispatch(CtrlMsg.RaffleRulesDone);

    private sealed class RulesPage : BaseItem<com_rules, string>
    {
        public override void Refresh()
        {
            View!.GldRuleImg.Url = CommonIconMgr.GetCommonIconUrl(Data);
            View.PagePage.SelectedIndex = Array.IndexOf(RaffleModel.RuleImages, Data);
        }
    }
}

/// <summary>Shows the rules once. Later the raffle opens without them.</summary>
public sealed class RaffleRulesUICtrl() : ScreenCtrl<RaffleRulesUI>(UICtrlMsg.RaffleRulesOpen, UICtrlMsg.RaffleRulesClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;

    public override void OpenUI()
    {
        if (PlayerDataMgr.Instance.raffleGuide_Game)
        {
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleRulesDone);
            return;
        }
        base.OpenUI();
        PlayerDataMgr.Instance.raffleGuide_Game = true;
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.PopupRaffleRules, OpenUI);
    }
}
