/*
 * Declares the messages exchanged on the board, each with a fixed id and, where needed, the type
 * of its payload. MsgRegistry finds them by reflection under the table name "GameMsg", so field
 * names and ids both serve as lookup keys and must stay unique here. Several messages share a
 * payload type, so only the id tells them apart.
 */
namespace Quillmoor;

/// <summary>Messages of the board, on <see cref="GameDispatcher"/>.</summary>
public static class GameMsg
{
    public static readonly Msg<PlayEffectData> PlayEffect = new(130001);
    public static readonly Msg<int> PropSelected = new(130002);
    public static readonly Msg<(int X, int Y)> CellChosen = new(130003);
    public static readonly Msg PropUsed = new(130004);
    public static readonly Msg PropCancelled = new(130005);
    /// <summary>
    /// Has the same payload as CellChosen, so mixing up the two fields still compiles.
    /// </summary>
    public static readonly Msg<(int X, int Y)> CellClick = new(130006);
    public static readonly Msg GoNextLevel = new(130007);
    public static readonly Msg GoRevival = new(130008);
    public static readonly Msg GoRestart = new(130009);
    public static readonly Msg<int> EliminateStart = new(130010);
    public static readonly Msg<int> EliminateEnd = new(130011);
    public static readonly Msg RestartHint = new(130012);
    public static readonly Msg<BlockScoreInfo> GoldEliminated = new(130013);
    public static readonly Msg<BlockScoreInfo> ChestEliminated = new(130014);
    public static readonly Msg LevelOpening = new(130015);
    public static readonly Msg<BlockScoreInfo> PPKEliminated = new(130016);
    public static readonly Msg CheckMoves = new(130017);
    public static readonly Msg GoGame = new(130018);

    public static readonly Msg CantEliminate = new(139006);
    public static readonly Msg<BlockScoreInfo> BlockScoreShow = new(139010);
    public static readonly Msg<BlockScoreInfo> GroupScoreShow = new(139011);
}
