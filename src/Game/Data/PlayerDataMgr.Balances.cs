/*
 * Reads the balances from the info of InfoModel and turns each wish to change one into a request
 * to the server. The public Add methods build a request and pass it through Ask, which gives up
 * without a connection and otherwise hands it to Payments. Answers arrive at the listeners that
 * AddListeners registers and carry new totals, not differences. Dollars and credits are then
 * stored through StoreBalances, which sends the messages, while special coins are written by Store
 * and announced by OnSpecCoin. Of the stored balances, only dollars already change before the
 * answer.
 */
namespace Quillmoor;

/// <summary>Balances that the server keeps: cash, credits and the special coins. Each change names its source: a row and a column of a table.</summary>
public sealed partial class PlayerDataMgr
{
    /// <summary>Cash in dollars.</summary>
    public double Usd
    {
        get => Info.basic?.USD ?? 0;
        private set => StoreBalances(new Basic { USD = value });
    }

    /// <summary>
    /// The setter passes a Basic with only credit filled in, so StoreBalances leaves the other
    /// balances alone.
    /// </summary>
    public int Credit
    {
        get => Info.basic?.credit ?? 0;
        private set => StoreBalances(new Basic { credit = value });
    }

    /// <summary>The server's balance of the cash that is exchanged for cards, in dollars. Screens show <see cref="Cash"/>.</summary>
    public double PPCoin => Info.basic?.SPEC_COIN?.PP ?? 0;

    /// <summary>The cash that the player has: <see cref="PPCoin"/> and the payments that it does not contain yet.</summary>
    public double Cash => Payments.Instance.Cash;

    public double AmazonCoin => Info.basic?.SPEC_COIN?.AWS ?? 0;

    private static S2C_info_data Info => ModuleMgr.Instance.GetModel<InfoModel>().info;

    /// <summary>Stores the balances that are not null. Sends no messages before the player's record is loaded.</summary>
    public void StoreBalances(Basic named)
    {
        var basic = Info.basic ??= new();
        // Taken before basic.credit is overwritten, because Credit reads that field. Going from 50
        // to 80 gives 30, which acc_credit gains below; going from 80 to 60 gives -20, which it
        // ignores. If credit is not named, the result is 0 - Credit, so a balance of zero or more
        // adds nothing.
        var gain = (named.credit ?? 0) - Credit;
        basic.USD = named.USD ?? basic.USD;
        basic.credit = named.credit ?? basic.credit;
        // The coins are replaced as one object and not merged, so a caller that names SPEC_COIN
        // must fill in each coin.
        basic.SPEC_COIN = named.SPEC_COIN ?? basic.SPEC_COIN;
        // acc_credit is part of the record that LoadFromLogin replaces, so a gain counted earlier
        // would be lost.
        if (!IsLoaded)
            return;
        if (gain > 0)
            acc_credit += gain;
        if (named.USD != null)
            ModelDispatcher.Instance.Dispatch(ModelMsg.UsdChanged);
        if (named.credit != null)
            ModelDispatcher.Instance.Dispatch(ModelMsg.CreditChanged);
        if (named.SPEC_COIN != null)
            ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
    }

    /// <summary>Requests a change of cash and shows it at once. The server's answer replaces the value.</summary>
    public bool AddUsd(double change, BaseVO row, string key, BaseVO dayLimitRow, string dayLimitKey, BaseVO? totalLimitRow, string totalLimitKey, int times) =>
        AddUsd(new C2S_update_usd_data
        {
            change = change,
            times = times,
            from = From(row, key),
            conf_pos = ConfPos(row, key),
            day_limit_conf_pos = ConfPos(dayLimitRow, dayLimitKey),
            total_limit_conf_pos = totalLimitRow == null ? null : ConfPos(totalLimitRow, totalLimitKey),
        });

    /// <summary>
    /// Leaves times and the day limit as the request type sets them. The value of times matters
    /// here too, because the private AddUsd multiplies the change by it.
    /// </summary>
    public bool AddUsd(double change, BaseVO row, string key, string totalLimitKey, BaseVO? totalLimitRow) =>
        AddUsd(new C2S_update_usd_data
        {
            change = change,
            from = From(row, key),
            conf_pos = ConfPos(row, key),
            total_limit_conf_pos = totalLimitRow == null ? null : ConfPos(totalLimitRow, totalLimitKey),
        });

    /// <summary>Requests a change of credits. They change when the server answers.</summary>
    public bool AddCredit(int change, BaseVO row, string key, int times)
    {
        // True means that the request was handed over, not that the server agreed. An attempt
        // without a connection ends here, so it is not logged as spending.
        if (!Ask(CreateCreditRequest(change, row, key, times)))
            return false;
        if (change < 0)
            FbEvents.LogSpentCredits(CreditKind.Credit, From(row, key), change);
        return true;
    }

    /// <summary>
    /// The table's name also serves as the key: row 3 of a table Shop gives the source Shop_3_Shop.
    /// </summary>
    public bool AddCredit(int change, BaseVO row, int times) => AddCredit(change, row.voModel!.VOName, times);

    /// <summary>
    /// Takes a finished source text, sends no conf_pos and logs no spending for a negative change.
    /// </summary>
    public bool AddCredit(int change, string from, int times) =>
        Ask(new C2S_update_credit { data = new() { change = change, times = times, from = from } });

    public bool AddSpecCoin(double change, BaseVO row, string key) => AddSpecCoin("PP", change, row, key);

    public bool AddAmazonCoin(double change, BaseVO row, string key) => AddSpecCoin("AWS", change, row, key);

    public static C2S_update_credit CreateCreditRequest(int change, BaseVO row, string key, int times = 1) =>
        new() { data = new() { change = change, times = times, from = From(row, key), conf_pos = ConfPos(row, key) } };

    public static C2S_update_spec_coin CreateCoinRequest(string type, double change, BaseVO row, string key) =>
        new() { data = new() { type = type, change = change, from = From(row, key), conf_pos = ConfPos(row, key) } };

    /// <summary>Sends a request for a balance. Returns false without a connection.</summary>
    private static bool Ask(IBookedOnce request)
    {
        // RequireOnline returns true when the request must not go out.
        if (WeakNetworkCtrl.RequireOnline())
            return false;
        Payments.Instance.Pay(request);
        return true;
    }

    /// <summary>
    /// Init runs this inside listening.Record, and Dispose undoes it with listening.RemoveAll.
    /// Listeners added here therefore need no removal of their own.
    /// </summary>
    private void AddListeners()
    {
        AppDispatcher.Instance.AddListener(AppMsg.ApplicationPause, Leave);
        AppDispatcher.Instance.AddListener(AppMsg.NetClosed, changes.TakeBack);
        CtrlDispatcher.Instance.AddListener(CtrlMsg.ReLoginDone, OnReLogin);
        WSNetDispatcher.Instance.AddListener<S2C_preferences>(OnPreferences);
        WSNetDispatcher.Instance.AddListener<S2C_update_usd>(OnUsd);
        WSNetDispatcher.Instance.AddListener<S2C_update_credit>(OnCredit);
        WSNetDispatcher.Instance.AddListener<S2C_update_spec_coin>(OnSpecCoin);
    }

    /// <summary>Marks the sent fields as stored. After an error they are sent again.</summary>
    private void OnPreferences(S2C_preferences answer)
    {
        if (!string.IsNullOrEmpty(answer.err))
        {
            changes.TakeBack();
            return;
        }
        Payments.Instance.NoteStored();
        // Without stored fields to report, confirmedVer must stay as it is: OnReLogin takes a
        // server version below it as a sign that the server lost the record.
        if (changes.NoteAnswer() is not { } stored)
            return;
        confirmedVer = data_ver;
        weakNetwork.NoteStored(stored);
    }

    private void OnUsd(S2C_update_usd answer)
    {
        if (string.IsNullOrEmpty(answer.err) && answer.data is { } change)
            Usd = change.usd;
    }

    private void OnCredit(S2C_update_credit answer)
    {
        if (string.IsNullOrEmpty(answer.err) && answer.data is { } change)
            Credit = change.credit;
    }

    private void OnSpecCoin(S2C_update_spec_coin answer)
    {
        if (!string.IsNullOrEmpty(answer.err) || answer.data is not { } change)
            return;
        // Changes the coins in place, past StoreBalances, so this method sends the messages
        // itself. It stores first, so that PPCoin is up to date when Payments and the listeners
        // hear of the answer.
        Store((Info.basic ??= new()).SPEC_COIN ??= new(), change);
        Payments.Instance.NoteTold(answer.id);
        var message = new MsgArgs(CtrlCommonMsg.PPCardChange) { float1Value = (float)change.change };
        if (change.type == "PP")
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.CommonChange, message);
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.CommonChange, message);
    }

    private static void Store(SPEC_COIN_Basic coins, S2C_update_spec_coin_data change)
    {
        // spec_coin is the new total and overwrites the old one. A type without a case changes
        // nothing.
        switch (change.type)
        {
            case "PP":
                coins.PP = change.spec_coin;
                break;
            case "GP":
                coins.GP = change.spec_coin;
                break;
            case "AWS":
                coins.AWS = change.spec_coin;
                break;
        }
    }

    /// <summary>
    /// The order is table, row, column, and From joins the same parts. The row must belong to a
    /// table, because a null voModel throws.
    /// </summary>
    private static List<object?> ConfPos(BaseVO row, string key) => [row.voModel!.VOName, row.index, key];

    private static string From(BaseVO row, string key) => string.Join('_', ConfPos(row, key));

    private static bool AddSpecCoin(string type, double change, BaseVO row, string key) => Ask(CreateCoinRequest(type, change, row, key));

    private bool AddUsd(C2S_update_usd_data request)
    {
        if (!Ask(new C2S_update_usd { data = request }))
            return false;
        // With 10 dollars, 2 times 0.5 shows 11 at once, and OnUsd later overwrites it with the
        // server's total.
        Usd += request.times * request.change;
        return true;
    }
}
