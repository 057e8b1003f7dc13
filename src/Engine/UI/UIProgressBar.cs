/*
 * Fits the child "bar" and the text of the child "title" to the place of the value between minimum
 * and maximum. OnBuilt finds both children and measures the room beside the bar; until then both
 * are null and Show changes nothing. Later changes of value, limits or size end in Show, which
 * works everything out anew.
 */
using System.Globalization;

namespace Quillmoor.Engine;

/// <summary>Shows a value as a bar.</summary>
public class UIProgressBar : UIComponent
{
    private double value = 50, min, max = 100;
    private UIObject? bar;
    private UIText? title;
    private float room;
    private Tween? running;

    public double Value { get => value; set => Set(ref this.value, value); }

    public double Min { get => min; set => Set(ref min, value); }

    public double Max { get => max; set => Set(ref max, value); }

    /// <summary>Animates the bar to a new value.</summary>
    public Tween TweenValue(double end, double seconds)
    {
        running?.Kill();
        return running = Run.Tweens.To(() => (float)Value, now => Value = now, (float)end, seconds).For(this).IgnoreTimeScale();
    }

    internal override void OnBuilt()
    {
        (bar, title) = (GetChild("bar"), GetChild("title") as UIText);
        // The margin that remains beside a full bar: a width of 200 with a bar of 190 leaves 10,
        // so at a width of 300 a full bar is 290.
        room = Width - (bar?.Width ?? 0);
        Show();
    }

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        base.OnSizeChanged(oldSize);
        Show();
    }

    private void Set(ref double place, double now)
    {
        // Without "base" the call would bind to this same method and recurse without end.
        if (base.Set(ref place, now))
            Show();
    }

    private void Show()
    {
        // An empty or reversed range counts as 0 instead of dividing by zero.
        var part = max > min ? Math.Clamp((value - min) / (max - min), 0, 1) : 0;
        if (bar != null)
        {
            // A bar that is narrower than its rounded ends would look like a thin line.
            bar.Width = Math.Min(Width - room, Math.Max(bar.Height, (float)((Width - room) * part)));
            bar.Visible = part > 0;
        }
        if (title == null)
            return;
        // Rounded down, so a part of 0.999 reads 99 and 100 appears only when the bar is full.
        var percent = Math.Floor(part * 100).ToString("0", CultureInfo.InvariantCulture);
        if (title.Text.Contains('{'))
            title.SetVar("value", Whole(value)).SetVar("max", Whole(max)).SetVar("percent", percent);
        else
            title.SetText(percent + "%");

        static string Whole(double number) => Math.Floor(number).ToString("0", CultureInfo.InvariantCulture);
    }
}
