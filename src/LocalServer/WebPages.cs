using Microsoft.AspNetCore.Http;

namespace Quillmoor.LocalServer;

/// <summary>The game's few pages for a browser, such as its terms.</summary>
internal static class WebPages
{
    private const string Folder = "Pages/";

    private static readonly HashSet<string> Names = [.. ServerContent.Names(Folder)];

    public static async Task<bool> TryServe(HttpContext context)
    {
        var name = Folder + context.Request.Path.Value?.TrimStart('/');
        if (!HttpMethods.IsGet(context.Request.Method) || !Names.Contains(name))
            return false;
        context.Response.ContentType = "text/html; charset=utf-8";
        context.Response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'";
        using var page = typeof(WebPages).Assembly.GetManifestResourceStream(name)!;
        await page.CopyToAsync(context.Response.Body);
        return true;
    }
}
