namespace Quillmoor;

/// <summary>Keys of <see cref="ModuleControlVO"/> rows.</summary>
public static class ModuleControlVOSKey
{
    public const string reward = "reward";
    public const string eggs = "eggs";
    public const string redEnvelope = "redEnvelope";
    public const string doubleCoin = "doubleCoin";
    public const string doubleExp = "doubleExp";
    public const string ppCardFish = "ppCardFish";
}

/// <summary>Keys of <see cref="LangueGameVO"/> rows.</summary>
public static class LangueGameVOSKey
{
    public const string shortage = "shortage";
    public const string scratches = "scratches";
    public const string siginInfo = "siginInfo";
}

/// <summary>Keys of <see cref="LangueVO"/> rows.</summary>
public static class LangueVOSKey
{
    public const string Not_enough_diamonds = "Not enough diamonds";
    public const string Can_be_turned_on_again_tomorrow = "Can be turned on again tomorrow";
    public const string Please_input_correct_code = "Please input correct code";
    public const string Conditions_not_met = "Conditions not met";
    public const string You_can_only_enter_the_redemption_store_after_reaching_the_quota = "You can only enter the redemption store after reaching the quota";
    public const string ContinuousLogin = "ContinuousLogin";
    public const string Use_Function = "Use Function";
    public const string Has_Max_Level = "Has Max Level";
    public const string Money_Not_Enough = "Money Not Enough";
    public const string Become_a_VIP = "Become_a_VIP";
    public const string Use_VIP_function = "Use_VIP_function";
    public const string You_received_money = "You_received_money";
    public const string Please_bind_email = "Please bind email";
    public const string Earn_PayPal_Confirm = "Earn PayPal Confirm";
    public const string Get_In_Day = "Get In Day";
    public const string ExcahngeTimeTips = "ExcahngeTimeTips";
    public const string NewPayPal_Condition = "NewPayPal_Condition";
    public const string NewPayPal_Failed = "NewPayPal_Failed";
    public const string NewPayPal_Success = "NewPayPal_Success";
    public const string shortage = "shortage";
    public const string scratches = "scratches";
    public const string siginInfo = "siginInfo";
    public const string Inventory_shortage = "Inventory shortage";
    public const string Not_enough_cash = "Not enough cash";
    public const string Stock_shortage = "Stock shortage";
    public const string Day = "Day";
    public const string guidance_1 = "guidance_1";
    public const string guidance_2 = "guidance_2";
    public const string guidance_3 = "guidance_3";
    public const string guidance_4 = "guidance_4";
    public const string guidance_5 = "guidance_5";
    public const string guidance_9 = "guidance_9";
    public const string guidance_10 = "guidance_10";
    public const string guidance_11 = "guidance_11";
    public const string guidance_12 = "guidance_12";
    public const string guidance_13 = "guidance_13";
    public const string guidance_14 = "guidance_14";
    public const string exchange_sdk1 = "exchange_sdk1";
    public const string exchange_sdk2 = "exchange_sdk2";
    public const string exchange_sdk3 = "exchange_sdk3";
    public const string exchange_sdk4 = "exchange_sdk4";
    public const string exchange_sdk5 = "exchange_sdk5";
    public const string exchange_sdk6 = "exchange_sdk6";
    public const string exchange_sdk7 = "exchange_sdk7";
    public const string exchange_sdk8 = "exchange_sdk8";
    public const string exchange_sdk9 = "exchange_sdk9";
    public const string turntable_1 = "turntable_1";
    public const string turntable_2 = "turntable_2";
    public const string turntable_3 = "turntable_3";
    public const string draw_1 = "draw_1";
    public const string draw_2 = "draw_2";
    public const string exchange_large1 = "exchange_large1";
    public const string exchange_large2 = "exchange_large2";
    public const string exchange_large3 = "exchange_large3";
    public const string exchange_large4 = "exchange_large4";
    public const string exchange_large5 = "exchange_large5";
    public const string exchange_large6 = "exchange_large6";
    public const string exchange_large7 = "exchange_large7";
    public const string exchange_day1 = "exchange_day1";
    public const string exchange_day2 = "exchange_day2";
    public const string exchange_day3 = "exchange_day3";
    public const string iapexchange_1 = "iapexchange_1";
    public const string iapexchange_2 = "iapexchange_2";
    public const string iapexchange_3 = "iapexchange_3";
    public const string iapexchange_4 = "iapexchange_4";
    public const string iapexchange_5 = "iapexchange_5";
    public const string exchange_common1 = "exchange_common1";
    public const string exchange_common2 = "exchange_common2";
    public const string exchange_common3 = "exchange_common3";
    public const string exchange_common4 = "exchange_common4";
    public const string exchange_common5 = "exchange_common5";
    public const string exchange_common6 = "exchange_common6";
    public const string exchange_common7 = "exchange_common7";
    public const string exchange_common8 = "exchange_common8";
    public const string exchange_common9 = "exchange_common9";
    public const string exchange_common10 = "exchange_common10";
    public const string invite_1 = "invite_1";
    public const string initialization_failed = "initialization failed";
    public const string DOUBLE = "DOUBLE";
    public const string Receive = "Receive";
    public const string exchange_tips1 = "exchange_tips1";
    public const string not_enough = "not_enough";
    public const string Brush = "Brush";
    public const string Hammer = "Hammer";
    public const string Meteor = "Meteor";
    public const string Choose_a_block_to_pop___ = "Choose a block to pop...";
    public const string Choose_a_color_you_want___ = "Choose a color you want...";
    public const string Destroy_5_blocks___ = "Destroy 5 blocks...";
    public const string Level = "Level";
    public const string Target = "Target";
    public const string USE = "USE";
}
