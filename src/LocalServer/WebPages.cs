using Microsoft.AspNetCore.Http;

namespace Quillmoor.LocalServer;

/// <summary>Serves the game's web pages, such as its terms, and the files of <see cref="ServerSettings.SharedFolder"/>.</summary>
internal static class WebPages
{
    private const string Folder = "Pages/";

    private static readonly HashSet<string> Names = [.. ServerContent.Names(Folder)];

    public static async Task<bool> TryServe(HttpContext context, Task<string?> sharedFolder)
    {
        var path = context.Request.Path.Value?.TrimStart('/') ?? "";
        if (!HttpMethods.IsGet(context.Request.Method) || context.WebSockets.IsWebSocketRequest)
            return false;
        if (Names.Contains(Folder + path))
        {
            context.Response.ContentType = "text/html; charset=utf-8";
            context.Response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'";
            using var page = typeof(WebPages).Assembly.GetManifestResourceStream(Folder + path)!;
            await page.CopyToAsync(context.Response.Body);
            return true;
        }
        if (await sharedFolder is not { } folder || FindFile(folder, path) is not { } file)
            return false;
        await using var content = file.OpenRead();
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = content.Length;
        await content.CopyToAsync(context.Response.Body);
        return true;
    }

    /// <summary>Returns a file inside the folder, or null. Ignores links and paths that lead out of it.</summary>
    private static FileInfo? FindFile(string folder, string path)
    {
        var current = new DirectoryInfo(folder);
        var parts = path.Split('/');
        foreach (var part in parts[..^1])
        {
            current = current.Exists ? Array.Find(current.GetDirectories(), inner => inner.Name == part && inner.LinkTarget == null) : null;
            if (current == null)
                return null;
        }
        return current.Exists ? Array.Find(current.GetFiles(), file => file.Name == parts[^1] && file.LinkTarget == null) : null;
    }
}
