namespace Quillmoor;

/// <summary>Records the highest number of diamonds that the player has ever had.</summary>
public sealed class MoneyModel : BaseModel
{
    private const string DiamondKey = PlayerDataMgr.KeyPrefix + nameof(PlayerDataMgr.diamond);

    // The priority listener runs first, so that all others see both values changed.
    protected override void AddListeners() => DataDispatcher.AddPriorityListener(DiamondKey, KeepMaximum);

    private static void KeepMaximum()
    {
        var player = PlayerDataMgr.Instance;
        player.historyDiamond = Math.Max(player.historyDiamond, player.diamond);
    }
}
