namespace Quillmoor;

/// <summary>Requests a short effect at a world position. With a layer, it is shown in this layer of the UI.</summary>
public sealed record PlayEffectData(string PrefabPath, Vector3 Position, double Duration, UILayer Layer = UILayer.None)
{
    /// <summary>Called with the new effect, to adjust it.</summary>
    public Action<SceneObject>? OnGoAction { get; init; }

    public Action? OnRelease { get; init; }
}

/// <summary>Plays short effects and reuses their objects.</summary>
public sealed class EffectSystem : BaseECSSystem
{
    private readonly InstancePoolSet pool;

    public EffectSystem(GamePlayWorld world) : base(world)
    {
        var pools = new SceneObject("Pools", world.Object);
        var loader = new DynamicAssetLoader();
        pool = new InstancePoolSet(path => loader.SyncLoadInstance(path), new SceneObject("ReleaseRoot", pools), new SceneObject("GetRoot", pools));
        GameDispatcher.Instance.AddListener(GameMsg.PlayEffect, effect => PlayEffect(effect));
    }

    /// <summary>Creates an effect in advance, so that the player's first tap is not delayed.</summary>
    public void Prepare(string path)
    {
        if (pool.Get(path) is { } effect)
            pool.Release(effect);
    }

    public SceneObject? PlayEffect(PlayEffectData data)
    {
        if (pool.Get(data.PrefabPath) is not { } effect)
            return null;
        effect.Position = data.Position;
        data.OnGoAction?.Invoke(effect);
        var holder = data.Layer == UILayer.None ? null : UIGeometryUtil.CreateHolder(effect, data.Layer);
        // A timer of 0 seconds would fire at once and release the effect before it is returned.
        GPTimerUtil.GetSimpleTimer().AddTimer(Math.Max(data.Duration, double.Epsilon), () =>
        {
            holder?.Dispose();
            data.OnRelease?.Invoke();
            pool.Release(effect);
        });
        return effect;
    }
}
