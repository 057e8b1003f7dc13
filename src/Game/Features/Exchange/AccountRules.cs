namespace Quillmoor;

/// <summary>What players may type where an account is asked for: something made up, which stays on this computer.</summary>
public static class AccountRules
{
    /// <summary>An entry that fits the country's kind of account. E-mails need none: the layouts have one.</summary>
    private static readonly Dictionary<int, string> Examples = new()
    {
        [2] = "006200000000",
        [3] = "00000000000",
        [4] = "PLAY000000",
        [5] = "PLAY0000",
        [6] = "00000000",
    };

    /// <summary>What is wrong with an account that was typed twice, or null. Another server is told none. The caller may have found a fault in its form.</summary>
    public static string? FindFault(string account, string repeated, string? formFault = null) => !AppIdentity.Instance.IsServerHere ? "ONLY ON THIS COMPUTER"
        : account.Length == 0 || repeated.Length == 0 ? "IS BLANK"
        : formFault ?? (account != repeated ? "NOT EQUAL" : null);

    /// <summary>The same for an e-mail.</summary>
    public static string? FindEmailFault(string email, string repeated) =>
        FindFault(email, repeated, ExchangeEmail_CommonUI.IsEmail(email) || ExchangeEmail_CommonUI.IsEmail(repeated) ? null : "EMAIL NOT RIGHT") switch
        {
            "IS BLANK" => "EMAIL IS BLANK",
            "NOT EQUAL" => "EMAIL NOT EQUAL",
            var fault => fault,
        };

    public static string GetExample() => Examples.GetValueOrDefault(ExchangeUtil.GetCardLocalVO().BuyManner, "");
}
