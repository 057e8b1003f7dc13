namespace Quillmoor;

public sealed partial class LevelEntity
{
    private const double MoveSpeed = 8;
    private const float HopHeight = 0.4f;
    private const double HopSeconds = 0.08;
    private const int NoteCount = 14;
    private const float LandingVolume = 0.5f;
    private static readonly Wait GapWait = new WaitSeconds(GameSettingConst.BlockEliminateGap);

    private long lastSoundFrame;

    /// <summary>Removes the group of a block. Returns false if the block has no equal neighbour.</summary>
    public bool TryEliminate((int X, int Y) cell)
    {
        var group = FindConnected(cell);
        if (group.Count < 2)
            return false;
        owner.StartRoutine(CoStartEliminate(group));
        return true;
    }

    public void EliminateSingle((int X, int Y) cell) => owner.StartRoutine(CoStartEliminate([cell]));

    /// <summary>Drops all blocks of a new level into their cells, each with a random delay.</summary>
    public void PlayDropIn(Action done)
    {
        var run = GameRun.Current;
        var sequence = run.Tweens.Sequence();
        var reach = new float[Size];
        foreach (var cell in Cells.Where(IsCellActive))
        {
            var item = GetBlock(cell).BlockObject;
            var angle = MathUtil.DegToRad(10 * cell.X + 90 * cell.Y);
            reach[cell.X] += 0.5f + run.Random.NextSingle() * (1 + MathF.Abs(MathF.Sin(angle)));
            var offset = reach[cell.X] + GameSettingConst.BlockStartAniOffset;
            var home = GetCellPosition(cell);
            item.LocalPosition = home + new Vector3(0, offset, 0);
            sequence.Insert(0, run.Tweens.MoveLocal(item, home, offset / GameSettingConst.BlockStartAniSpeed).With(Ease.SineInOut));
        }
        Root.Active = true;
        ShowBlocks();
        dropIn = sequence.Then(done);
        AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.BlockDrop);
    }

    /// <summary>Swaps two blocks in the grid. On the screen they stay in place until <see cref="Slide"/> moves them.</summary>
    public void SwapCells((int X, int Y) a, (int X, int Y) b)
    {
        var (first, second) = (GetBlock(a), GetBlock(b));
        Place(first, b);
        Place(second, a);
    }

    /// <summary>Moves a block to the position of its cell.</summary>
    public void Slide((int X, int Y) cell, double seconds) =>
        GameRun.Current.Tweens.MoveLocal(GetBlock(cell).BlockObject, GetCellPosition(cell), seconds).With(Ease.SineInOut);

    /// <summary>Drops blocks into the gaps below them, then moves columns to the left over empty ones.</summary>
    public IEnumerator CoDropAllAndShift()
    {
        yield return new WaitSeconds(DropColumns());
        yield return new WaitSeconds(ShiftColumns());
    }

    /// <summary>Plays a higher and softer note for each block of a group. Blocks that vanish in the same frame play one note.</summary>
    public void PlayEliminateSound(int position)
    {
        var frame = GameRun.Current.Clock.Frame;
        if (frame != lastSoundFrame)
            AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.Eliminate + Math.Clamp(position, 1, NoteCount), volume: Math.Clamp(1.1f - 0.1f * position, 0.65f, 1));
        lastSoundFrame = frame;
    }

    private IEnumerator CoStartEliminate(List<(int X, int Y)> group)
    {
        foreach (var cell in group)
            GetBlock(cell).IsEliminating = true;
        // ScoreSystem handles this message first, so that all other listeners see the new score.
        GameDispatcher.Instance.Dispatch(GameMsg.EliminateStart, group.Count);
        var color = GetBlock(group[0]).Color;
        for (var i = 0; i < group.Count; i++)
        {
            GetBlock(group[i]).Eliminate(i + 1);
            yield return GapWait;
        }
        GameDispatcher.Instance.Dispatch(GameMsg.GroupScoreShow, new BlockScoreInfo(group[^1], ScoreSystem.ScoreForCount(group.Count), color));
        yield return CoDropAllAndShift();
        GameDispatcher.Instance.Dispatch(GameMsg.EliminateEnd, group.Count);
    }

    private double DropColumns()
    {
        List<double> falls = [];
        for (var x = 0; x < Size; x++)
        {
            var free = 0;
            for (var y = 0; y < Size; y++)
            {
                if (!IsCellActive((x, y)))
                    continue;
                if (y != free)
                    falls.Add(Fall((x, y), (x, free)));
                free++;
            }
        }
        if (falls.Count == 0)
            return 0;
        AudioMgr.Instance.PlayDynamicEffect(SoundNames.gp_DiMian, delay: falls.Min(), volume: LandingVolume);
        return falls.Max();
    }

    private double ShiftColumns()
    {
        var longest = 0.0;
        var free = 0;
        for (var x = 0; x < Size; x++)
        {
            // A column without a block in its lowest cell is empty.
            if (!IsCellActive((x, 0)))
                continue;
            var seconds = SecondsFor(x - free);
            for (var y = 0; x != free && y < Size; y++)
            {
                SwapCells((x, y), (free, y));
                Slide((x, y), seconds);
                Slide((free, y), seconds);
            }
            longest = Math.Max(longest, seconds);
            free++;
        }
        return longest;
    }

    /// <summary>Moves a block up a little, then down to its new cell. Returns the duration in seconds.</summary>
    private double Fall((int X, int Y) from, (int X, int Y) to)
    {
        var (block, hidden) = (GetBlock(from), GetBlock(to));
        Place(block, to);
        Place(hidden, from);
        hidden.BlockObject.LocalPosition = GetCellPosition(from);
        var tweens = GameRun.Current.Tweens;
        var item = block.BlockObject;
        var top = GetCellPosition(from) + new Vector3(0, HopHeight, 0);
        var fall = tweens.Sequence()
            .Append(tweens.MoveLocal(item, top, HopSeconds).With(Ease.SineIn).Loop(2, backAndForth: true))
            .Append(tweens.MoveLocal(item, GetCellPosition(to), SecondsFor(from.Y - to.Y)).With(Ease.QuadIn));
        fall.For(item).Then(block.Land);
        return fall.TotalSeconds;
    }

    /// <summary>Moves a block to a cell of the grid. Stops its old animation first, because on a slow computer the block may still be falling.</summary>
    private void Place(BlockUnit block, (int X, int Y) cell)
    {
        GameRun.Current.Tweens.Kill(block.BlockObject);
        blocks[cell.X, cell.Y] = block;
        block.Cell = cell;
        block.SetPulse(false);
    }

    private static double SecondsFor(int cells) => cells * GameSettingConst.BlockUnitSize / MoveSpeed;
}
