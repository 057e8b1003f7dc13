namespace Quillmoor;

/// <summary>Runs callbacks in each frame or fixed step, for classes that are not components. Priority 0 runs first, 9 last.</summary>
public sealed class TickMgr : BaseMonoMgr<TickMgr>
{
    private const int SlotCount = 10;
    private readonly List<Action> plain = [];
    private readonly List<Action>?[,] slots = new List<Action>?[3, SlotCount];

    /// <summary>Runs a callback in each frame, before all callbacks with a priority.</summary>
    public void Add(Action action) => plain.Add(action);

    public void Remove(Action action) => plain.Remove(action);

    public void Add(Action action, TickType tickType, int priority) => (SlotOf(tickType, priority) ??= ListPool<Action>.Get()).Add(action);

    public void Remove(Action action, TickType tickType, int priority)
    {
        ref var slot = ref SlotOf(tickType, priority);
        if (slot == null || !slot.Remove(action) || slot.Count > 0)
            return;
        ListPool<Action>.Release(slot);
        slot = null;
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < plain.Count; i++)
            plain[i]();
        Call(TickType.TickUpdate);
    }

    protected override void OnLateUpdate() => Call(TickType.LateTick);

    protected override void OnFixedUpdate() => Call(TickType.FixedTick);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        plain.Clear();
        Array.Clear(slots);
    }

    private ref List<Action>? SlotOf(TickType tickType, int priority) => ref slots[(int)tickType - 1, Math.Min(priority, SlotCount - 1)];

    private void Call(TickType tickType)
    {
        for (var priority = 0; priority < SlotCount; priority++)
        {
            // The slot is read again for each call, because an action may empty it, and its list then returns to the pool.
            for (var i = 0; SlotOf(tickType, priority) is { } actions && i < actions.Count; i++)
            {
                try
                {
                    actions[i]();
                }
                catch (Exception e)
                {
                    LogUtil.LogError(e);
                }
            }
        }
    }
}
