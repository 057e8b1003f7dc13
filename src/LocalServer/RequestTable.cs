/*
 * Maps the name of each request to its handler and runs one request for each incoming text. The
 * constructor lets each group of requests register itself, where the body type gives the name and
 * booked requests get a check against repetition. Handle opens a batch and parses the text, then
 * Answer checks the type and the login before it invokes the handler. The result goes through the
 * call's Complete, while failures are posted to the server directly.
 */
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The handlers of all requests. A handler receives the body of the request and returns the body of the answer.</summary>
internal sealed class RequestTable
{
    /// <summary>Requests that the server accepts and ignores. Every other request needs a handler.</summary>
    private static readonly HashSet<string> Ignored =
    [
        nameof(C2S_ad_event), nameof(C2S_add_counter), nameof(C2S_adwords), nameof(C2S_app_promo_task), nameof(C2S_create_order),
        nameof(C2S_daily_sign_in), nameof(C2S_free_chest), nameof(C2S_game_finish), nameof(C2S_get_counter), nameof(C2S_get_counter_list),
        nameof(C2S_get_order), nameof(C2S_get_preference), nameof(C2S_lucky_spin), nameof(C2S_pay_activity_people_count),
        nameof(C2S_ranking_v2), nameof(C2S_reward), nameof(C2S_reward_control), nameof(C2S_update_order_state),
        nameof(C2S_update_pay_activity_stats), nameof(C2S_user_event), nameof(C2S_user_status), nameof(C2S_verify_token),
    ];

    /// <summary>
    /// Keyed by the full request name, such as C2S_heartbeat. Registering a name twice throws, so
    /// the groups must not overlap.
    /// </summary>
    private readonly Dictionary<string, Func<Call, JsonElement?, object?>> handlers = [];

    public RequestTable()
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

    /// <summary>Adds a handler. The type of the body determines the request.</summary>
    public void Add<TBody>(Func<Call, TBody, object?> handler) where TBody : class, new()
    {
        if (typeof(TBody).IsAssignableTo(typeof(BookedData)))
            throw new ArgumentException($"{NameOf<TBody>()} pays or charges something, so it needs AddBooked.");
        Add(NameOf<TBody>(), handler);
    }

    /// <summary>
    /// Skips the check for booked bodies, which lets AddBooked register its wrapped handler here.
    /// </summary>
    public void Add<TBody>(string request, Func<Call, TBody, object?> handler) where TBody : class, new() =>
        handlers.Add(request, (call, body) => handler(call, Read<TBody>(body)));

    /// <summary>Adds a handler for a request that pays something or charges a price. A repeated request is not processed again.</summary>
    /// <param name="book">Changes the player's data.</param>
    /// <param name="answer">Returns the body of the answer. It also runs for a repeated request, whose first answer was lost.</param>
    public void AddBooked<TBody>(Action<Call, TBody> book, Func<Call, TBody, object?>? answer = null) where TBody : BookedData, new()
    {
        if (AnswerTo(NameOf<TBody>()) == null)
            throw new ArgumentException($"{NameOf<TBody>()} has no answer. A game would repeat the request forever.");
        Add<TBody>(NameOf<TBody>(), (call, data) =>
        {
            // If book throws a Refusal, no answer body is built and the refusal is sent instead.
            if (!call.IsRepeated(data.detail))
                book(call, data);
            return answer?.Invoke(call, data);
        });
    }

    public void Handle(GameServer server, ClientSession session, ReadOnlyMemory<byte> text)
    {
        using var batch = server.BeginBatch();
        try
        {
            // The body passed on is a view into this document, so a handler must not keep the
            // element after Handle returns.
            using var document = JsonDocument.Parse(text);
            var message = document.RootElement;
            // A missing id counts as 0. A root that is not an object, an id that is not an integer
            // or a missing type throws, and the text is dropped below.
            var id = message.TryGetProperty("id", out var number) ? number.GetInt64() : 0;
            var request = message.GetProperty("type").GetString()!;
            Answer(server, session, id, request, message.TryGetProperty("data", out var body) ? body : null);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            session.Report($"Dropped a text of {text.Length} bytes that is not a message");
        }
    }

    private void Answer(GameServer server, ClientSession session, long id, string request, JsonElement? body)
    {
        // The prefix check comes first because the code below cuts off four characters to name the
        // answer: C2S_heartbeat becomes S2C_heartbeat.
        if (!request.StartsWith("C2S_", StringComparison.Ordinal) || ProtoRegistry.Find(request) == null)
        {
            session.Report("Dropped a message of an unknown type");
            server.Post(new OutgoingMessage(session, new Answer(id, "S2C_except", null, null), IsAwaited: true));
            return;
        }
        if (session.Player == null && request is not ("C2S_heartbeat" or "C2S_reg_login"))
        {
            server.Post(new OutgoingMessage(session, new Answer(id, "S2C_unlogined", null, null), IsAwaited: true));
            return;
        }
        var call = new Call(server, session, session.Player?.Uid, request);
        Answer Reply(string? error, object? data) => new(id, "S2C_" + request[4..], error, data);
        var isAwaited = AnswerTo(request) != null;
        // Prepared for an unexpected exception or a missing handler. Only a thrown Refusal
        // replaces it.
        var failure = Reply(server.Settings.Errors.Server, null) with { code = RefusalCode.ServerFault };
        try
        {
            var handler = handlers.GetValueOrDefault(request);
            if (handler != null || Ignored.Contains(request))
            {
                // Ignored requests and handlers that return null give an empty object. A returned
                // Refusal still reaches Complete, whereas a thrown one skips it.
                var data = handler?.Invoke(call, body) ?? new JsonObject();
                var answer = data is Refusal refusal ? Reply(refusal.Message, refusal.Details) : Reply(null, data);
                call.Complete(isAwaited ? answer : null);
                return;
            }
            session.Report($"{request} is refused, because it has no handler");
        }
        catch (Refusal refusal)
        {
            failure = Reply(refusal.Message, refusal.Details);
        }
        catch (Exception error)
        {
            server.Failed(request, error, session.Report);
        }
        // Reached only if the request was not completed. A request without an answer type fails
        // without a message to the game.
        if (isAwaited)
            server.Post(new OutgoingMessage(session, failure, IsAwaited: true));
    }

    private static Type? AnswerTo(string request) => ProtoRegistry.Find("S2C_" + request[4..]);

    /// <summary>
    /// Cuts the suffix from the type name, so C2S_push_data gives C2S_push. Body types must
    /// therefore end in _data.
    /// </summary>
    private static string NameOf<TBody>() => typeof(TBody).Name[..^"_data".Length];

    /// <summary>
    /// Handlers get an empty body instead of null if the data is missing or is a JSON null. This
    /// runs inside the try block of Answer, so a failed conversion counts as a failed request, not
    /// as a dropped text.
    /// </summary>
    private static TBody Read<TBody>(JsonElement? body) where TBody : class, new() =>
        (body is { } given ? JsonUtil.FromJson<TBody>(JsonMarshal.GetRawUtf8Value(given)) : null) ?? new TBody();
}
