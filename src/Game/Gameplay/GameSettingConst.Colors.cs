namespace Quillmoor;

/// <summary>Colours of the blocks. The build checks that each has its images and effects.</summary>
public static partial class GameSettingConst
{
    public const int BlockColorStart = 1;

    /// <summary>Colours of texts and trails, by the colour number of the block. Entry 0 means no block.</summary>
    public static readonly SKColor[] BlockColors =
        [SKColors.White, new(0x62, 0xa6, 0xfc), new(0x5e, 0xff, 0x7b), new(0xff, 0xcc, 0x0f), new(0xbc, 0x2a, 0xff), new(0xff, 0x2f, 0x61)];

    public static int BlockColorCount => BlockColors.Length - 1;

    public static int BlockColorEnd => BlockColorStart + BlockColorCount;
}
