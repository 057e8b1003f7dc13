namespace Quillmoor;

/// <summary>Queue of broadcasts, sorted by priority.</summary>
public sealed class BroadcastModel : BaseModel
{
    private const string CheckIn = "Check In";
    private readonly List<S2C_broadcast_data> queue = [];

    public bool IsEmpty => queue.Count == 0;

    public void Enqueue(S2C_broadcast_data message)
    {
        var index = queue.FindIndex(waiting => waiting.pri < message.pri);
        queue.Insert(index < 0 ? queue.Count : index, message);
    }

    public string? DequeueText()
    {
        if (IsEmpty)
            return null;
        var message = queue[0];
        queue.RemoveAt(0);
        return FormatText(message.msg?.def ?? "");
    }

    /// <summary>Translates a message. "Check In/name" becomes a congratulation for this player.</summary>
    public static string FormatText(string text) => text.Split('/') is [CheckIn, var name, ..]
        ? LangueText.GetText("Congratulations on {0} get 18000 coins").Replace("{0}", name)
        : LangueText.Translate(text);
}
