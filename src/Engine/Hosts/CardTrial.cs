namespace Quillmoor.Engine;

/// <summary>
/// Notes in the home folder that a graphics card is being tried. A driver that ends the program leaves the note behind, and the next
/// starts do without the card for some days, until there may be a newer driver.
/// </summary>
internal sealed class CardTrial
{
    private const int FramesToPass = 60;
    private static readonly TimeSpan Caution = TimeSpan.FromDays(7);
    private readonly string note;
    private int frames;

    public CardTrial(string homeFolder, DateTimeOffset now)
    {
        note = Path.Combine(homeFolder, "card.trial");
        HasFailed = File.Exists(note) && now - File.GetLastWriteTimeUtc(note) < Caution;
    }

    public bool HasFailed { get; }

    public void Begin() => Try(() => File.WriteAllText(note, ""));

    /// <summary>A driver that has drawn for a second can be trusted.</summary>
    public void CountFrame()
    {
        if (++frames == FramesToPass)
            End();
    }

    public void End() => Try(() => File.Delete(note));

    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A disk that takes nothing is no reason to do without the card.
        }
    }
}
