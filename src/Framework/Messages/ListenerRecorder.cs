namespace Quillmoor;

/// <summary>Records the listeners that a module or screen adds, so that all of them can be removed with one call.</summary>
public sealed class ListenerRecorder
{
    private readonly List<Action> removals = [];

    /// <summary>Runs a method and records every listener that it adds.</summary>
    public void Record(Action addListeners)
    {
        var slot = GameRun.Current.Single<Slot>();
        var outer = slot.Recorder;
        slot.Recorder = this;
        try
        {
            addListeners();
        }
        finally
        {
            slot.Recorder = outer;
        }
    }

    public void RemoveAll()
    {
        foreach (var remove in removals)
            remove();
        removals.Clear();
    }

    /// <summary>Adds the removal of a listener to the active recorder, if there is one.</summary>
    public static void Add(Action removal) => GameRun.Current.FindSingle<Slot>()?.Recorder?.removals.Add(removal);

    private sealed class Slot
    {
        public ListenerRecorder? Recorder { get; set; }
    }
}
