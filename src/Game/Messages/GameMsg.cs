namespace Quillmoor;

/// <summary>Messages of the board, on <see cref="GameDispatcher"/>.</summary>
public static class GameMsg
{
    public const uint PlayEffect = 130001;
    public const uint PropSelected = 130002;
    public const uint CellChosen = 130003;
    public const uint PropUsed = 130004;
    public const uint PropCancelled = 130005;
    public const uint CellClick = 130006;
    public const uint GoNextLevel = 130007;
    public const uint GoRevival = 130008;
    public const uint GoRestart = 130009;
    public const uint EliminateStart = 130010;
    public const uint EliminateEnd = 130011;
    public const uint RestartHint = 130012;
    public const uint GoldEliminated = 130013;
    public const uint ChestEliminated = 130014;
    public const uint LevelOpening = 130015;
    public const uint PPKEliminated = 130016;
    public const uint CheckMoves = 130017;
    public const uint GoGame = 130018;

    public const uint CantEliminate = 139006;
    public const uint BlockScoreShow = 139010;
    public const uint GroupScoreShow = 139011;
}
