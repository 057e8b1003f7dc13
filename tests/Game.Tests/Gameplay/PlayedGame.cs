using Quillmoor.Engine;
using Quillmoor.Headless;

namespace Quillmoor.Tests;

/// <summary>A game in its first level with a board of the test's own, drawn as rows from the top; a dot is an empty cell.</summary>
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

    /// <summary>The board as it stands, in the form in which it is put.</summary>
    public static string[] Board =>
    [
        .. Enumerable.Range(0, LevelData.Size).Reverse()
            .Select(static y => string.Concat(Enumerable.Range(0, LevelData.Size).Select(x => World.LevelEntity.GetBlock((x, y)).Color)).Replace('0', '.').TrimEnd('.'))
            .SkipWhile(static row => row.Length == 0),
    ];

    /// <summary>The effects that sound now.</summary>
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

    /// <summary>Touches a block where the player sees it.</summary>
    public void Touch(int x, int y)
    {
        var at = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition((x, y)));
        Game.Host.Click(at.X, at.Y);
    }

    /// <summary>Touches a block and waits until the board rests.</summary>
    public void Tap(int x, int y)
    {
        Touch(x, y);
        Game.Host.AdvanceUntil(static () => World.IsAtRest);
        Game.Advance(0.1);
    }

    public void Dispose() => Game.Dispose();
}
