namespace Quillmoor;

/// <summary>All tables, in loading order.</summary>
internal static class TableModels
{
    public static readonly Func<BaseVOModel>[] All =
    [
        () => AchievementVOModel.Instance,
        () => ActivityCardMissionVOModel.Instance,
        () => ActivityCardVOModel.Instance,
        () => ActivitySignVOModel.Instance,
        () => AmazonValueCardVOModel.Instance,
        () => AppCommonVOModel.Instance,
        () => AppLocalVOModel.Instance,
        () => CardLocalVOModel.Instance,
        () => CardStatusVOModel.Instance,
        () => CheckInVOModel.Instance,
        () => CommonActivityVOModel.Instance,
        () => CommonFuncVOModel.Instance,
        () => CommonVOModel.Instance,
        () => CountryPhoneVOModel.Instance,
        () => DiamondOutputVOModel.Instance,
        () => DiamondRedeemVOModel.Instance,
        () => EliminateScoreVOModel.Instance,
        () => EmailVOModel.Instance,
        () => ExchangeCommonVOModel.Instance,
        () => GPCardVOModel.Instance,
        () => GuidanceVOModel.Instance,
        () => HumanVOModel.Instance,
        () => IAPVOModel.Instance,
        () => InsterstitialVOModel.Instance,
        () => InviteVOModel.Instance,
        () => LangueConfigVOModel.Instance,
        () => LangueGameVOModel.Instance,
        () => LangueVOModel.Instance,
        () => LevelExpVOModel.Instance,
        () => LevelGenerateVOModel.Instance,
        () => QMAppCommonVOModel.Instance,
        () => ModuleControlVOModel.Instance,
        () => NewSignsVOModel.Instance,
        () => PayPalCardVOModel.Instance,
        () => RedeemVOModel.Instance,
        () => RewardScoresVOModel.Instance,
        () => RewardsMaxVOModel.Instance,
        () => RewardTypeVOModel.Instance,
        () => ScheduleVOModel.Instance,
        () => ScratchCondVOModel.Instance,
        () => ScratchVOModel.Instance,
        () => ShareConfigVOModel.Instance,
        () => Sheet2VOModel.Instance,
        () => SignVOModel.Instance,
        () => SpecialInviteRewardVOModel.Instance,
        () => TargetScoresVOModel.Instance,
        () => TaskVOModel.Instance,
        () => TurntableVOModel.Instance,
    ];
}

public sealed class AchievementVOModel : VOModel<AchievementVOModel, AchievementVO>;
public sealed class ActivityCardMissionVOModel : VOModel<ActivityCardMissionVOModel, ActivityCardMissionVO>;
public sealed class ActivityCardVOModel : VOModel<ActivityCardVOModel, ActivityCardVO>;
public sealed class ActivitySignVOModel : VOModel<ActivitySignVOModel, ActivitySignVO>;
public sealed class AmazonValueCardVOModel : VOModel<AmazonValueCardVOModel, AmazonValueCardVO>;
public sealed class AppCommonVOModel : VOModel<AppCommonVOModel, AppCommonVO>;
public sealed class AppLocalVOModel : VOModel<AppLocalVOModel, AppLocalVO>;
public sealed class CardLocalVOModel : VOModel<CardLocalVOModel, CardLocalVO>;
public sealed class CardStatusVOModel : VOModel<CardStatusVOModel, CardStatusVO>;
public sealed class CheckInVOModel : VOModel<CheckInVOModel, CheckInVO>;
public sealed class CommonActivityVOModel : VOModel<CommonActivityVOModel, CommonActivityVO>;
public sealed class CommonFuncVOModel : VOModel<CommonFuncVOModel, CommonFuncVO>;
public sealed class CommonVOModel : VOModel<CommonVOModel, CommonVO>;
public sealed class CountryPhoneVOModel : VOModel<CountryPhoneVOModel, CountryPhoneVO>;
public sealed class DiamondOutputVOModel : VOModel<DiamondOutputVOModel, DiamondOutputVO>;
public sealed class DiamondRedeemVOModel : VOModel<DiamondRedeemVOModel, DiamondRedeemVO>;
public sealed class EliminateScoreVOModel : VOModel<EliminateScoreVOModel, EliminateScoreVO>;
public sealed class EmailVOModel : VOModel<EmailVOModel, EmailVO>;
public sealed class ExchangeCommonVOModel : VOModel<ExchangeCommonVOModel, ExchangeCommonVO>;
public sealed class GPCardVOModel : VOModel<GPCardVOModel, GPCardVO>;
public sealed class GuidanceVOModel : VOModel<GuidanceVOModel, GuidanceVO>;
public sealed class HumanVOModel : VOModel<HumanVOModel, HumanVO>;
public sealed class IAPVOModel : VOModel<IAPVOModel, IAPVO>;
public sealed class InsterstitialVOModel : VOModel<InsterstitialVOModel, InsterstitialVO>;
public sealed class InviteVOModel : VOModel<InviteVOModel, InviteVO>;
public sealed class LangueConfigVOModel : VOModel<LangueConfigVOModel, LangueConfigVO>;
public sealed class LangueGameVOModel : VOModel<LangueGameVOModel, LangueGameVO>;
public sealed class LangueVOModel : VOModel<LangueVOModel, LangueVO>;
public sealed class LevelExpVOModel : VOModel<LevelExpVOModel, LevelExpVO>;
public sealed class LevelGenerateVOModel : VOModel<LevelGenerateVOModel, LevelGenerateVO>;
public sealed class QMAppCommonVOModel : VOModel<QMAppCommonVOModel, QMAppCommonVO>;
public sealed class ModuleControlVOModel : VOModel<ModuleControlVOModel, ModuleControlVO>;
public sealed class NewSignsVOModel : VOModel<NewSignsVOModel, NewSignsVO>;
public sealed class PayPalCardVOModel : VOModel<PayPalCardVOModel, PayPalCardVO>;
public sealed class RedeemVOModel : VOModel<RedeemVOModel, RedeemVO>;
public sealed class RewardScoresVOModel : VOModel<RewardScoresVOModel, RewardScoresVO>;
public sealed class RewardsMaxVOModel : VOModel<RewardsMaxVOModel, RewardsMaxVO>;
public sealed class RewardTypeVOModel : VOModel<RewardTypeVOModel, RewardTypeVO>;
public sealed class ScheduleVOModel : VOModel<ScheduleVOModel, ScheduleVO>;
public sealed class ScratchCondVOModel : VOModel<ScratchCondVOModel, ScratchCondVO>;
public sealed class ScratchVOModel : VOModel<ScratchVOModel, ScratchVO>;
public sealed class ShareConfigVOModel : VOModel<ShareConfigVOModel, ShareConfigVO>;
public sealed class Sheet2VOModel : VOModel<Sheet2VOModel, Sheet2VO>;
public sealed class SignVOModel : VOModel<SignVOModel, SignVO>;
public sealed class SpecialInviteRewardVOModel : VOModel<SpecialInviteRewardVOModel, SpecialInviteRewardVO>;
public sealed class TargetScoresVOModel : VOModel<TargetScoresVOModel, TargetScoresVO>;
public sealed class TaskVOModel : VOModel<TaskVOModel, TaskVO>;
public sealed class TurntableVOModel : VOModel<TurntableVOModel, TurntableVO>;
