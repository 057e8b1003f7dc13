/*
 * Parses a fixed list of texts once; one that fails becomes white, so later indexes do not shift.
 */
namespace Quillmoor;

/// <summary>Text colours for all screens.</summary>
public static class ColorPalette
{
    public static readonly IReadOnlyList<SKColor> Colors =
    [
        .. new[] { "#FFFFFFFF", "#FFFFFF80", "#000000FF", "#ff4348", "#7dfc46", "#27bbe5FF" }
            .Select(static text => ColorConst.ParseHtml(text, out var color) ? color : SKColors.White),
    ];
}
