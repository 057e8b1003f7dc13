using System.Text.Json.Nodes;

namespace Quillmoor.LocalServer;

/// <summary>Files of the content folder that are embedded in the server's assembly.</summary>
internal static class ServerContent
{
    public static IEnumerable<string> Names(string folder) =>
        typeof(ServerContent).Assembly.GetManifestResourceNames().Where(name => name.StartsWith(folder, StringComparison.Ordinal));

    public static JsonNode Read(string name)
    {
        using var stream = typeof(ServerContent).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException("The file is not embedded in the server", name);
        return JsonNode.Parse(stream)!;
    }
}
