using System.Collections.Concurrent;
using System.Reflection;

namespace Quillmoor.Engine;

/// <summary>The components that override one of the given methods, in the order in which they were added.</summary>
internal sealed class CallList(params string[] hooks)
{
    private readonly ConcurrentDictionary<Type, bool> takesPart = new();
    private readonly List<Component> members = [];
    private bool calling;
    private bool hasDead;

    /// <summary>Skips components that were enabled in this frame and have not been started yet.</summary>
    public bool OnlyStarted { get; init; }

    public void Add(Component component)
    {
        if (takesPart.GetOrAdd(component.GetType(), Overrides))
            members.Add(component);
    }

    public void Call(Action<Component> call, GameRun run)
    {
        if (calling)
            return;
        calling = true;
        var count = members.Count;
        for (var i = 0; i < count; i++)
        {
            var component = members[i];
            if (!component.IsAlive)
            {
                hasDead = true;
                continue;
            }
            if (!component.IsActive || OnlyStarted && !component.Started)
                continue;
            try
            {
                call(component);
            }
            catch (Exception e)
            {
                run.Log.Exception(e, component.GetType().Name);
            }
        }
        calling = false;
        if (hasDead)
            RemoveDead();
        hasDead = false;
    }

    /// <summary>Removes destroyed components. Only needed if <see cref="Call"/> is rarely used.</summary>
    public void RemoveDead()
    {
        if (!calling)
            members.RemoveAll(static component => !component.IsAlive);
    }

    private bool Overrides(Type type) => hooks.Any(hook =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component));
}
