namespace Quillmoor;

/// <summary>Changed fields on their way to the server. A field that changes again before it is sent goes out once, with its last value.</summary>
internal sealed class ChangeQueue
{
    private readonly Dictionary<string, object?> soon = [];
    private readonly Dictionary<string, object?> later = [];
    private readonly Dictionary<string, object?> unanswered = [];
    private int answersDue;

    /// <summary>What the next message carries. It stays until the message was accepted.</summary>
    public Dictionary<string, object?> Pending { get; } = [];

    /// <summary>What the server may not have yet.</summary>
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

    /// <summary>The connection has accepted the message, which may still get lost with it.</summary>
    public void NoteSent()
    {
        answersDue++;
        Move(Pending, unanswered);
    }

    /// <summary>True when the server has everything that was sent.</summary>
    public bool NoteAnswer()
    {
        if (answersDue == 0 || --answersDue > 0)
            return false;
        unanswered.Clear();
        return true;
    }

    /// <summary>No answer will come: what is not known to have arrived goes out again, unless it has changed since.</summary>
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

    public void TakeSoon() => Move(soon, Pending);

    public void TakeLater() => Move(later, Pending);

    private static void Move(Dictionary<string, object?> from, Dictionary<string, object?> to)
    {
        foreach (var (key, value) in from)
            to[key] = value;
        from.Clear();
    }
}
