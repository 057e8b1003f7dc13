using Quillmoor.Engine;
using Quillmoor.Headless;

namespace Quillmoor.Tests;

/// <summary>A game in its first level. A test can set the board as rows of colour numbers, from the top. A dot is an empty cell.</summary>
internal sealed class PlayedGame : IDisposable
{
    public PlayedGame(params string[] rows) : this(new HeadlessGame(), rows)
    {
    }

    public PlayedGame(HeadlessGame game, params string[] rows)
    {
        Game = game.StartToBoard();
        Game.Advance(0.1);
        QMLocalDataCtrl.Instance.IsTipsPushed = true;
        if (rows.Length > 0)
            Put(rows);
    }

    public static GamePlayWorld World => GamePlayWorld.Current!;

    public HeadlessGame Game { get; }

    /// <summary>The current board in the same format.</summary>
    public static string[] Board =>
    [
        .. Enumerable.Range(0, LevelData.Size).Reverse()
            .Select(static y => string.Concat(Enumerable.Range(0, LevelData.Size).Select(x => World.LevelEntity.GetBlock((x, y)).Color)).Replace('0', '.').TrimEnd('.'))
            .SkipWhile(static row => row.Length == 0),
    ];

    /// <summary>Names of the sounds that are playing.</summary>
    public static IEnumerable<string> Sounds =>
        AudioMgr.Instance.Object.Find("DynamicEffectSources")!.GetAll<AudioSource>().Where(static source => source.IsPlaying).Select(static source => Path.GetFileName(source.Clip!.Name));

    public static void Put(params string[] rows)
    {
        foreach (var (x, y) in LevelEntity.Cells)
        {
            var sign = y < rows.Length && x < rows[^(y + 1)].Length ? rows[^(y + 1)][x] : '.';
            World.LevelEntity.PlaceBlock((x, y), sign == '.' ? 0 : sign - '0', BlockType.Normal);
        }
        World.LevelEntity.ShowBlocks();
    }

    /// <summary>Clicks a block at its position on the screen.</summary>
    public void Touch(int x, int y)
    {
        var at = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition((x, y)));
        Game.Host.Click(at.X, at.Y);
    }

    /// <summary>Clicks a block and waits until the board has settled.</summary>
    public void Tap(int x, int y)
    {
        Touch(x, y);
        Game.Host.AdvanceUntil(static () => World.IsAtRest);
        Game.Advance(0.1);
    }

    public void Dispose() => Game.Dispose();
}
