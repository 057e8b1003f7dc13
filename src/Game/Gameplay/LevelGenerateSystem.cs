using System.Text.Json;

namespace Quillmoor;

/// <summary>Generates boards. Regions of one colour grow at random, and single blocks fill the gaps. The first levels use hand-made boards.</summary>
public sealed class LevelGenerateSystem : BaseECSSystem
{
    private const int LevelFiles = 5;
    private const int Size = GameSettingConst.LevelSize;

    private readonly GamePlayWorld world;
    private readonly List<LevelInfo> handMade;

    public LevelGenerateSystem(GamePlayWorld world) : base(world)
    {
        this.world = world;
        handMade = [.. LoadLevels()];
        MathUtil.Shuffle(handMade);
    }

    /// <summary>Replaces the board with a new one.</summary>
    public void GenerateLevel(int difficulty)
    {
        var level = QMLocalDataCtrl.Instance.CurLevel;
        var isHandMade = level <= Math.Clamp(QMAppCommonVOStatic.setCurLevel, 0, LevelFiles) && level < handMade.Count;
        var ground = new WalkGround();
        var walkers = isHandMade ? PlaceSeeds(ground, handMade[level - 1]) : GrowRegions(ground, difficulty);
        foreach (var walker in walkers)
            walker.Paint();
        FillGaps(ground.Colors);
        FillBoard(ground.Colors);
        if (QMLocalDataCtrl.Instance.HasBoardRewards)
            AddGoldBlocks();
    }

    /// <summary>Sets the colours of all blocks. If <paramref name="types"/> is null, all of them are normal blocks.</summary>
    public void FillBoard(int[][] colors, BlockType[][]? types = null)
    {
        foreach (var (x, y) in LevelEntity.Cells)
            world.LevelEntity.PlaceBlock((x, y), colors[x][y], types?[x][y] ?? BlockType.Normal);
    }

    private void AddGoldBlocks()
    {
        foreach (var cell in LevelEntity.Cells)
        {
            if (MathUtil.Chance(QMAppCommonVOStatic.GoldBlockPercent))
                world.LevelEntity.GetBlock(cell).SetBlockType(BlockType.Gold);
        }
    }

    private static IEnumerable<LevelInfo> LoadLevels()
    {
        for (var i = 1; i <= LevelFiles; i++)
        {
            if (ReadLevel($"Data/Level/Level_{i}") is { } level)
                yield return level;
            else
                LogUtil.LogError("[LevelGenerate]:  关卡数据为空!");
        }
    }

    private static LevelInfo? ReadLevel(string path)
    {
        try
        {
            return ResourcesLoader.Instance.SyncLoadText(path) is { } file ? JsonUtil.FromJson<LevelInfo>(file.Text) : null;
        }
        catch (JsonException fault)
        {
            LogUtil.LogErrorFormat("[LevelGenerate]{0}: {1}", path, fault.Message);
            return null;
        }
    }

    /// <summary>Places the blocks of a hand-made board and shuffles its colours.</summary>
    private static List<Walker> PlaceSeeds(WalkGround ground, LevelInfo level)
    {
        var colors = Enumerable.Range(GameSettingConst.BlockColorStart, GameSettingConst.BlockColorCount).ToList();
        MathUtil.Shuffle(colors);
        return [.. level.gridIndexList.Select(seed =>
            new Walker(ground, (seed.xIndex + 450) / 100, (seed.yIndex + 450) / 100, colors.ElementAtOrDefault(seed.type - 1)))];
    }

    private static List<Walker> GrowRegions(WalkGround ground, int difficulty)
    {
        var row = LevelGenerateVOModel.Instance.GetVO(difficulty)!;
        var count = RandomUtil.RandomByWeight(row.countArr, row.weightArr);
        LogUtil.LogNotice($"[LevelGenerate]: start generate difficult:{difficulty}, count:{count}");
        var random = GameRun.Current.Random;
        var walkers = PickSeedCells(count)
            .Select(seed => new Walker(ground, seed % Size, seed / Size, random.Next(GameSettingConst.BlockColorCount) + GameSettingConst.BlockColorStart))
            .ToList();
        for (var step = 0; step < GameSettingConst.MaxWalkStep; step++)
        {
            var alive = 0;
            for (var i = walkers.Count - 1; i >= 0; i--)
                alive += walkers[i].Grow(row) ? 1 : 0;
            if (alive == 0)
                break;
        }
        return walkers;
    }

    /// <summary>Picks random cells. No two of them are neighbours in the same row.</summary>
    private static IEnumerable<int> PickSeedCells(int count)
    {
        var free = Enumerable.Range(0, Size * Size).ToList();
        for (; count > 0 && free.Count > 0; count--)
        {
            var seed = MathUtil.RandomItem(free);
            free.RemoveAll(cell => Math.Abs(cell - seed) <= 1);
            yield return seed;
        }
    }

    /// <summary>Fills each free cell with a colour that no neighbour has, so that only the regions can be removed.</summary>
    private static void FillGaps(int[][] colors)
    {
        foreach (var (x, y) in LevelEntity.Cells)
        {
            if (colors[x][y] != 0)
                continue;
            var taken = WalkGround.Steps.Select(step => WalkGround.IsInside(x + step.X, y + step.Y) ? colors[x + step.X][y + step.Y] : 0);
            var free = Enumerable.Range(GameSettingConst.BlockColorStart, GameSettingConst.BlockColorCount).Except(taken).ToArray();
            colors[x][y] = MathUtil.RandomItem(free);
        }
    }
}
