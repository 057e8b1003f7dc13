namespace Quillmoor;

/// <summary>Sends the player's status and events to the core SDK.</summary>
public sealed class UserSessionCtrl : BaseCtrl
{
    public static void SetStatus(string name, string value) => CoreSDK.Current.LogUserStatus(name, value);

    public static void SetStatus(string name, int value) => SetStatus(name, value.ToString(CultureInfo.InvariantCulture));

    public static void CountEvent(string name) => CoreSDK.Current.LogUserEvent(name, 1);

    public static void LogJson(string name, IReadOnlyDictionary<string, object> fields) => CoreSDK.Current.LogNormalForJson(name, JsonUtil.ToJson(fields));
}
