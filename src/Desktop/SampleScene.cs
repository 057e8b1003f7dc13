using System.Numerics;
using Quillmoor.Engine;

namespace Quillmoor.Desktop;

/// <summary>Stands in until the game has a first screen.</summary>
internal static class SampleScene
{
    public static void Show()
    {
        var run = GameRun.Current;
        new SceneObject("Camera").Add<Camera>();
        Sprite("art/background", 0, 0);
        Sprite("art/board", 0, 0);
        for (var i = 0; i < 100; i++)
            Sprite($"Sprite/Block/star_{i * 7 % 5 + 1}", i % 10 * 0.715f - 3.22f, i / 10 * 0.715f - 3.22f);

        void Sprite(string path, float x, float y)
        {
            var item = new SceneObject(path) { LocalPosition = new Vector3(x, y, 0) };
            item.Add<SpriteRenderer>().Sprite = run.Resources.Load<Texture>(path);
        }
    }
}
