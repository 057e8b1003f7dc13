using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The envelope of all messages from the server.</summary>
internal sealed record Answer(long id, string type, string? err, object? data, string? code = null);

/// <summary>A message that is sent when the changes of its batch are on the disk.</summary>
/// <param name="IsAwaited">True for the answer to a request, false for a notification.</param>
internal sealed record OutgoingMessage(ClientSession To, Answer Answer, bool IsAwaited)
{
    public string Text { get; } = JsonUtil.ToJson(Answer);

    /// <summary>
    /// Returns the message to send if saving failed: an error for a request, null for a notification. Errors and heartbeats are sent as
    /// they are, because they report no saved change.
    /// </summary>
    public OutgoingMessage? AfterFailure(string error)
    {
        if (Answer.err != null || Answer.type == nameof(S2C_heartbeat))
            return this;
        return IsAwaited ? new OutgoingMessage(To, Answer with { err = error, data = null, code = RefusalCode.ServerFault }, IsAwaited) : null;
    }
}
