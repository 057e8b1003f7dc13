namespace Quillmoor;

/// <summary>Reports who the player is and what happens to the platform's statistics.</summary>
public sealed class UserSessionCtrl : BaseCtrl
{
    public static void SetStatus(string name, string value) => CoreSDK.Current.LogUserStatus(name, value);

    public static void SetStatus(string name, int value) => SetStatus(name, value.ToString(CultureInfo.InvariantCulture));

    public static void CountEvent(string name) => CoreSDK.Current.LogUserEvent(name, 1);

    public static void LogJson(string name, IReadOnlyDictionary<string, object> fields) => CoreSDK.Current.LogNormalForJson(name, JsonUtil.ToJson(fields));
}
