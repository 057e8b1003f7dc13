namespace Quillmoor;

/// <summary>Sounds of the board and of rewards: names of files in content/Audio.</summary>
public static class GameAudioConst
{
    public const string Amazing = "music_Amazing";
    public const string Excellent = "music_Excellent";
    public const string Good = "music_good";
    public const string Great = "music_great";

    /// <summary>File name prefix, followed by the position of the block in its group.</summary>
    public const string Eliminate = "EliminateEffect";

    public const string BlockDrop = "BlockDrop";
    public const string GameOver = "GameOver";

    /// <summary>File name prefix, followed by a number.</summary>
    public const string Fireworks = "fireworks_0";

    public const string AddCoin = "add_coin";
    public const string GetCoin = "get_coins";
    public const string PropMeteor = "item_metoer";
    public const string PropClick = "Item_click";
    public const string PropReset = "su_brick_refresh";
    public const string CantEliminate = "clickCantEliminate";
    public const string ReadyGo = "readygo";
    public const string PrizePopup = "prize_popup";
    public const string StageClear = "StageClear";
    public const string Tips = "tips_popup";
    public const string SpinStart = "spin_start";
    public const string SpinEnd = "spin_end";
    public const string OpenCoinPanel = "openPanel";
    public const string TutorialPopup = "tutorial_popup";
}

/// <summary>Music, and sounds that all screens use.</summary>
public static class SoundNames
{
    public const string bgm_MainScene = nameof(bgm_MainScene);
    public const string bgm_zhuanpan = nameof(bgm_zhuanpan);
    public const string gp_DiMian = nameof(gp_DiMian);
    public const string gp_HeChen1 = nameof(gp_HeChen1);
    public const string gp_HeChen2 = nameof(gp_HeChen2);
    public const string gp_ShenChen = nameof(gp_ShenChen);
    public const string gp_ShenLi = nameof(gp_ShenLi);
    public const string ui_ButtonDefault = nameof(ui_ButtonDefault);
    public const string ui_ding = nameof(ui_ding);
    public const string ui_drawcard = nameof(ui_drawcard);
    public const string ui_zhuandong = nameof(ui_zhuandong);
}
