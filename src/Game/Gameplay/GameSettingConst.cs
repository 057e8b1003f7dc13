namespace Quillmoor;

/// <summary>The measures of the board.</summary>
public static class GameSettingConst
{
    public const int LevelSize = LevelData.Size;
    public const float BlockUnitSize = 0.715f;
    public const int BlockColorStart = 1;
    public const int BlockColorCount = 5;
    public const int BlockStartAniOffset = 10;
    public const int BlockStartAniSpeed = 15;
    public static readonly int[] NewDiffConfig = [1, 2, 3, 3, 4];
}
