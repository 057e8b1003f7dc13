namespace Quillmoor;

/// <summary>What the server said at the last login. Only the login controller writes it.</summary>
public sealed class LoginModel : BaseModel
{
    /// <summary>None before the first login.</summary>
    public S2C_reg_login_data? data;

    /// <summary>The device's clock in seconds when the data came.</summary>
    public long loginTime;

    /// <summary>How often this run has asked for the tables that the server names.</summary>
    public int settingsAttempts;

    public int loginDays;
    public int loginCount;

    /// <summary>The player's first login of all.</summary>
    public bool isNewPlayer;

    /// <summary>Off only where the server says so.</summary>
    public bool IsFunctionEnabled() => data?.conf?.modules_conf is not { } modules || modules.enable_funs;
}
