/*
 * Shows the commands of one group as buttons, together with three parameter fields and the answer
 * of the last command. A click on a button goes to Run, which joins the fields into one line and
 * hands it to GMMgr with the command's key. Run stores the command and its answer in fields of
 * this object, and the value rows read these through lambdas, so the page needs no rebuild to show
 * them.
 */
namespace Quillmoor;

/// <summary>The page of a command group, with a button for each command, input fields and the last result.</summary>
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
        // Each of the three fields gets a third of what the title leaves, within 40 to 120. A
        // sheet of 325 with a gap of 5 gives 240 / 3 - 10 = 70.
        var fieldWidth = Math.Clamp((sheet.Width - NameWidth) / 3 - ConsoleText.Gap * 2, 40, 120);
        // Keeps the entered values when the page is rebuilt.
        fields = [.. Enumerable.Range(0, 3).Select(i => new ConsoleField(fieldWidth) { Text = fields.ElementAtOrDefault(i)?.Text ?? "" })];
        sheet.AddRow([new ConsoleText("输入命令参数:") { Fit = TextFit.None, Width = NameWidth }, .. fields]);
        AddAnswer(sheet, "返回命令结果:", () => result?.ToString() ?? "");
        AddAnswer(sheet, "命令指令备注:", () => command?.ParamDesc ?? "");
        sheet.Caption("【命令按钮组】");
        var width = Math.Min(125, (sheet.Width - ConsoleText.Gap) / Columns - ConsoleText.Gap);
        // Ten commands make rows of 4, 4 and 2. Each lambda captures its own command.
        foreach (var row in GMMgr.Instance.GetCommandsByType(group).Chunk(Columns))
            sheet.AddRow([.. row.Select(known => new ConsoleButton(known.GmDesc, width, () => Run(known), height: 35))]);
        console.AddFixedButtons(sheet);
    }

    private static void AddAnswer(ConsoleSheet sheet, string title, Func<string> text)
    {
        var width = Math.Clamp(sheet.Width - NameWidth - ConsoleText.Gap * 3, NameWidth, AnswerWidth);
        sheet.AddRow(new ConsoleText(title) { Fit = TextFit.None, Width = NameWidth }, new ConsoleValue(width, text, minLines: 2));
    }

    /// <summary>Runs a command. The last result stays if the command fails or returns nothing.</summary>
    private void Run(GMCommandAttribute chosen)
    {
        // Set before execution, so the page names the chosen command even if it fails.
        command = chosen;
        // Empty fields still add their separator: "5" and two empty fields give "5" followed by
        // two spaces.
        var line = string.Join(' ', fields.Select(static field => field.Text));
        GameRun.Current.Guard(() => result = GMMgr.Instance.ExecuteCommand(chosen.CmdKey, line) is { } answer
            && !string.IsNullOrWhiteSpace(answer.ToString()) ? answer : result, nameof(GMCommandWindow));
    }
}
