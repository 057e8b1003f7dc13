namespace Quillmoor;

/// <summary>The colours of the console.</summary>
internal static class ConsolePalette
{
    public static readonly SKColor Window = new(0x19, 0x1e, 0x28, 0xfa);
    public static readonly SKColor Edge = new(0x4a, 0x58, 0x74);

    /// <summary>Background of input fields and lists.</summary>
    public static readonly SKColor Sunken = new(0x10, 0x14, 0x1c);

    /// <summary>Colour of active and draggable parts.</summary>
    public static readonly SKColor Accent = new(0x5b, 0x9b, 0xff);
}
