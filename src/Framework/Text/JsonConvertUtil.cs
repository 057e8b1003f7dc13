namespace Quillmoor;

public static class JsonConvertUtil
{
    /// <summary>Turns a record into another kind that has members of the same names.</summary>
    public static T ConvertByJson<T>(object source) => JsonUtil.FromJson<T>(JsonUtil.ToJson(source))!;
}
