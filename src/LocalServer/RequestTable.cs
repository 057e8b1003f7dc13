using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Which rule answers which request. Each takes the request's body and gives that of the answer.</summary>
internal sealed class RequestTable
{
    private static readonly RequestTable Rows = new();

    private readonly Dictionary<string, Func<Call, JsonElement?, object?>> rules = [];

    private RequestTable()
    {
        SessionRequests.AddTo(this);
        PreferenceRequests.AddTo(this);
        BalanceRequests.AddTo(this);
        CheckInRequests.AddTo(this);
        RaffleRequests.AddTo(this);
        RedeemRequests.AddTo(this);
        InviteRequests.AddTo(this);
        TrialRequests.AddTo(this);
        TimerRequests.AddTo(this);
        PurchaseRequests.AddTo(this);
    }

    /// <summary>The request is named after its body.</summary>
    public void Add<TBody>(Func<Call, TBody, object?> rule) where TBody : class, new() => Add(typeof(TBody).Name[..^"_data".Length], rule);

    public void Add<TBody>(string request, Func<Call, TBody, object?> rule) where TBody : class, new() =>
        rules.Add(request, (call, body) => rule(call, Read<TBody>(body)));

    public static void Handle(GameServer server, ClientSession session, ReadOnlyMemory<byte> text)
    {
        using var batch = server.BeginBatch();
        try
        {
            using var document = JsonDocument.Parse(text);
            var message = document.RootElement;
            var id = message.TryGetProperty("id", out var number) ? number.GetInt64() : 0;
            var request = message.GetProperty("type").GetString()!;
            Rows.Answer(server, session, id, request, message.TryGetProperty("data", out var body) ? body : null);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            session.Report($"Dropped a text of {text.Length} bytes that is no message");
        }
    }

    private void Answer(GameServer server, ClientSession session, long id, string request, JsonElement? body)
    {
        if (!request.StartsWith("C2S_", StringComparison.Ordinal) || ProtoRegistry.Find(request) == null)
        {
            session.Report("Somebody sent a message that the server does not know");
            server.Post(new Letter(session, new Answer(id, "S2C_except", null, null), IsAwaited: true));
            return;
        }
        if (session.Player == null && request is not ("C2S_heartbeat" or "C2S_reg_login"))
        {
            server.Post(new Letter(session, new Answer(id, "S2C_unlogined", null, null), IsAwaited: true));
            return;
        }
        var call = new Call(server, session, session.Player?.Uid, request);
        Answer Reply(string? error, object? data) => new(id, "S2C_" + request[4..], error, data);
        var isAwaited = ProtoRegistry.Find("S2C_" + request[4..]) != null;
        Answer failure;
        try
        {
            var data = rules.GetValueOrDefault(request)?.Invoke(call, body) ?? new JsonObject();
            var answer = data is Refusal refusal ? Reply(refusal.Message, refusal.Details) : Reply(null, data);
            call.Keep(isAwaited ? answer : null);
            return;
        }
        catch (Refusal refusal)
        {
            failure = Reply(refusal.Message, refusal.Details);
        }
        catch (Exception error)
        {
            server.Failed(request, error, session.Report);
            failure = Reply(server.Settings.Errors.Server, null);
        }
        if (isAwaited)
            server.Post(new Letter(session, failure, IsAwaited: true));
    }

    private static TBody Read<TBody>(JsonElement? body) where TBody : class, new() =>
        (body is { } given ? JsonUtil.FromJson<TBody>(JsonMarshal.GetRawUtf8Value(given)) : null) ?? new TBody();
}
