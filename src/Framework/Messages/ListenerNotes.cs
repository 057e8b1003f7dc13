namespace Quillmoor;

/// <summary>What somebody listens to, noted while it adds its listeners, so that nobody has to take them back one by one.</summary>
public sealed class ListenerNotes
{
    private readonly List<Action> removals = [];

    /// <summary>Runs a step and notes every listener that it adds.</summary>
    public void Take(Action addListeners)
    {
        var slot = GameRun.Current.Single<Slot>();
        var outer = slot.Notes;
        slot.Notes = this;
        try
        {
            addListeners();
        }
        finally
        {
            slot.Notes = outer;
        }
    }

    public void RemoveAll()
    {
        foreach (var remove in removals)
            remove();
        removals.Clear();
    }

    public static void Add(Action removal) => GameRun.Current.FindSingle<Slot>()?.Notes?.removals.Add(removal);

    private sealed class Slot
    {
        public ListenerNotes? Notes { get; set; }
    }
}
