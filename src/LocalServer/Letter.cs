using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The envelope of everything the server says.</summary>
internal sealed record Answer(long id, string type, string? err, object? data, string? code = null);

/// <summary>A text that goes out once everything it tells of is on the disk.</summary>
internal sealed record Letter(ClientSession To, Answer Answer, bool IsAwaited)
{
    public string Text { get; } = JsonUtil.ToJson(Answer);

    /// <summary>What goes out when the changes could not be written. A heartbeat tells of none and must not fail.</summary>
    public Letter? AfterFailure(string error)
    {
        if (Answer.err != null || Answer.type == nameof(S2C_heartbeat))
            return this;
        return IsAwaited ? new Letter(To, Answer with { err = error, data = null, code = RefusalCode.ServerFault }, IsAwaited) : null;
    }
}
