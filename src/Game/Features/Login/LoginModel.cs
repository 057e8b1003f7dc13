namespace Quillmoor;

/// <summary>The answer of the last login. Only <see cref="LoginCtrl"/> changes it.</summary>
public sealed class LoginModel : BaseModel
{
    /// <summary>The server's answer to the last login, or null before the first one.</summary>
    public S2C_reg_login_data? data;

    /// <summary>Time of the login by the device's clock, in seconds.</summary>
    public long loginTime;

    /// <summary>Number of attempts in this run to download the tables.</summary>
    public int settingsAttempts;

    public int loginDays;
    public int loginCount;

    /// <summary>True during the player's very first login.</summary>
    public bool isNewPlayer;

    /// <summary>Returns false only if the server has switched the functions off.</summary>
    public bool IsFunctionEnabled() => data?.conf?.modules_conf is not { } modules || modules.enable_funs;
}
