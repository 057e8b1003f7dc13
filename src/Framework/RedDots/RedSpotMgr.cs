namespace Quillmoor;

/// <summary>A red dot: when it is lit, how it is shown, and what makes it look again.</summary>
public sealed class RedSpotData
{
    public Func<bool>? Condition { get; init; }

    public Action<bool>? Show { get; set; }

    /// <summary>Takes the listener that looks again.</summary>
    public Action<Action>? Subscribe { get; init; }

    public Action<Action>? Unsubscribe { get; init; }
}

/// <summary>Keeps red dots up to date while their screens are open.</summary>
public sealed class RedSpotMgr : BaseMgr<RedSpotMgr>
{
    private readonly Dictionary<int, (RedSpotData Data, Action Listener)> spots = [];
    private int counter;

    public int AddRedSpot(RedSpotData data)
    {
        var listener = () =>
        {
            if (data is { Condition: { } condition, Show: { } show })
                show(condition());
        };
        spots[++counter] = (data, listener);
        data.Subscribe?.Invoke(listener);
        listener();
        return counter;
    }

    /// <summary>A dot that looks again whenever a message of the screens comes.</summary>
    public int AddRedSpot(Msg changed, Func<bool> condition, Action<bool> show) => AddRedSpot(new RedSpotData
    {
        Condition = condition,
        Show = show,
        Subscribe = look => UICtrlDispatcher.Instance.AddListener(changed, look),
        Unsubscribe = look => UICtrlDispatcher.Instance.RemoveListener(changed, look),
    });

    public void RemoveRedSpot(int id)
    {
        if (spots.Remove(id, out var spot))
            spot.Data.Unsubscribe?.Invoke(spot.Listener);
    }

    /// <summary>Shows the same dot in a second place.</summary>
    public void AddRedSpotShow(int id, Action<bool> show)
    {
        if (spots.TryGetValue(id, out var spot))
            spot.Data.Show += show;
    }
}
