using System.Globalization;
using Quillmoor.Engine;
using SkiaSharp;

namespace Quillmoor.Preview;

/// <summary>Draws components of the layouts to image files.</summary>
internal static class Previews
{
    private const string Usage = $"""
        Preview <package>/<component> <image.png>  draws a component of the layouts
          --page state=1      shows a page of a controller
          --play show         plays a transition
          --at "0.1 0.2 0.3"  draws these moments side by side, in seconds after the start
        Preview all <folder>                       draws every component
        Preview play <script or file> <folder>     plays the game and saves images of it
          --set <name>=<value>, --home <folder>  as for the game
        All of them take --size 1080x2340 and --lang de.

        {Play.Steps}
        """;

    public static int Run(string[] args)
    {
        var options = new PreviewOptions(args);
        if (options.Words is ["play", var script, var pictures])
            return Play.Run(script, options, pictures) ? 0 : 1;
        if (options.Words.Count != 2)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var run = new RunOptions { HomeFolder = TemporaryFolder.Create(), Mute = true, Seed = 1 };
        using var host = new HeadlessHost(run, options.Width, options.Height);
        UIBindings.BindAllPackages();
        if (options.Language != null)
        {
            if (host.Run.Resources.Load<TextAsset>("Data/MultiLanguage/" + options.Language) is not { } strings)
            {
                Console.Error.WriteLine($"There is no language '{options.Language}'");
                return 2;
            }
            host.Run.UI.Fonts.Language = options.Language;
            host.Run.UI.Packages.SetStrings(strings.Text);
        }
        host.Run.UI.AddChild(new UIGraph { Ground = host.Run.UI.Packages.Theme.Ground("night"), Size = host.Run.UI.Size });
        var drawn = options.Words[0] == "all" ? DrawAll(host, options) : DrawOne(host, options);
        foreach (var line in host.Lines.Where(static line => line.Kind != LogKind.Log).Select(static line => line.Message).Distinct())
            Console.Error.WriteLine(line);
        return drawn ? 0 : 1;
    }

    private static bool DrawOne(HeadlessHost host, PreviewOptions options)
    {
        var names = options.Words[0].Split('/');
        using var picture = names.Length == 2 ? Draw(host, names[0], names[1], options) : null;
        if (picture != null)
            Save(picture, options.Words[1]);
        return picture != null;
    }

    private static bool DrawAll(HeadlessHost host, PreviewOptions options)
    {
        var folder = Directory.CreateDirectory(options.Words[1]).FullName;
        var sheet = new ContactSheet(folder);
        var packages = host.Run.Resources.List("UI/").Where(static file => file.Name == "package").Select(static file => file.Path.Split('/')[1]);
        foreach (var name in packages.Order(StringComparer.Ordinal).ToArray())
        {
            foreach (var component in host.Run.UI.Packages.Add(name)?.Components.ToArray() ?? [])
            {
                using var picture = Draw(host, name, component, options);
                if (picture == null)
                    continue;
                Save(picture, Path.Combine(folder, $"{name}.{component}.png"));
                sheet.Add(picture, $"{name}/{component}");
            }
        }
        sheet.Flush();
        return true;
    }

    /// <summary>Draws a component. One with the width of a screen fills the image, a smaller one gets a margin.</summary>
    private static SKImage? Draw(HeadlessHost host, string package, string name, PreviewOptions options)
    {
        if (host.Run.UI.Packages.Create(package, name) is not { } component)
            return null;
        foreach (var (controller, page) in options.Pages)
            component.GetController(controller)?.SelectPage(page);
        var stage = host.Run.UI;
        stage.AddChild(component);
        var isScreen = component.Width >= stage.Width;
        if (isScreen)
            component.Size = stage.Size;
        else
            component.Position = new(24, 24);
        FillLists(component);
        if (options.Transition != null)
            component.GetTransition(options.Transition)?.Play();
        var scale = host.Run.Screen.Scale;
        var size = isScreen ? new SKSizeI(options.Width, options.Height) : new SKSizeI((int)((component.Width + 48) * scale), (int)((component.Height + 48) * scale));
        var row = DrawRow(host, size, options.Moments);
        component.Dispose();
        return row;
    }

    private static SKImage DrawRow(HeadlessHost host, SKSizeI size, double[] moments)
    {
        using var row = SKSurface.Create(new SKImageInfo(size.Width * moments.Length, size.Height));
        var time = 0.0;
        foreach (var (i, moment) in moments.Index())
        {
            host.Advance(moment - time);
            time = moment;
            using var picture = host.Picture();
            row.Canvas.DrawImage(picture, i * size.Width, 0, SKSamplingOptions.Default);
        }
        return row.Snapshot();
    }

    private static void FillLists(UIComponent component)
    {
        if (component is UIList { ItemCount: 0 } list)
            list.ItemCount = list.PreviewCount;
        foreach (var child in component.Children.ToArray())
        {
            if (child is UIComponent inner)
                FillLists(inner);
        }
    }

    public static void Save(SKImage picture, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
