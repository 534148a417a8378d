#pragma once

#include "game/data/tables/row.h"

// The settings that tune the game and aren't rows of a table. A sheet is a document of keys and values.
// A "Probability" is a percentage, unless a comment calls it a weight.
namespace DataTable {
struct Config {
  // Towers and workers
  double TowerIncomeHurdleLevel = 0, TowerIncomeHurdleMultiply = 0;  // unused
  double WorkerIncomeMultiplyFactor = 0;                             // for each worker of a tower after the first
  float WorkerSleepIntervalTime = 0, WorkerSleepTime = 0;            // unused
  int ExtraCatSpawnMinTime = 0, ExtraCatSpawnMaxTime = 0;            // seconds between two passing cats

  // What fills up with time
  int OfflineRewardMinMinute = 0;
  int TipBoxRewardMaxSecond = 0;
  int CheeseBoxRewardMaxSecond = 0;
  int SpeedBoostBoxRewardMultiply = 0;  // of menu prices while the boost runs
  int SpeedBoostBoxDuration = 0;        // seconds
  int SpeedBoostBoxMaxSecond = 0;
  float ShowcaseAutoSellPenalty = 0;  // percentage of the price that an automatic sale brings
  int PaidCheeseTowerMaxSecond = 0;
  float PaidCheeseTowerIncomeScale = 0;

  // Speech, in seconds
  float SpeechDuration = 0, DualSpeechDuration = 0;
  int OwnerCoffeeTalkMinCount = 0, OwnerCoffeeTalkMaxCount = 0;  // actions before the owner talks, maximum excluded
  float CatSpeechDuration = 0;

  // Cashier
  int CashierMaxChargeCount = 0;
  int CashierAddBubbleCashCount = 0;  // unused
  int CashierUpgradeTowerCount = 0;   // level-ups that bring the next cash one interval closer
  int CashierGetCashIntervalSeconds = 0;
  int CashierGetCashAmountPerInterval = 0;  // unused

  // Flying coins: how many for a small, medium and large gain, and the limits of the first two, in seconds of income
  int CollectEffectSmallCount = 0, CollectEffectMediumCount = 0, CollectEffectLargeCount = 0;
  float CollectEffectSmallMultiplier = 0, CollectEffectMediumMultiplier = 0;

  float StoryTextSpeed = 0;

  // Advertised bonuses; rewards in seconds of income
  int CoinShortCutDailyAdWatchableCount = 0;
  int ShortCutAdBonus = 0;
  int ShortCutAdSkippedSecond = 0;  // of a wait
  int ManagerVisitAdInterval = 0;   // seconds

  // The factor of an ad for a full tip or cheese box, and for a cold brew: at first, and after the player has collected
  // it once or twice without an ad
  int BoxAdMultiplier_1 = 0, BoxAdMultiplier_2 = 0, BoxAdMultiplier_3 = 0;
  int DutchAdMultiplier_1 = 0, DutchAdMultiplier_2 = 0, DutchAdMultiplier_3 = 0;
  std::array<int, 3> BoxAdMultipliers{}, DutchAdMultipliers{};

  // Photos
  int PhotoFeedMaxCount = 0;
  int PhotoRewardCoolTime = 0;  // seconds
  int PhotoRewardMultiply = 0;  // seconds of income
  float CameraPackMultiplier = 0;
  int SnsLikeRewardInterval = 0;    // seconds
  int SnsLikeRewardMultiplier = 0;  // seconds of income

  // Shop and pass
  int DailyGemCountForProduct = 0;
  int CafePassPurchaseExp = 0, CafePassPurchaseExpMaxCount = 0, CafePassPurchaseExpGemCost = 0;
  int SkinPromotionRequireFame = 0;  // of the second cafe
  int FloorPromotionInterval = 0;    // seconds until an object on the floor shows its offer again

  // Seasonal event
  int SeasonalLimitedRewardAmount = 0;        // gems
  int SeasonalIngredientSelectableCount = 0;  // throws

  int AchievementAdCellInterval = 0;  // seconds
  int AchievementAdCash = 0;
  int LogoChangeGemPrice = 0;
  int BaristaHirePromotionMinute = 0, BaristaHireIntervalMinute = 0;

  // Prestige; rates in percent
  int FirstPrestigeTokenAmount = 0;
  int PrestigeTokenPerTotalLevelRate_Ad = 0, PrestigeTokenPerTotalLevelRate_Gem = 0;  // added to the expected tokens
  int IncomeBuffPerPrestige = 0, MaxIncomeBuffPerPrestige = 0;
  int PrestigeTokenMaxCount = 0;

  void Initialize();
};

// Coffee from the bar.
struct BrewingConfig {
  float ResultBadMultiply = 0;  // unused: a bad brew brings no tip
  float ResultGoodMultiply = 0, ResultPerfectMultiply = 0;
  int ResultGoodSecond = 0, ResultPerfectSecond = 0;  // if served in less
  float DripCoffeePriceMultiplier = 0;                // seconds of income
  float CustomerWaitTime = 0;                         // seconds until a guest is angry

  void Initialize() {}
};

struct RoastConfig {
  // The first choice of a bean tries platinum, gold and silver in turn; the rest is bronze.
  int InitialPlatinumProbability = 0, InitialGoldProbability = 0, InitialSilverProbability = 0;
  int InitialBronzeProbability = 0;  // only shown
  // The second choice, after silver
  int SecondPlatinumProbability = 0, SecondGoldProbability = 0;
  int SecondSilverProbability = 0;  // only shown
  int SecondBronzeProbability = 0;  // unused

  int SuccessOverallAddValue = 0, GreatSuccessOverallAddValue = 0, PlatinumDefaultOverall = 0;
  int FirstGreatSuccessProbability = 0, FirstSuccessProbability = 0;
  int FirstFailProbability = 0;  // only shown
  int SecondGreatSuccessProbability = 0, SecondSuccessProbability = 0;
  int SecondFailProbability = 0;                               // only shown
  int AdFailProbabilityBonus = 0, AdFailProbabilityPrice = 0;  // the bonus costs this much cash

  int RegularBeanAmount = 0;  // unused
  int MaxBeanCardTypeCount = 0;
  int RoasteryTicketCoolTime = 0;    // minutes
  int RoasteryReselectBeanCost = 0;  // gems

  int BeanPackagingDuration = 0;  // hours
  int BeanPackagingPlatinumCardCashReward = 0, BeanPackagingGoldCardCashReward = 0;
  int BeanPackagingSilverCardCashReward = 0, BeanPackagingBronzeCardCashReward = 0;
  int BeanPackagingFlavorPointReward_0_Min = 0, BeanPackagingFlavorPointReward_0_Max = 0;
  int BeanPackagingFlavorPointReward_1_Min = 0, BeanPackagingFlavorPointReward_1_Max = 0;
  int BeanPackagingFlavorPointReward_2_Min = 0, BeanPackagingFlavorPointReward_2_Max = 0;
  int BeanPackagingFlavorPointReward_3_Min = 0, BeanPackagingFlavorPointReward_3_Max = 0;

  std::vector<std::vector<int>> BeanPackagingFlavorPointRewards;  // minimum and maximum, by completed flavours
  void Initialize();
};

// The cards for drawing a manager that the player already has: success, great success, else an invitation.
struct ManagerConfig {
  int SuccessProbability = 0, GreatSuccessProbability = 0;
  int InviteSuccessProbability = 0;  // unused
  int NormalSuccessAmount = 0, NormalGreatSuccessAmount = 0, NormalInviteAmount = 0;
  int SpecialSuccessAmount = 0, SpecialGreatSuccessAmount = 0, SpecialInviteAmount = 0;
  int ManagerTokenAmount_1 = 0, ManagerTokenAmount_2 = 0, ManagerTokenAmount_3 = 0, ManagerTokenAmount_4 = 0;  // unused
  int SkillResetPrice = 0;                                                                                     // gems

  // Cash for a visit in the shop, by rarity
  int OwnedManagerVisitCost_1 = 0, OwnedManagerVisitCost_2 = 0;
  int OwnedManagerVisitCost_3 = 0, OwnedManagerVisitCost_4 = 0;
  int UnownedManagerVisitCost_1 = 0, UnownedManagerVisitCost_2 = 0;
  int UnownedManagerVisitCost_3 = 0, UnownedManagerVisitCost_4 = 0;

  void Initialize() {}
};

struct MentoringConfig {
  int FirstRegistrationPoint = 0;
  int MentorDailyLoginPoint = 0, MentorWatchAdPoint = 0, MentorPurchasePoint = 0;
  int ReceivablePointMax = 0;  // the most that can be collected from a mentor at once
  int GachaCost = 0;           // points for a draw

  // Minutes until the player can choose the next mentor, by the number of earlier ones
  int RegisterDelay1 = 0, RegisterDelay2 = 0, RegisterDelay3 = 0, RegisterDelay4 = 0, RegisterDelay5 = 0;

  // Mentees for each honour
  int HonorRewardCondition1 = 0, HonorRewardCondition2 = 0, HonorRewardCondition3 = 0;
  int HonorRewardCondition4 = 0, HonorRewardCondition5 = 0, HonorRewardCondition6 = 0;

  void Initialize() {}
};

struct WorkerInteractionConfig {
  int WorkerCountForLazyEvent = 0, LazyEventProbability = 0;
  int WakeUpLazyWorkerRewardMultiplierSec = 0;  // seconds of income
  int TouchInteractionStackCountMax = 0, ResetStackCooltimeSec = 0;

  void Initialize() {}
};

struct SuddenQuestConfig {
  uint32_t BronzeGroupProbability = 0, SilverGroupProbability = 0;  // weights
  uint32_t GoldGroupProbability = 0, PlatinumGroupProbability = 0;
  int SuddenQuestDuration = 0;  // minutes

  // A group asks for at most its own maximum of menus, and at least the maximum of the group below.
  int MenuMinCount = 0, MenuBronzeMaxCount = 0, MenuSilverMaxCount = 0, MenuGoldMaxCount = 0, MenuPlatinumMaxCount = 0;
  int MenuRefreshCashCost = 0;

  int CoolTime_1 = 0, CoolTime_2 = 0, CoolTime_3 = 0;                                        // minutes
  uint32_t CoolTimeProbability_1 = 0, CoolTimeProbability_2 = 0, CoolTimeProbability_3 = 0;  // weights

  void Initialize() {}
};

// Keys of `OnboardingQuestReward`.
struct OnboardingQuestRewardConfig {
  int FirstDayFinalReward = 0, SecondDayFinalReward = 0, ThirdDayFinalReward = 0;

  void Initialize() {}
};

// How the prices and incomes of a cafe grow. Those with levels grow by this factor for each level after the first.
struct BalanceConfig : Row {
  int CafeIndex = 0;
  double OfflineRewardMultiply = 0;
  double TowerIncomeMultiply = 0, TowerCostMultiply = 0;
  double RestTowerIncomeMultiply = 0, RestTowerCostMultiply = 0;
  double WorkerCostMultiply = 0;
  double TipBoxRewardMultiply = 0, CheeseBoxRewardMultiply = 0;

  int GetKey() { return CafeIndex; }
};
}  // namespace DataTable
