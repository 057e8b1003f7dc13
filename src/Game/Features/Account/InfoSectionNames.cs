namespace Quillmoor;

/// <summary>Names of the sections of the player's account data.</summary>
public static class InfoSectionNames
{
    public static readonly IReadOnlyList<string> All =
    [
        "basic", "credits", "msgs", "gifts", "personal", "invite", "share_tasks", "invite_wakeup", "redeem_cashes", "rank_commision",
        "Field_daily_task_scratcher", "redeem_spec_coin_history",
    ];
}
