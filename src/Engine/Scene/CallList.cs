using System.Collections.Concurrent;
using System.Reflection;

namespace Quillmoor.Engine;

/// <summary>The components that take part in one call of the loop, in the order in which they were added.</summary>
internal sealed class CallList(params string[] hooks)
{
    private readonly ConcurrentDictionary<Type, bool> takesPart = new();
    private readonly List<Component> members = [];
    private bool calling;
    private bool hasDead;

    /// <summary>Leaves out components that were switched on in this frame and have not started yet.</summary>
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

    /// <summary>Lets go of destroyed components; needed only where calls are rare.</summary>
    public void RemoveDead()
    {
        if (!calling)
            members.RemoveAll(static component => !component.IsAlive);
    }

    private bool Overrides(Type type) => hooks.Any(hook =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component));
}
