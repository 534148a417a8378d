/*
 * Lists the fields of the settings structs and derives the few members that are handier as lists.
 * The settings structs each offer Initialize, while BalanceConfig is a row keyed by its cafe.
 * Initialize has work to do in two of them, Config and RoastConfig, where it copies numbered
 * fields into arrays or a vector. It therefore has to run after the fields are filled and before
 * the lists are read. The lists are copies, so a later change to a field doesn't reach them until
 * Initialize runs again.
 */
#include "game/data/tables/config.h"

namespace DataTable {
// BoxAdMultipliers and DutchAdMultipliers are left out of this list because Initialize derives
// them from the numbered fields that are in it. A further multiplier would need its own field
// here, a place in the braces of Initialize and a larger array in the struct.
FIELDS(Config, TowerIncomeHurdleLevel, TowerIncomeHurdleMultiply, WorkerIncomeMultiplyFactor, WorkerSleepIntervalTime,
       WorkerSleepTime, ExtraCatSpawnMinTime, ExtraCatSpawnMaxTime, OfflineRewardMinMinute, TipBoxRewardMaxSecond,
       CheeseBoxRewardMaxSecond, SpeedBoostBoxRewardMultiply, SpeedBoostBoxDuration, SpeedBoostBoxMaxSecond,
       ShowcaseAutoSellPenalty, PaidCheeseTowerMaxSecond, PaidCheeseTowerIncomeScale, SpeechDuration,
       DualSpeechDuration, OwnerCoffeeTalkMinCount, OwnerCoffeeTalkMaxCount, CatSpeechDuration, CashierMaxChargeCount,
       CashierAddBubbleCashCount, CashierUpgradeTowerCount, CashierGetCashIntervalSeconds,
       CashierGetCashAmountPerInterval, CollectEffectSmallCount, CollectEffectMediumCount, CollectEffectLargeCount,
       CollectEffectSmallMultiplier, CollectEffectMediumMultiplier, StoryTextSpeed, CoinShortCutDailyAdWatchableCount,
       ShortCutAdBonus, ShortCutAdSkippedSecond, ManagerVisitAdInterval, BoxAdMultiplier_1, BoxAdMultiplier_2,
       BoxAdMultiplier_3, DutchAdMultiplier_1, DutchAdMultiplier_2, DutchAdMultiplier_3, PhotoFeedMaxCount,
       PhotoRewardCoolTime, PhotoRewardMultiply, DailyGemCountForProduct, CafePassPurchaseExp,
       CafePassPurchaseExpMaxCount, CafePassPurchaseExpGemCost, CameraPackMultiplier, SnsLikeRewardInterval,
       SnsLikeRewardMultiplier, SkinPromotionRequireFame, FloorPromotionInterval, SeasonalLimitedRewardAmount,
       SeasonalIngredientSelectableCount, AchievementAdCellInterval, AchievementAdCash, LogoChangeGemPrice,
       BaristaHirePromotionMinute, BaristaHireIntervalMinute, FirstPrestigeTokenAmount,
       PrestigeTokenPerTotalLevelRate_Ad, PrestigeTokenPerTotalLevelRate_Gem, IncomeBuffPerPrestige,
       MaxIncomeBuffPerPrestige, PrestigeTokenMaxCount)
FIELDS(BrewingConfig, ResultBadMultiply, ResultGoodMultiply, ResultPerfectMultiply, ResultGoodSecond,
       ResultPerfectSecond, DripCoffeePriceMultiplier, CustomerWaitTime)
FIELDS(RoastConfig, InitialPlatinumProbability, InitialGoldProbability, InitialSilverProbability,
       InitialBronzeProbability, SecondPlatinumProbability, SecondGoldProbability, SecondSilverProbability,
       SecondBronzeProbability, SuccessOverallAddValue, GreatSuccessOverallAddValue, PlatinumDefaultOverall,
       FirstGreatSuccessProbability, FirstSuccessProbability, FirstFailProbability, SecondGreatSuccessProbability,
       SecondSuccessProbability, SecondFailProbability, AdFailProbabilityBonus, AdFailProbabilityPrice,
       RegularBeanAmount, MaxBeanCardTypeCount, RoasteryTicketCoolTime, RoasteryReselectBeanCost, BeanPackagingDuration,
       BeanPackagingPlatinumCardCashReward, BeanPackagingGoldCardCashReward, BeanPackagingSilverCardCashReward,
       BeanPackagingBronzeCardCashReward, BeanPackagingFlavorPointReward_0_Min, BeanPackagingFlavorPointReward_0_Max,
       BeanPackagingFlavorPointReward_1_Min, BeanPackagingFlavorPointReward_1_Max, BeanPackagingFlavorPointReward_2_Min,
       BeanPackagingFlavorPointReward_2_Max, BeanPackagingFlavorPointReward_3_Min, BeanPackagingFlavorPointReward_3_Max,
       BeanPackagingFlavorPointRewards)
FIELDS(ManagerConfig, SuccessProbability, GreatSuccessProbability, InviteSuccessProbability, NormalSuccessAmount,
       NormalGreatSuccessAmount, NormalInviteAmount, SpecialSuccessAmount, SpecialGreatSuccessAmount,
       SpecialInviteAmount, ManagerTokenAmount_1, ManagerTokenAmount_2, ManagerTokenAmount_3, ManagerTokenAmount_4,
       SkillResetPrice, OwnedManagerVisitCost_1, OwnedManagerVisitCost_2, OwnedManagerVisitCost_3,
       OwnedManagerVisitCost_4, UnownedManagerVisitCost_1, UnownedManagerVisitCost_2, UnownedManagerVisitCost_3,
       UnownedManagerVisitCost_4)
FIELDS(MentoringConfig, FirstRegistrationPoint, MentorDailyLoginPoint, MentorWatchAdPoint, MentorPurchasePoint,
       ReceivablePointMax, GachaCost, RegisterDelay1, RegisterDelay2, RegisterDelay3, RegisterDelay4, RegisterDelay5,
       HonorRewardCondition1, HonorRewardCondition2, HonorRewardCondition3, HonorRewardCondition4,
       HonorRewardCondition5, HonorRewardCondition6)
FIELDS(WorkerInteractionConfig, WorkerCountForLazyEvent, LazyEventProbability, WakeUpLazyWorkerRewardMultiplierSec,
       TouchInteractionStackCountMax, ResetStackCooltimeSec)
FIELDS(SuddenQuestConfig, BronzeGroupProbability, SilverGroupProbability, GoldGroupProbability,
       PlatinumGroupProbability, SuddenQuestDuration, MenuMinCount, MenuBronzeMaxCount, MenuSilverMaxCount,
       MenuGoldMaxCount, MenuPlatinumMaxCount, MenuRefreshCashCost, CoolTime_1, CoolTimeProbability_1, CoolTime_2,
       CoolTimeProbability_2, CoolTime_3, CoolTimeProbability_3)
FIELDS(OnboardingQuestRewardConfig, FirstDayFinalReward, SecondDayFinalReward, ThirdDayFinalReward)
FIELDS(BalanceConfig, CafeIndex, OfflineRewardMultiply, TowerIncomeMultiply, TowerCostMultiply, RestTowerIncomeMultiply,
       RestTowerCostMultiply, WorkerCostMultiply, TipBoxRewardMultiply, CheeseBoxRewardMultiply)

void Config::Initialize() {
  // The order matters: the position is the number of times that the player has collected without
  // an ad, from 0 to 2. After one such collection, position 1 holds BoxAdMultiplier_2. The array
  // has no place for a count of 3, so an index has to be capped at 2.
  BoxAdMultipliers = {BoxAdMultiplier_1, BoxAdMultiplier_2, BoxAdMultiplier_3};
  // Same order as for the boxes, but for the cold brew: position 0 holds DutchAdMultiplier_1.
  DutchAdMultipliers = {DutchAdMultiplier_1, DutchAdMultiplier_2, DutchAdMultiplier_3};
}

// Replaces the whole vector instead of appending, so a repeated call still leaves four pairs. The
// vector is also in the field list, and whatever it held before is lost here.
void RoastConfig::Initialize() {
  // The outer position is the number of completed flavours, from 0 to 3; the inner one is 0 for
  // the minimum and 1 for the maximum. With two completed flavours, [2][0] is
  // BeanPackagingFlavorPointReward_2_Min and [2][1] its maximum. The pairs are copied as they are,
  // without a check that the minimum is the smaller.
  BeanPackagingFlavorPointRewards = {{BeanPackagingFlavorPointReward_0_Min, BeanPackagingFlavorPointReward_0_Max},
                                     {BeanPackagingFlavorPointReward_1_Min, BeanPackagingFlavorPointReward_1_Max},
                                     {BeanPackagingFlavorPointReward_2_Min, BeanPackagingFlavorPointReward_2_Max},
                                     {BeanPackagingFlavorPointReward_3_Min, BeanPackagingFlavorPointReward_3_Max}};
}
}  // namespace DataTable
