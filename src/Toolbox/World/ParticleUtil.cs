namespace Quillmoor;

/// <summary>Controls all active particle renderers of an object and its descendants.</summary>
public static class ParticleUtil
{
    public static void PlayAll(SceneObject item) => Each(item, static particles => particles.Play());

    public static void StopAll(SceneObject item) => Each(item, static particles =>
    {
        particles.Clear();
        particles.Stop();
    });

    private static void Each(SceneObject item, Action<ParticleRenderer> call)
    {
        foreach (var particles in item.GetAll<ParticleRenderer>(onlyActive: true))
            call(particles);
    }
}
