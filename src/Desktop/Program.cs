using Quillmoor;
using Quillmoor.Desktop;
using Quillmoor.Engine;
using Quillmoor.LocalServer;

const string Title = "Quillmoor";

WindowsConsole.Join();
if (StartOptions.Parse(args) is not { } options)
    return Refuse(StartOptions.Usage, 2);

using var console = new ConsoleLines();
var home = HomeFolder.Prepare(options.Home);
if (!HomeFolder.TryLock(home, out var running))
    return Refuse($"{Title} is already running with this player's data ({home}).");
if (HomeFolder.FindUnreadable(home) is { } unreadable)
    return Refuse($"{Title} cannot read {unreadable}. Nothing is lost: start it again when that can be read.");

WindowHost? window = null;
try
{
    var run = new RunOptions { HomeFolder = home, Mute = options.Mute, Values = options.Values, Console = console };
    window = new WindowHost(run, Title, options.Size);
    window.ShowFirst("art/background");
    window.SetIcon("art/app_icon");
    if (!options.Values.ContainsKey("server"))
    {
        var server = LocalServerHost.Start(home, log: line => window.Run.Log.Info($"[LocalServer]{line}"));
        window.EndWith(server);
        options.Values["server"] = server.Address;
        console.WriteLine($"The game server listens on {server.Address}");
    }
    Game.Start(window.Run);
    window.Loop();
    return 0;
}
catch (NoDisplayException e)
{
    return Refuse($"{Title} opens a window, and there is no desktop to open it on: {e.Message}");
}
catch (Exception e)
{
    return Refuse($"{Title} cannot start: {e}");
}
finally
{
    window?.Dispose();
    running?.Dispose();
}

static int Refuse(string reason, int code = 1)
{
    Console.Error.WriteLine(reason);
    // Whoever started it by a click has no terminal to read that in. A script must not wait for an answer.
    if (Console.IsErrorRedirected && Console.IsOutputRedirected && Console.IsInputRedirected)
        WindowHost.ShowMessage(Title, reason);
    return code;
}
