namespace Quillmoor;

/// <summary>A red dot on the screen: its condition, how it is shown and which event updates it.</summary>
public sealed class RedSpotData
{
    public Func<bool>? Condition { get; init; }

    public Action<bool>? Show { get; set; }

    /// <summary>Adds the listener that updates the dot.</summary>
    public Action<Action>? Subscribe { get; init; }

    public Action<Action>? Unsubscribe { get; init; }
}

/// <summary>Updates the red dots of open screens.</summary>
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

    /// <summary>Adds a red dot that is updated by a message.</summary>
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

    /// <summary>Shows an existing red dot in another place too.</summary>
    public void AddRedSpotShow(int id, Action<bool> show)
    {
        if (spots.TryGetValue(id, out var spot))
            spot.Data.Show += show;
    }
}
