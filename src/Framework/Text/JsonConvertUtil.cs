namespace Quillmoor;

public static class JsonConvertUtil
{
    /// <summary>Converts an object to another type by copying members with equal names.</summary>
    public static T ConvertByJson<T>(object source) => JsonUtil.FromJson<T>(JsonUtil.ToJson(source))!;
}
