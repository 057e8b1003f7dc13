namespace Quillmoor;

/// <summary>Saves board and score on the device, so that the next start continues the run.</summary>
public sealed class SaveSystem : BaseECSSystem
{
    private readonly GamePlayWorld world;

    public SaveSystem(GamePlayWorld world) : base(world)
    {
        this.world = world;
        foreach (var message in new BaseMsg[] { GameMsg.EliminateStart, GameMsg.EliminateEnd, GameMsg.PropUsed })
            GameDispatcher.Instance.AddListener(message, SaveLevel);
    }

    /// <summary>Saves the board as it will be after the current removal. A player who quits meanwhile finds the move complete.</summary>
    public void SaveLevel()
    {
        var stored = new LevelData();
        var column = 0;
        for (var x = 0; x < LevelData.Size; x++)
        {
            var row = 0;
            for (var y = 0; y < LevelData.Size; y++)
            {
                var block = world.LevelEntity.GetBlock((x, y));
                if (block.Color == 0 || block.IsEliminating)
                    continue;
                stored.blockColors[column][row] = block.Color;
                stored.blockTypes[column][row++] = block.BlockType;
            }
            column += row > 0 ? 1 : 0;
        }
        var data = QMLocalDataCtrl.Instance;
        data.LastLevel = stored;
        data.LoadScores = data.Exp;
    }

    public void LoadLevel()
    {
        var data = QMLocalDataCtrl.Instance;
        world.LevelGenerateSystem.FillBoard(data.LastLevel.blockColors, data.LastLevel.blockTypes);
        world.LevelEntity.ShowBlocks();
        data.Exp = data.LoadScores;
    }
}
