using System.Runtime.InteropServices;

namespace Quillmoor.Engine;

/// <summary>Lists all objects of the engine that are in use: assets, world objects and the UI. For the developers' console.</summary>
public sealed class LoadedObjects
{
    private readonly List<WeakReference<object>> assets = [];
    private int crowded = 256;

    public static IEnumerable<object> GetAll(GameRun run)
    {
        var scene = run.Scene.AllObjects().ToList();
        return run.Resources.Loaded.Alive().Concat(scene).Concat(scene.SelectMany(static item => item.Components)).Append(run.UI).Concat(run.UI.Descendants)
            .Concat(scene.SelectMany(static item => item.Get<MotionPlayer>()?.Clips.Values ?? []))
            .Distinct(ReferenceEqualityComparer.Instance);
    }

    /// <summary>Returns the size of an object in bytes, including its pixels, samples or text, but without other objects that it refers to.</summary>
    public static long SizeOf(object item) => Marshal.ReadInt32(item.GetType().TypeHandle.Value, sizeof(int)) + item switch
    {
        Texture texture => texture.Bytes,
        AudioClip clip => clip.Samples.Length * sizeof(short),
        TextAsset text => text.Bytes.Length,
        TextFont font => font.Bytes,
        _ => 0L,
    };

    internal void Add(object asset)
    {
        lock (assets)
        {
            if (assets.Count >= crowded)
            {
                assets.RemoveAll(static known => !known.TryGetTarget(out _));
                crowded = Math.Max(256, assets.Count * 2);
            }
            assets.Add(new WeakReference<object>(asset));
        }
    }

    private List<object> Alive()
    {
        lock (assets)
            return [.. assets.Select(static known => known.TryGetTarget(out var asset) ? asset : null).OfType<object>()];
    }
}
