namespace Quillmoor;

/// <summary>Commands that open screens which players cannot reach.</summary>
public static class GM_Game
{
    [GMCommand("Feedback", "Opens the form for a message to the developers", "feedback")]
    public static string OpenFeedback() => Open(UICtrlMsg.FeedBackOpen, nameof(FeatureSwitch.isOpenFeedBack));

    [GMCommand("Store rating", "Asks for a rating in the store", "rating")]
    public static string OpenRating() => Open(UICtrlMsg.FullRateOpen, nameof(FeatureSwitch.isOpenRateUs));

    [GMCommand("Log-in", "Logs in with an account", "login")]
    public static string OpenLogin() => Open(UICtrlMsg.LoginOpen, nameof(FeatureSwitch.isOpenLogin));

    [GMCommand("Redeem", "Changes credits and cash into gift cards", "redeem")]
    public static string OpenRedeem() => Open(UICtrlMsg.RedeemOpen, nameof(FeatureSwitch.isOpenRedeem));

    [GMCommand("Cash trial", "Offers cash for time and friends", "trial")]
    public static string OpenTrial() => Open(UICtrlMsg.PayPalTrialOpen, nameof(FeatureSwitch.isOpenPayPalTrial));

    [GMCommand("Friend slots", "Changes invited friends into cash", "friends")]
    public static string OpenFriendSlots() => Open(UICtrlMsg.PPRedeemOpen, nameof(FeatureSwitch.isOpenPPRedeem));

    [GMCommand("Store card", "Offers a store card for a video", "storecard")]
    public static string OpenStoreCard() => Open(UICtrlMsg.GPCardCongratulationOpen, nameof(FeatureSwitch.isOpenGPCard));

    [GMCommand("Store card total", "Shows what the store cards are worth", "storecards")]
    public static string OpenStoreCards() => Open(UICtrlMsg.GPCardExchangeOpen, nameof(FeatureSwitch.isOpenGPCard));

    [GMCommand("Phone number", "Asks for a phone number and sends a code", "phone")]
    public static string OpenPhone() => Open(UICtrlMsg.GetVerifyCodeOpen);

    [GMCommand("Super reward", "Offers cash after a great combo", "superreward")]
    public static string OpenSuperReward() => Open(UICtrlMsg.CombSpecialOpen);

    /// <summary>Opens a screen. Its message has no listener if the feature is switched off.</summary>
    private static string Open(BaseMsg screen, string? featureSwitch = null)
    {
        if (!UICtrlDispatcher.Instance.HasListener(screen))
            return featureSwitch == null ? "This build has no such screen" : $"Switched off. Start with --set {featureSwitch}=true";
        screen.SendWithoutPayload(UICtrlDispatcher.Instance);
        return "Asked to open";
    }
}
