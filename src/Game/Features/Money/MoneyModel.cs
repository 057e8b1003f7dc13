namespace Quillmoor;

/// <summary>Keeps the most diamonds that the player ever held.</summary>
public sealed class MoneyModel : BaseModel
{
    private const string DiamondKey = PlayerDataMgr.KeyPrefix + nameof(PlayerDataMgr.diamond);

    // Others see both values change together.
    protected override void AddListeners() => DataDispatcher.AddPriorityListener(DiamondKey, KeepMaximum);

    private static void KeepMaximum()
    {
        var player = PlayerDataMgr.Instance;
        player.historyDiamond = Math.Max(player.historyDiamond, player.diamond);
    }
}
