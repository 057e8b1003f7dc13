namespace Quillmoor;

/// <summary>Account data, formatted for the screens, and changes of the balances.</summary>
public sealed class CommonUtil : Singleton<CommonUtil>
{
    private const string ShopChannel = "Corvanta";
    private const int LongAway = 300;
    private const int ManyUnits = 100;
    private const int SomeUnits = 50;
    private const string Robot = "Robot ";
    private const int RobotHeads = 5;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static ChannelMgr Ads => ChannelMgr.Instance;

    // Account

    public S2C_info_data GetInfo() => ModuleMgr.Instance.GetModel<InfoModel>().info;

    public Personal? GetPersonal() => GetInfo().personal;

    public S2C_reg_login_data? GetLoginData() => ModuleMgr.Instance.GetModel<LoginModel>().data;

    public Conf? GetConf() => GetLoginData()?.conf;

    public int GetLoginDays() => GetLoginData()?.login_days ?? 0;

    /// <summary>Returns the player's nickname, or the invitation code if there is none.</summary>
    public string GetDisplayName() => GetPersonal()?.nick is { Length: > 0 } nick ? nick : GetLoginData()?.invite_code ?? "";

    public bool IsPlatformLogin()
    {
        var isLogin = Channel.Current.IsFirebaseLogin();
        LogUtil.Log("登陆公共平台状态  + " + isLogin);
        return isLogin;
    }

    public bool IsLongOffline() => Player.offline_timestamp > 0 && TimeMgr.Instance.GetServerTimestamp() - Player.offline_timestamp > LongAway;

    /// <summary>Shows the player's picture from a web address, or the default picture.</summary>
    public void GetPlayerHead(UILoader loader, string? address)
    {
        if (string.IsNullOrEmpty(address))
            loader.Url = GetDefaultHead();
        else
            SpriteDownloader.Instance.DownloadSprite(address, picture => loader.Texture = picture, keep: true);
    }

    /// <summary>Shows another player's picture. Simulated players have none and get a drawing.</summary>
    public void GetPlayerHead(UILoader loader, string? address, string? name)
    {
        if (string.IsNullOrEmpty(address) && GetRobotHead(name) is { } drawing)
            loader.Url = drawing;
        else
            GetPlayerHead(loader, address);
    }

    /// <summary>Returns the drawing of a simulated player, always the same one for a name. Returns null for a real player.</summary>
    public string? GetRobotHead(string? name) =>
        name?.Length > Robot.Length && name.StartsWith(Robot, StringComparison.Ordinal)
        ? CommonIconMgr.GetCommonIconUrl($"icon_robot{name[Robot.Length] % RobotHeads}")
        : null;

    public void GetPlayerHead(UILoader loader) => GetPlayerHead(loader, GetPersonal()?.icon);

    public string GetDefaultHead() => CommonIconMgr.GetCommonIconUrl("icon_defaultHead");

    // Balances

    public double GetGiftsCreditRate() => GetLoginData()?.gifts_credit_exchange_rate ?? 0;

    public double GetUsdRate() => GetConf()?.redeem_cash is { currency.Length: > 0 } cash ? cash.USD_rate : 1;

    public string GetCurrency() => GetConf()?.redeem_cash?.currency is { Length: > 0 } currency ? currency : "$";

    public string GetCountry() => GetConf()?.redeem_cash?.country ?? "";

    public double GetLocalCash() => (GetInfo().basic?.USD ?? 0) * (GetConf()?.redeem_cash?.USD_rate ?? 1);

    public string GetLocalCashText() => GetLocalCash().ToString("f2", CultureInfo.InvariantCulture);

    public double GetCredit() => Player.Credit;

    public string GetCreditText() => Player.Credit.ToString(CultureInfo.InvariantCulture);

    public double GetCoin() => Player.coin;

    public string GetCoinText() => NumberFormatUtil.FormatWithSuffix(Player.coin, 2, 3);

    public string GetGPCardText() => "$ " + Player.totalGooglePlayCardReward.ToString("F2", CultureInfo.InvariantCulture);

    public double GetPPCoin() => Player.PPCoin;

    public double GetAmazonCoin() => Player.AmazonCoin;

    public void SetPPCoin(double value) => ((GetInfo().basic ??= new()).SPEC_COIN ??= new()).PP = value;

    public double GetPPCoinLocalValue() => GetUsdRate() * (GetConf()?.spec_coins?.PP?.each_coins ?? 0);

    // Exchange of credits for cash

    public bool CanExchangeCredit() => GetGiftsCreditRate() > 0 && GetCredit() >= GetGiftsCreditRate();

    /// <summary>Returns the size of the next exchange: 1, 50 or 100 units, depending on the credits. Returns 0 if the rate is unknown.</summary>
    public int GetExchangeUnits()
    {
        if (GetGiftsCreditRate() <= 0)
            return 0;
        var units = Math.Floor(GetCredit() / GetGiftsCreditRate());
        return units >= ManyUnits ? ManyUnits : units >= SomeUnits ? SomeUnits : 1;
    }

    public double GetExchangeLocalValue() => GetUsdRate() * GetExchangeUnits();

    public double GetExchangeCreditCost() => GetGiftsCreditRate() * GetExchangeUnits();

    // Permissions from the server

    /// <summary>Returns true if the server shows the cash features to this player.</summary>
    public bool IsGiftsOn() => GetInfo().basic?.gifts_switch == true;

    /// <summary>Returns true if screens with cash can open. Otherwise it shows a toast.</summary>
    public bool CanOpenGifts()
    {
        if (!IsGiftsOn())
            ShowTips(LangueText.GetText("Function not open"));
        return IsGiftsOn();
    }

    /// <summary>Returns true if the server allows the functions, and the build has no channel or the channel <see cref="ShopChannel"/>.</summary>
    public bool IsMoneyFeatureOn() =>
        Channel.Current.GetChannel() is null or "" or ShopChannel && ModuleMgr.Instance.GetModel<LoginModel>().IsFunctionEnabled();

    /// <summary>Returns the row for the number of login days. The last row applies to all later days.</summary>
    public RewardsMaxVO GetRewardsMaxRow()
    {
        var rows = RewardsMaxVOModel.Instance;
        return rows.GetVO(Math.Min(GetLoginDays(), rows.GetCount()))!;
    }

    // Settings

    public void SetMusic(float volume)
    {
        AudioMgr.Instance.IsOpenBGM = volume != 0;
        AudioMgr.Instance.BgmVolume = volume;
    }

    public void ShowTips(string text) => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.TipsOpen, text);

    // Changes of balances

    /// <summary>Adds or charges credits. Returns false if the player has too few. The callback runs in any case.</summary>
    public bool ChangeCredit(int change, BaseVO row, string key, Action? callback = null)
    {
        var isEnough = change > 0 || GetCredit() >= -change;
        if (change > 0)
            Payments.Instance.Pay(PlayerDataMgr.CreateCreditRequest(change, row, key));
        else if (isEnough)
            Player.AddCredit(change, row, key, 1);
        else
            ShowTips("Not enough coins");
        callback?.Invoke();
        return isEnough;
    }

    /// <summary>Adds or charges cash. Returns false if the player has too little. The callback runs in any case.</summary>
    public bool ChangeCash(double change, BaseVO row, string key, BaseVO dayLimitRow, string dayLimitKey, Action? callback = null)
    {
        var isGain = change > 0;
        var isEnough = isGain || Player.Usd > -change;
        if (isEnough)
            Player.AddUsd(change, row, key, dayLimitRow, dayLimitKey, isGain ? GetRewardsMaxRow() : null, isGain ? "allCashRewardsMax" : "", 1);
        else
            ShowTips("No Enough Moneys!");
        callback?.Invoke();
        return isEnough;
    }

    /// <summary>Closes the congratulation popup and pays its amount.</summary>
    public void CollectCongratulation(int amount, BaseVO row, string key, Action? callback = null)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CommonCongratulationClose);
        callback?.Invoke();
        ChangeCredit(amount, row, key);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ContinuePopups);
    }

    // Popups and animations of rewards

    public bool TryShowInterstitial(Action<bool>? callback = null)
    {
        var isShown = Ads.ShowInterstitial(callback);
        if (isShown)
            LogUtil.Log("播放插屏广告");
        return isShown;
    }

    public void ShowInterstitialCongratulateView(string icon, int amount, string format, Action? callback = null)
    {
        Ads.LoadInterstitial();
        if (!FeatureSwitch.isOpenCommonCongratulation)
        {
            TryShowInterstitial();
            callback?.Invoke();
            return;
        }
        callback ??= static () => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CommonCongratulationClose);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CommonCongratulationOpen, new CongratulationData(icon, amount, format, () =>
        {
            TryShowInterstitial();
            callback();
        }));
    }

    public void ShowRewardTransition(RewardKind kind, double from, double to, Action? callback = null) =>
        ShowRewardTransition(new RewardTransitionData { Kind = kind, From = from, To = to, Callback = callback });

    /// <summary>Shows the animation of a reward. If the feature is off, the callback runs at once.</summary>
    public void ShowRewardTransition(RewardTransitionData data)
    {
        if (FeatureSwitch.isOpenRewardTransition)
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RewardTransitionOpen, data);
        else
            data.Callback?.Invoke();
    }
}
