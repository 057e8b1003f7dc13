namespace Quillmoor;

/// <summary>Queues changed fields for the server. A field that changes several times before the next message is sent once, with its last value.</summary>
internal sealed class ChangeQueue
{
    private readonly Dictionary<string, object?> soon = [];
    private readonly Dictionary<string, object?> later = [];
    private readonly Dictionary<string, object?> unanswered = [];
    private int answersDue;

    /// <summary>The fields of the next message. They stay until the connection has accepted it.</summary>
    public Dictionary<string, object?> Pending { get; } = [];

    /// <summary>Fields that the server may not have yet.</summary>
    public IReadOnlyDictionary<string, object?> Unconfirmed
    {
        get
        {
            var all = new Dictionary<string, object?>(unanswered);
            foreach (var (key, value) in Pending.Concat(later).Concat(soon))
                all[key] = value;
            return all;
        }
    }

    /// <summary>Call this when the connection has accepted the message. The message may still get lost.</summary>
    public void NoteSent()
    {
        answersDue++;
        Move(Pending, unanswered);
    }

    /// <summary>Returns the fields that the server has stored, or null if more answers are due.</summary>
    public IReadOnlyDictionary<string, object?>? NoteAnswer()
    {
        if (answersDue == 0 || --answersDue > 0)
            return null;
        var stored = new Dictionary<string, object?>(unanswered);
        unanswered.Clear();
        return stored;
    }

    /// <summary>Queues unanswered fields again, because their answers are lost. Fields that have changed since keep the new value.</summary>
    public void TakeBack()
    {
        answersDue = 0;
        foreach (var (key, value) in unanswered)
        {
            if (!soon.ContainsKey(key) && !Pending.ContainsKey(key))
                later.TryAdd(key, value);
        }
        unanswered.Clear();
    }

    public void Add(string key, object? value)
    {
        if (soon.ContainsKey(key))
            soon[key] = value;
        else
            later[key] = value;
    }

    public void AddSoon(string key, object? value)
    {
        later.Remove(key);
        soon[key] = value;
    }

    /// <summary>Moves the urgent fields into the next message. Returns false if there are none.</summary>
    public bool TakeSoon() => Move(soon, Pending);

    /// <summary>Moves all other fields into the next message. Returns false if there are none.</summary>
    public bool TakeLater() => Move(later, Pending);

    private static bool Move(Dictionary<string, object?> from, Dictionary<string, object?> to)
    {
        var isAny = from.Count > 0;
        foreach (var (key, value) in from)
            to[key] = value;
        from.Clear();
        return isAny;
    }
}
