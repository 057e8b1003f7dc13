using System.Threading;
using Quillmoor;
using Quillmoor.Desktop;
using Quillmoor.Engine;
using Quillmoor.LocalServer;

const string Title = "Quillmoor";

SystemParts.ReclaimLargeBlocks();
var isInTerminal = Terminal.Join();
var options = StartOptions.Parse(args);
if (options.Help)
{
    Terminal.Write(StartOptions.Usage);
    return 0;
}
if (options.Fault.Length > 0)
{
    Terminal.Write(options.Fault, isError: true);
    return 2;
}
if (SystemParts.Missing() is { } missing)
    return Refuse(missing);

using var console = new ConsoleLines();
var home = HomeFolder.Prepare(options.Home);
if (options.Home != HomeFolder.Default && !Directory.Exists(home))
    return Refuse($"The folder {home} does not exist and cannot be created.");
if (!HomeFolder.TryLock(home, out var running))
    return Refuse($"{Title} is already running with this player's data ({home}).");
if (HomeFolder.FindUnreadable(home) is { } unreadable)
    return Refuse($"{Title} cannot read {unreadable}.\nYour progress is not lost. Start the game again when the file can be read.");

var faults = new FaultLog(home, console);
WindowHost? window = null;
var isStarted = false;
try
{
    var run = new RunOptions { HomeFolder = home, Mute = options.Mute, Values = options.Values, Console = console, Logged = faults.Write };
    window = new WindowHost(run, Title, options.Size);
    window.ShowFirst("art/background", "art/moor");
    window.SetIcon("art/app_icon");
    faults.Write($"Drawn by {window.GraphicsCard}");
    LocalServerHost? server = null;
    if (!options.Values.ContainsKey("server"))
    {
        var owner = Owner.Of(Game.FindPlayer(window.Run));
        server = LocalServerHost.Start(home, log: line => window.Run.Log.Warning($"[LocalServer]{line}"), owner: owner);
        window.EndWith(server);
        console.WriteLine($"The game server listens on {server.Address}");
    }
    Game.Start(window.Run, server?.Address);
    isStarted = true;
    window.Loop();
    return 0;
}
catch (NoDisplayException e)
{
    return Refuse($"{Title} needs a desktop for its window: {e.Message}");
}
catch (Exception e)
{
    if (window == null)
        faults.Write($"{e}");
    else
        window.Run.Log.Exception(e, Title);
    return Refuse($"{Title} {(isStarted ? "has to close" : "cannot start")}: {e}");
}
finally
{
    window?.Dispose();
    faults.Dispose();
    running?.Dispose();
}

int Refuse(string reason)
{
    Terminal.Write(reason, isError: true);
    // A player who started the game by double click has no terminal.
    if (!isInTerminal)
    {
        // The message closes after a minute, so that a script without a terminal does not wait forever.
        using var timeout = new System.Threading.Timer(static _ => Environment.Exit(1), null, TimeSpan.FromMinutes(1), Timeout.InfiniteTimeSpan);
        WindowHost.ShowMessage(Title, reason);
    }
    return 1;
}
