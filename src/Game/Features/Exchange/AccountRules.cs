namespace Quillmoor;

/// <summary>Rules for the accounts that players enter in forms. The accounts are made up and stay on this computer.</summary>
public static class AccountRules
{
    /// <summary>A valid example for each kind of account. The layouts contain the one for e-mails.</summary>
    private static readonly Dictionary<int, string> Examples = new()
    {
        [2] = "006200000000",
        [3] = "00000000000",
        [4] = "PLAY000000",
        [5] = "PLAY0000",
        [6] = "00000000",
    };

    /// <summary>
    /// Checks an account and its repetition. Returns an error, or null if both are valid. Always returns an error if the server is not on this
    /// computer.
    /// </summary>
    public static string? FindFault(string account, string repeated, string? formFault = null) => !AppIdentity.Instance.IsServerHere ? "ONLY ON THIS COMPUTER"
        : account.Length == 0 || repeated.Length == 0 ? "IS BLANK"
        : formFault ?? (account != repeated ? "NOT EQUAL" : null);

    /// <summary>Checks an e-mail address and its repetition. Returns an error, or null if both are valid.</summary>
    public static string? FindEmailFault(string email, string repeated) =>
        FindFault(email, repeated, ExchangeEmail_CommonUI.IsEmail(email) || ExchangeEmail_CommonUI.IsEmail(repeated) ? null : "EMAIL NOT RIGHT") switch
        {
            "IS BLANK" => "EMAIL IS BLANK",
            "NOT EQUAL" => "EMAIL NOT EQUAL",
            var fault => fault,
        };

    public static string GetExample() => Examples.GetValueOrDefault(ExchangeUtil.GetCardLocalVO().BuyManner, "");
}
