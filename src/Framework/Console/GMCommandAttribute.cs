namespace Quillmoor;

/// <summary>Makes a public static method a developer's command. It returns what the console shows, and may take the typed values.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GMCommandAttribute(string gmDesc, string paramDesc, string cmdKey, int paramNum = 0) : Attribute
{
    /// <summary>What the command's button says.</summary>
    public string GmDesc { get; } = gmDesc;

    /// <summary>What the command does and which values it takes.</summary>
    public string ParamDesc { get; } = paramDesc;

    /// <summary>The word that runs it, unlike that of any other command.</summary>
    public string CmdKey { get; } = cmdKey;

    /// <summary>0: all values arrive as one text. Else each is a text of its own.</summary>
    public int ParamNum { get; } = paramNum;

    /// <summary>The group in which it was found.</summary>
    public string Group { get; internal set; } = "";
}
