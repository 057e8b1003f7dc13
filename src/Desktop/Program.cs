using Quillmoor;
using Quillmoor.Desktop;
using Quillmoor.Engine;
using Quillmoor.LocalServer;

if (StartOptions.Parse(args) is not { } options)
{
    Console.Error.WriteLine(StartOptions.Usage);
    return 2;
}

WindowHost? window = null;
LocalServerHost? server = null;
try
{
    window = new WindowHost(new RunOptions { HomeFolder = options.Home, Mute = options.Mute, Values = options.Values }, "Quillmoor", options.Size);
    window.ShowFirst("art/background");
    window.SetIcon("art/app_icon");
    if (!options.Values.ContainsKey("server"))
    {
        server = LocalServerHost.Start(options.Home, log: line => window.Run.Log.Info($"[LocalServer]{line}"));
        options.Values["server"] = server.Address;
    }
    Game.Start(window.Run);
    window.Loop();
    return 0;
}
catch (NoDisplayException e)
{
    Console.Error.WriteLine($"No display ({e.Message}). Without a desktop, start it with: xvfb-run -a dotnet run --project src/Desktop");
    return 1;
}
finally
{
    window?.Dispose();
    server?.Dispose();
}
