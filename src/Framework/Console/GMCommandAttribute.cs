namespace Quillmoor;

/// <summary>
/// Marks a public static method as a developer command. The method has no parameter or a `string[]` with the entered values. The console shows
/// its result.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GMCommandAttribute(string gmDesc, string paramDesc, string cmdKey, int paramNum = 0) : Attribute
{
    /// <summary>The text of the command's button.</summary>
    public string GmDesc { get; } = gmDesc;

    /// <summary>The description of the command and its values.</summary>
    public string ParamDesc { get; } = paramDesc;

    /// <summary>The unique name of the command.</summary>
    public string CmdKey { get; } = cmdKey;

    /// <summary>Number of values. If it is 0, the method receives the whole input as one text.</summary>
    public int ParamNum { get; } = paramNum;

    public string Group { get; internal set; } = "";
}
