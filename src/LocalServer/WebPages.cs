using Microsoft.AspNetCore.Http;

namespace Quillmoor.LocalServer;

/// <summary>Serves the game's web pages, such as its terms.</summary>
internal static class WebPages
{
    private const string Folder = "Pages/";

    private static readonly HashSet<string> Names = [.. ServerContent.Names(Folder)];

    public static async Task<bool> TryServe(HttpContext context)
    {
        var path = context.Request.Path.Value?.TrimStart('/') ?? "";
        if (!HttpMethods.IsGet(context.Request.Method) || context.WebSockets.IsWebSocketRequest || !Names.Contains(Folder + path))
            return false;
        context.Response.ContentType = "text/html; charset=utf-8";
        context.Response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'";
        using var page = typeof(WebPages).Assembly.GetManifestResourceStream(Folder + path)!;
        await page.CopyToAsync(context.Response.Body);
        return true;
    }
}
