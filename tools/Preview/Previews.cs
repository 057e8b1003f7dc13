using System.Globalization;
using Quillmoor.Engine;
using SkiaSharp;

namespace Quillmoor.Preview;

/// <summary>Draws components of the layouts into pictures.</summary>
internal static class Previews
{
    private const string Usage = """
        <package>/<component> <picture.png> [--size 1080x2340] [--lang de] [--page state=1] [--play show] [--at "0.1 0.2 0.3"]
        all <folder>
        play <script file, or steps parted by ';'> <folder>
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

    /// <summary>A component of the stage's width fills it; a smaller one gets a picture of its own size with a margin.</summary>
    private static SKImage? Draw(HeadlessHost host, string package, string name, PreviewOptions options)
    {
        if (host.Run.UI.Packages.Create(package, name) is not { } component)
            return null;
        foreach (var (controller, page) in options.Pages)
            component.GetController(controller)?.SelectedIndex = int.Parse(page, CultureInfo.InvariantCulture);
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
