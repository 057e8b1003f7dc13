/*
 * Edits a number that is kept outside: get reads it and set writes it. Refresh draws knob and text
 * from it and, while a button is held, also adds one step per call, so the speed depends on how
 * often Refresh runs. A touch on the track writes a value at once, and the knob follows at the
 * next Refresh.
 */
namespace Quillmoor;

/// <summary>A slider with a name, a value and two buttons. The value changes while a button is held.</summary>
public sealed class ConsoleSlider : UIComponent, IConsolePart
{
    private const float NameWidth = 60;
    private const float ButtonWidth = 30;
    private const float ValueWidth = 70;
    private readonly UIGraph knob = new() { Fill = ConsolePalette.Accent, Radius = 4, Size = new Vector2(10, 20), Y = 5 };
    private readonly UIComponent track = new();
    private readonly ConsoleText value = new();
    private readonly Func<double> get;
    private readonly Action<double> set;
    private readonly double min, max, step;
    /// <summary>
    /// Change per Refresh: -step or step while a button is held, otherwise 0.
    /// </summary>
    private double held;

    public ConsoleSlider(string name, float width, double min, double max, double step, Func<double> get, Action<double> set)
    {
        (this.get, this.set, this.min, this.max, this.step) = (get, set, min, max, step);
        SetSize(width, ConsoleButton.UsualHeight);
        AddChild(new ConsoleText(name) { Y = 6 });
        AddHoldButton("-", NameWidth, -step);
        AddHoldButton("+", width - ValueWidth - ButtonWidth, step);
        track.Position = new Vector2(NameWidth + ButtonWidth + ConsoleText.Gap, 0);
        // Fills the space between the buttons: a slider 300 wide has a track from 95 with a width
        // of 100.
        track.Size = new Vector2(width - ValueWidth - ButtonWidth - ConsoleText.Gap - track.X, Height);
        track.AddChild(new UIGraph { Fill = ConsolePalette.Sunken, Radius = 3, Size = new Vector2(track.Width, 6), Y = 12 });
        track.AddChild(knob);
        track.TouchBegan += Follow;
        track.TouchMoved += Follow;
        AddChild(track);
        value.Position = new Vector2(width - ValueWidth + 8, 6);
        AddChild(value);
        Refresh();
    }

    public void Refresh()
    {
        var now = Math.Clamp(get() + held, min, max);
        // Also writes without a held button if the outside value lies beyond min or max, which
        // brings it back into the range.
        if (now != get())
            set(now);
        // The lower bound avoids a division by zero if min equals max; the knob then stays at the
        // left.
        knob.X = (float)((now - min) / Math.Max(1e-6, max - min)) * (track.Width - knob.Width);
        value.SetText(now.ToString("0.##", CultureInfo.InvariantCulture));
    }

    private void AddHoldButton(string text, float x, double change)
    {
        var button = new ConsoleButton(text, ButtonWidth) { X = x };
        button.TouchBegan += _ => held = change;
        button.TouchEnded += _ => held = 0;
        // A cancelled touch has to reset the change too, or the value would run on.
        button.TouchCancelled += () => held = 0;
        AddChild(button);
    }

    private void Follow(UIEvent touch)
    {
        touch.IsCaptured = true;
        // Subtracting half a knob puts its middle under the touch. With a track of 200 and a knob
        // of 10, x = 100 gives 95 / 190 = 0.5.
        var part = (track.RootToLocal(touch.Position).X - knob.Width / 2) / (track.Width - knob.Width);
        set(Math.Round((min + (max - min) * Math.Clamp(part, 0, 1)) / step) * step);
        // Stops the touch, so that the page does not scroll.
        touch.IsStopped = true;
    }
}
