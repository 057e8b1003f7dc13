using System.Reflection;

namespace Quillmoor;

/// <summary>Contains the developer commands. A release build has none.</summary>
public sealed class GMMgr : BaseMgr<GMMgr>
{
    public const string FrameGroup = "ProjectApp.GM.GM_Frame";
    public const string LogicGroup = "ProjectApp.GM.GM_Logic";
    public const string GameGroup = "ProjectApp.GM.GM_Game";

    private readonly Dictionary<string, Type> holders = [];
    private readonly OrderedDictionary<string, GMCommandAttribute> commands = [];
    private readonly Dictionary<string, Func<string[], object?>> methods = [];

    /// <summary>Registers the class with the commands of a group. Must be called before <see cref="Init"/>.</summary>
    public void RegisterHolder(string group, Type holder) => holders[group] = holder;

    public override void Init()
    {
        base.Init();
        if (IChannel.IsRelease)
            return;
        foreach (var group in new[] { FrameGroup, LogicGroup, GameGroup })
        {
            if (holders.TryGetValue(group, out var holder))
                RegisterCommands(group, holder);
            else
                LogUtil.LogWarningFormat("[GMMgr]找不到此命令类型: {0}", group);
        }
    }

    public static void OpenDebugConsole()
    {
        if (!IChannel.IsRelease)
            AssistDebugMgr.Instance.EnabledDebuggerConsole(true).ShowFullWindow = true;
    }

    public static void CloseDebugConsole()
    {
        if (!IChannel.IsRelease)
            AssistDebugMgr.Instance.EnabledDebuggerConsole(false);
    }

    public IReadOnlyDictionary<string, GMCommandAttribute> GetAllCommands() => commands;

    public List<GMCommandAttribute> GetCommandsByType(string group) => [.. commands.Values.Where(command => command.Group == group)];

    /// <summary>Runs a command. Each value is a separate text.</summary>
    public object? ExecuteCommand(string key, string[] values)
    {
        if (!commands.TryGetValue(key, out var command))
        {
            LogUtil.LogErrorFormat("[GMMgr]找不到该命令: {0}", key);
            return null;
        }
        return methods[key](command.ParamNum == 0 ? [string.Join(' ', values)] : values);
    }

    /// <summary>Runs a command. The line contains its values, separated by spaces.</summary>
    public object? ExecuteCommand(string key, string line) => ExecuteCommand(key, Split(line));

    /// <summary>Runs the command whose key is the first word of the line. The key is also passed as the first value.</summary>
    public object? ExecuteCommand(string line) => ExecuteCommand(line.Split(' ')[0], line);

    private static string[] Split(string line) => [.. line.Split(' ').Where(static word => !string.IsNullOrWhiteSpace(word))];

    private void RegisterCommands(string group, Type holder)
    {
        foreach (var method in holder.GetMethods(BindingFlags.Public | BindingFlags.Static))
        {
            if (method.GetCustomAttribute<GMCommandAttribute>() is not { } command)
                continue;
            command.Group = group;
            if (GetCall(method) is not { } call || !commands.TryAdd(command.CmdKey, command))
                LogUtil.LogErrorFormat("[GMMgr]{0}.{1} is not a valid command. It needs a unique key and no parameter or a string[]", holder.Name, method.Name);
            else
                methods.Add(command.CmdKey, call);
        }
    }

    /// <summary>Returns a call of the method, or null if its parameters do not fit.</summary>
    private static Func<string[], object?>? GetCall(MethodInfo method) => method.GetParameters() switch
    {
        [] => _ => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null),
        [var only] when only.ParameterType == typeof(string[]) => values => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [values], null),
        _ => null,
    };
}
