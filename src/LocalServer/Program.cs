/*
 * Reads the port and the home folder from name and value pairs, starts the game server and blocks
 * until a termination signal arrives. The exit code is 0 after a signal, 1 if a socket error stops
 * the server and 2 for wrong arguments.
 */
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Quillmoor.LocalServer;

var port = LocalServerHost.DefaultPort;
var home = HomeFolder.Default;
for (var i = 0; i < args.Length; i += 2)
{
    if (i + 1 < args.Length && args[i] == "--home")
        home = args[i + 1];
    else if (i + 1 >= args.Length || args[i] != "--port" || !int.TryParse(args[i + 1], out port) || port is < 1 or > 65000)
    {
        Console.Error.WriteLine("Usage: --port <number> --home <folder>");
        return 2;
    }
}

using var end = new ManualResetEventSlim();
void End(PosixSignalContext signal)
{
    // Without this the signal would end the process at once, before the main thread could leave
    // the try block and dispose the host.
    signal.Cancel = true;
    end.Set();
}

using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
using var console = new ConsoleLines();
home = HomeFolder.Prepare(home);
try
{
    using var host = LocalServerHost.Start(home, port, console.WriteLine);
    console.WriteLine($"The game server listens on {host.Address}");
    end.Wait();
    return 0;
}
catch (SocketException error)
{
    Console.Error.WriteLine($"No port of this machine can be used: {error.Message}");
    return 1;
}
