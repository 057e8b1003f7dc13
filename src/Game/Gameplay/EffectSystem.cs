namespace Quillmoor;

/// <summary>Asks for a short effect at a place of the world, above the screens when a layer is named.</summary>
public sealed record PlayEffectData(string PrefabPath, Vector3 Position, double Duration, UILayer Layer = UILayer.None)
{
    /// <summary>Gets the effect to adjust it.</summary>
    public Action<SceneObject>? OnGoAction { get; init; }

    public Action? OnRelease { get; init; }
}

/// <summary>Plays short effects and keeps their objects for the next time.</summary>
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

    /// <summary>Makes an effect before it is first asked for, so that the player's first tap does not wait for it.</summary>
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
        // Whoever asked gets the effect before it goes, however short it is.
        GPTimerUtil.GetSimpleTimer().AddTimer(Math.Max(data.Duration, double.Epsilon), () =>
        {
            holder?.Dispose();
            data.OnRelease?.Invoke();
            pool.Release(effect);
        });
        return effect;
    }
}
