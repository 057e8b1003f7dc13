using System.Numerics;
using Quillmoor.Engine;

namespace Quillmoor.Tests;

/// <summary>A game with the layouts of a test. They are in the package "P", which has the id "pp".</summary>
internal sealed class UIFixture : IDisposable
{
    public UIFixture(params (string Name, string Xml)[] layouts)
    {
        var folder = TemporaryFolder.Create();
        Directory.CreateDirectory(Path.Combine(folder, "UI", "P"));
        Write(folder, "package", "<package id=\"pp\"/>");
        foreach (var (name, xml) in layouts)
            Write(folder, name, xml);
        Host = TestHost.Create(content: folder);
    }

    public HeadlessHost Host { get; }

    public UIRoot Stage => Host.Run.UI;

    public IEnumerable<string> Faults => Host.Lines.Where(static line => line.Kind != LogKind.Log).Select(static line => line.Message);

    /// <summary>Creates a component and adds it to the stage.</summary>
    public T Show<T>(string name = "main") where T : UIComponent
    {
        var made = (T)Stage.Packages.Create("P", name)!;
        Stage.AddChild(made);
        return made;
    }

    /// <summary>Sends a pointer event at a stage position and runs a frame.</summary>
    public void Pointer(InputKind kind, float x, float y, int clicks = 1)
    {
        Host.Run.Input.Add(new InputEvent(kind, new Vector2(x, y), Clicks: clicks));
        Host.Advance(1 / 60.0);
    }

    public void Dispose() => Host.Dispose();

    private static void Write(string folder, string name, string xml) => File.WriteAllText(Path.Combine(folder, "UI", "P", name + ".xml"), xml);
}
