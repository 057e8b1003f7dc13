/*
 * Stacks lines downwards: the adding methods end in AddLine, which puts a line at the running end
 * and extends the height. Parts with changing values are collected in one list, and Refresh passes
 * its call on to them. A line that changes its size only sets a flag, and Refresh then stacks the
 * lines again in one pass. The width has to be set before lines are added, because they wrap their
 * texts to it at once.
 */
namespace Quillmoor;

/// <summary>The content of a page, built line by line from top to bottom.</summary>
public sealed class ConsoleSheet : UIComponent, IConsolePart
{
    /// <summary>The text for unknown values.</summary>
    public const string Nothing = "Unavailable";

    private const float TitleWidth = 240;
    private static readonly SKColor Stripe = new(0xff, 0xff, 0xff, 0x0d);
    /// <summary>
    /// Also holds parts inside rows, because the plain component that forms a row does not pass
    /// Refresh on.
    /// </summary>
    private readonly List<IConsolePart> living = [];
    private float end;
    private int items;
    private bool isMoved;

    public ConsoleSheet(float width) => Width = width;

    public void Caption(string text)
    {
        // A caption at the very top gets no space above it.
        if (end > 0)
            Space(8);
        AddRow(new ConsoleText(text, isBold: true));
        // Restarts the stripes, so that the first item below a caption has one.
        items = 0;
    }

    public void Label(string text, SKColor? color = null)
    {
        var label = new ConsoleText(color: color);
        label.Wrap(text, Width - ConsoleText.Gap);
        AddRow(label);
    }

    /// <summary>Adds a name and a value that is updated in each frame.</summary>
    public void DrawItem(string title, Func<string> value) => AddLine(new Item(this, title, value));

    /// <summary>Adds a line with columns. A column with the width 0 gets the remaining space.</summary>
    public void Columns(bool isBold, SKColor? color, params ReadOnlySpan<(string Text, float Width)> cells)
    {
        var line = new UIComponent { Width = Width, Opaque = false };
        var taken = 0f;
        // The fixed widths are summed first, because the column with the width 0 can stand before
        // others. On a sheet 400 wide, columns of 100, 0 and 80 give the middle one 400 - 180 - 5
        // = 215.
        foreach (var cell in cells)
            taken += cell.Width;
        var x = ConsoleText.Gap;
        foreach (var (text, width) in cells)
        {
            var cell = new ConsoleText(isBold: isBold, color: color) { X = x };
            var room = width > 0 ? width : Width - taken - ConsoleText.Gap;
            cell.Wrap(text, room - ConsoleText.Gap);
            line.AddChild(cell);
            line.Height = Math.Max(line.Height, cell.Height);
            x += room;
        }
        AddLine(line);
    }

    /// <summary>Adds parts next to each other. Parts that do not fit start a new row.</summary>
    public void AddRow(params ReadOnlySpan<UIObject> parts)
    {
        var line = new UIComponent { Width = Width, Opaque = false };
        var (x, y, height) = (ConsoleText.Gap, 0f, 0f);
        foreach (var part in parts)
        {
            // A part at the start of a row stays there even if it is too wide, since a further row
            // would give it no more room.
            if (x > ConsoleText.Gap && x + part.Width > Width)
                (x, y, height) = (ConsoleText.Gap, y + height + ConsoleText.Gap, 0);
            part.Position = new Vector2(x, y);
            line.AddChild(part);
            x += part.Width + ConsoleText.Gap;
            height = Math.Max(height, part.Height);
            // The new height of the line in turn raises SizeChanged, where the handler from
            // AddLine marks the sheet for stacking.
            part.SizeChanged += () => line.Height = line.Children.Max(static child => child.Y + child.Height);
            if (part is IConsolePart living)
                this.living.Add(living);
        }
        line.Height = y + height;
        AddLine(line, hasStripe: false);
        Space(ConsoleText.Gap);
    }

    public void Space(float height) => AddLine(new UIComponent { Size = new Vector2(Width, height), Opaque = false }, hasStripe: false);

    public void Refresh()
    {
        foreach (var part in living)
            part.Refresh();
        // Comes after the loop, because the parts set the flag while they refresh. Their lines
        // then move in the same call.
        if (!isMoved)
            return;
        (isMoved, end) = (false, 0);
        foreach (var line in Children)
            (line.Y, end) = (end, end + line.Height);
        Height = end;
    }

    private void AddLine(UIComponent line, bool hasStripe = true)
    {
        // The counter rises only for lines that may have a stripe, so spaces and rows do not
        // disturb the alternation: 0, 2 and 4 get one, 1 and 3 do not.
        if (hasStripe && items++ % 2 == 0)
        {
            var stripe = new UIGraph { Fill = Stripe, Size = line.Size };
            line.SizeChanged += () => stripe.Size = line.Size;
            // Index 0 puts the stripe behind the line's texts.
            line.AddChildAt(stripe, 0);
        }
        line.Y = end;
        end += line.Height;
        Height = end;
        line.SizeChanged += () => isMoved = true;
        AddChild(line);
        if (line is IConsolePart part)
            living.Add(part);
    }

    private sealed class Item : UIComponent, IConsolePart
    {
        private readonly ConsoleText text = new();
        private readonly Func<string> value;
        private readonly float room, minHeight;

        public Item(ConsoleSheet sheet, string title, Func<string> value)
        {
            this.value = value;
            Opaque = false;
            var name = new ConsoleText(color: ConsoleText.Dim) { X = ConsoleText.Gap };
            // On a sheet 300 wide the name takes min(240, 180) = 180, which leaves 300 - 180 - 5 =
            // 115 for the value.
            var titleWidth = Math.Min(TitleWidth, sheet.Width * 0.6f);
            name.Wrap(title, titleWidth - ConsoleText.Gap * 2);
            text.X = titleWidth;
            (room, minHeight) = (sheet.Width - titleWidth - ConsoleText.Gap, name.Height);
            AddChild(name);
            AddChild(text);
            Width = sheet.Width;
            // Gives the item its height before AddLine reads it to place the next line.
            Refresh();
        }

        public void Refresh()
        {
            var now = value();
            text.Color = now == Nothing ? ConsoleText.Dim : ConsoleText.Plain;
            text.Wrap(now, room);
            // A short value must not cut the line below the height of a wrapped name.
            Height = Math.Max(minHeight, text.Height);
        }
    }
}
