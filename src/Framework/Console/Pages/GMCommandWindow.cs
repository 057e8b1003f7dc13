namespace Quillmoor;

/// <summary>The commands of a group as buttons, fields for their values, and what they answer.</summary>
public sealed class GMCommandWindow(DebuggerConsoleMB console, string group) : ScrollableDebuggerWindow
{
    private const int Columns = 4;
    private const float NameWidth = 85;
    private const float AnswerWidth = 450;
    private ConsoleField[] fields = [];
    private GMCommandAttribute? command;
    private object? result;

    protected override void DrawContent(ConsoleSheet sheet)
    {
        sheet.Caption($"GM命令 · {group} (使用空格分隔参数)");
        sheet.AddRow(new ConsoleValue(sheet.Width, () => $"【操作台: 当前命令: {command?.GmDesc ?? "无"} - {command?.CmdKey ?? "null"}】"));
        var fieldWidth = Math.Clamp((sheet.Width - NameWidth) / 3 - ConsoleText.Gap * 2, 40, 120);
        // What was written stays when the page is drawn anew.
        fields = [.. Enumerable.Range(0, 3).Select(i => new ConsoleField(fieldWidth) { Text = fields.ElementAtOrDefault(i)?.Text ?? "" })];
        sheet.AddRow([new ConsoleText("输入命令参数:") { Fit = TextFit.None, Width = NameWidth }, .. fields]);
        AddAnswer(sheet, "返回命令结果:", () => result?.ToString() ?? "");
        AddAnswer(sheet, "命令指令备注:", () => command?.ParamDesc ?? "");
        sheet.Caption("【命令按钮组】");
        var width = Math.Min(125, (sheet.Width - ConsoleText.Gap) / Columns - ConsoleText.Gap);
        foreach (var row in GMMgr.Instance.GetCommandsByType(group).Chunk(Columns))
            sheet.AddRow([.. row.Select(known => new ConsoleButton(known.GmDesc, width, () => Run(known), height: 35))]);
        console.AddFixedButtons(sheet);
    }

    private static void AddAnswer(ConsoleSheet sheet, string title, Func<string> text)
    {
        var width = Math.Clamp(sheet.Width - NameWidth - ConsoleText.Gap * 3, NameWidth, AnswerWidth);
        sheet.AddRow(new ConsoleText(title) { Fit = TextFit.None, Width = NameWidth }, new ConsoleValue(width, text, leastLines: 2));
    }

    /// <summary>A command that fails, or has nothing to say, leaves the last answer.</summary>
    private void Run(GMCommandAttribute chosen)
    {
        command = chosen;
        var line = string.Join(' ', fields.Select(static field => field.Text));
        GameRun.Current.Guard(() => result = GMMgr.Instance.ExecuteCommand(chosen.CmdKey, line) is { } answer
            && !string.IsNullOrWhiteSpace(answer.ToString()) ? answer : result, nameof(GMCommandWindow));
    }
}
