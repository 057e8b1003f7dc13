using Xunit;

namespace Quillmoor.Tests;

public sealed class ChangeQueueTests
{
    /// <summary>Changes, sends and answers happen in random order. The connection is lost before a message arrives or before its answer does.</summary>
    [Fact]
    public void The_last_value_of_a_field_is_on_the_server_or_unconfirmed()
    {
        var random = new Random(1);
        var queue = new ChangeQueue();
        Dictionary<string, object?> game = [], server = [];
        var (sent, answers) = (new Queue<Dictionary<string, object?>>(), 0);
        for (var step = 0; step < 5000; step++)
        {
            var field = "abc"[random.Next(3)].ToString();
            switch (random.Next(8))
            {
                case 0:
                    queue.Add(field, game[field] = step);
                    break;
                case 1:
                    queue.AddSoon(field, game[field] = step);
                    break;
                case 2:
                    queue.TakeSoon();
                    break;
                case 3:
                    queue.TakeLater();
                    break;
                case 4:
                    Send();
                    break;
                case 5:
                    Receive();
                    break;
                case 6:
                    Answer();
                    break;
                case 7 when random.Next(5) == 0:
                    (sent, answers) = ([], 0);
                    queue.TakeBack();
                    break;
            }
            foreach (var (name, value) in game)
                Assert.Equal((step, value), (step, Equals(server.GetValueOrDefault(name), value) ? value : queue.Unconfirmed.GetValueOrDefault(name)));
        }
        _ = queue.TakeSoon() | queue.TakeLater();
        Send();
        while (sent.Count > 0 || answers > 0)
        {
            Receive();
            Answer();
        }
        Assert.Equal(game, server);
        Assert.Empty(queue.Unconfirmed);

        void Send()
        {
            sent.Enqueue(new(queue.Pending));
            queue.NoteSent();
        }

        void Receive()
        {
            if (!sent.TryDequeue(out var message))
                return;
            foreach (var (name, value) in message)
                server[name] = value;
            answers++;
        }

        void Answer()
        {
            if (answers == 0)
                return;
            answers--;
            queue.NoteAnswer();
        }
    }
}
