#pragma once

#include "game/data/tables/achievement.h"
#include "game/data/tables/cafe.h"
#include "game/data/tables/cat.h"
#include "game/data/tables/coffee_bean.h"
#include "game/data/tables/config.h"
#include "game/data/tables/content_unlock.h"
#include "game/data/tables/logo.h"
#include "game/data/tables/manager.h"
#include "game/data/tables/mastery.h"
#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/pass.h"
#include "game/data/tables/quest.h"
#include "game/data/tables/recipe.h"
#include "game/data/tables/reward.h"
#include "game/data/tables/seasonal.h"
#include "game/data/tables/shop.h"
#include "game/data/tables/showcase.h"
#include "game/data/tables/skill.h"
#include "game/data/tables/skin.h"
#include "game/data/tables/sound.h"
#include "game/data/tables/story.h"
#include "game/data/tables/tower.h"

// All tables of the game, read once at the start from content/tables and never changed after that. Every dictionary
// keeps the order of its document.
class DataContainer {
 public:
  // Rows by their `GetKey`, then, if nested, by their `GetSecondKey`.
  template <class Row>
  using Dict = OrderedMap<decltype(std::declval<Row>().GetKey()), Row>;
  template <class Row>
  using NestedDict = OrderedMap<decltype(std::declval<Row>().GetKey()), OrderedMap<int, Row>>;

  static DataContainer* Instance();

  // Cafes and towers
  DataTable::Config Config;
  Dict<DataTable::BalanceConfig> BalanceConfigDict;
  Dict<DataTable::Cafe> CafeDict;
  Dict<DataTable::Fame> FameDict;
  Dict<DataTable::FameAcquire> FameAcquireDict;
  Dict<DataTable::UserLevel> UserLevelDict;
  Dict<DataTable::Stat> StatDict;
  Dict<DataTable::Tower> TowerDict;
  Dict<DataTable::BuildOrder> BuildOrderDict;
  Dict<DataTable::Worker> WorkerDict;
  DataTable::WorkerInteractionConfig WorkerInteractionConfig;
  Dict<DataTable::PaidCheeseTowerLevel> PaidCheeseTowerLevelDict;
  Dict<DataTable::ContentUnlock> ContentUnlockDict;
  Dict<DataTable::Sound> SoundDict;

  // Menus, guests and the showcase
  Dict<DataTable::Product> ProductDict;
  Dict<DataTable::Recipe> RecipeDict;
  Dict<DataTable::RecipeLevel> RecipeLevelDict;
  DataTable::BrewingConfig BrewingConfig;
  Dict<DataTable::Cat> CatDict;
  Dict<DataTable::CatBook> CatBookDict;
  Dict<DataTable::ShowcaseLevel> ShowcaseLevelDict;
  Dict<DataTable::ShowcaseSynergySkill> ShowcaseSynergySkillDict;

  // Beans
  DataTable::RoastConfig RoastConfig;
  Dict<DataTable::CoffeeBean> CoffeeBeanDict;
  Dict<DataTable::CoffeeFlavor> CoffeeFlavorDict;
  Dict<DataTable::CoffeeBeanSkill> CoffeeBeanSkillDict;
  Dict<DataTable::CoffeeBeanCollectionSkill> CoffeeBeanCollectionSkillDict;

  // Managers and masteries
  DataTable::ManagerConfig ManagerConfig;
  Dict<DataTable::Manager> ManagerDict;
  Dict<DataTable::ManagerLevel> ManagerLevelDict;
  Dict<DataTable::ManagerPercentage> ManagerPercentageDict;
  Dict<DataTable::ManagerActiveSkill> ManagerActiveSkillDict;
  Dict<DataTable::ManagerPassiveSkill> ManagerFixedPassiveSkillDict, ManagerPassiveSkillDict;
  Dict<DataTable::ManagerCollectionSkill> ManagerCollectionSkillDict;
  Dict<DataTable::ManagerSkillReward> ManagerSkillRewardDict;
  Dict<DataTable::BoostSkill> BoostSkillDict;
  NestedDict<DataTable::Mastery> MasteryDict;

  // Skins, interiors and logos
  Dict<DataTable::Skin> SkinDict;
  Dict<DataTable::InteriorSpot> InteriorSpotDict;
  Dict<DataTable::InteriorPercentage> InteriorPercentageDict;
  Dict<DataTable::InteriorCollectionSkill> InteriorCollectionSkillDict;
  Dict<DataTable::Logo> LogoDict;

  // Quests, achievements and passes
  NestedDict<DataTable::MainQuest> MainQuestDict;  // by cafe and order
  Dict<DataTable::SpecialOrderQuest> SpecialOrderQuestDict;
  DataTable::SuddenQuestConfig SuddenQuestConfig;
  Dict<DataTable::SuddenQuestSkill> SuddenQuestSkillDict;
  Dict<DataTable::ChestReward> ChestRewardDict;
  Dict<DataTable::OnboardingQuest> OnboardingQuestDict;
  Dict<DataTable::OnboardingQuestType> OnboardingQuestTypeDict;
  Dict<DataTable::OnboardingQuestReward> OnboardingQuestRewardDict;
  DataTable::OnboardingQuestRewardConfig OnboardingQuestRewardConfig;
  Dict<DataTable::Achievement> AchievementDict;
  Dict<DataTable::AchievementTrophy> AchievementTrophyDict;
  OrderedMap<int, Dict<DataTable::CafePass>> CafePassDict;            // by cafe
  OrderedMap<int, Dict<DataTable::PassMission>> CafePassMissionDict;  // by cafe

  // Stories
  Dict<DataTable::MainStory> MainStoryDict;
  Dict<DataTable::CatStory> CatStoryDict;
  NestedDict<DataTable::StoryInfo> StoryInfoDict;
  NestedDict<DataTable::StoryUnlockCondition> StoryUnlockConditionDict;
  using StoryConditions =
      OrderedMap<DataTable::StoryConditionType, std::vector<const DataTable::StoryUnlockCondition*>>;
  StoryConditions StoryConditionDictByConditionType;
  OrderedMap<int, StoryConditions> StoryConditionByCafeIndexAndConditionTypeDict;

  // Shop, presents and friends
  Dict<DataTable::Shop> ShopDict;
  Dict<DataTable::ShopPromotion> ShopPromotionDict;
  Dict<DataTable::ShopCoreReward> ShopCoreRewardDict;
  Dict<DataTable::ShopDailyGiftReward> ShopDailyGiftRewardDict;
  Dict<DataTable::TimeSkipPrice> TimeSkipPriceDict;
  Dict<DataTable::ItemPack> ItemPackDict;
  Dict<DataTable::PostReward> PostRewardDict;
  Dict<DataTable::AttendanceReward> AttendanceRewardDict;
  DataTable::MentoringConfig MentoringConfig;
  Dict<DataTable::MentoringHonorReward> MentoringHonorRewardDict;
  Dict<DataTable::MentoringGachaReward> MentoringGachaRewardDict;

  // Seasonal events, by season
  NestedDict<DataTable::SeasonalProduct> SeasonalProductDict;
  NestedDict<DataTable::SeasonalRecipe> SeasonalRecipeDict;
  NestedDict<DataTable::SeasonalDice> SeasonalDiceDict;
  NestedDict<DataTable::SeasonalPassReward> SeasonalPassRewardDict;
  NestedDict<DataTable::SeasonalMission> SeasonalMissionDict;

  // Loading: the start-up adds the documents by table name, then processes them. An invalid one throws an error that
  // names table, row and column.
  bool IsDataTablesLoaded = false;
  Event<> OnProcessDataComplete;  // raised once
  void AddDataTableJson(const std::string& tableName, const std::string& jsonString);
  void SetDataTablesLoaded(bool isLoaded);
  void ProcessData();

  // A table that the game server publishes. A row that can't be read is reported and skipped; a chart that was not
  // fetched throws.
  template <class Row>
  Dict<Row> GetChart(const std::string& chartName);

  // The first row that fits, in the order of the table, or null.
  const DataTable::Tower* GetTowerData(int towerId) const;  // logs an error if it is missing
  const DataTable::BuildOrder* GetBuildOrder(int cafeIndex, int towerIndex, int towerSubIndex) const;
  const DataTable::BuildOrder* GetBuildOrder(int towerIndex, int towerSubIndex) const;  // in the current cafe
  const DataTable::Worker* GetWorker(int towerIndex, int towerSubIndex) const;          // in the current cafe
  const DataTable::Recipe* GetRecipe(int mainIngredient, const std::vector<int>& sortedSubIngredients) const;
  const DataTable::MainQuest* GetMainQuest(int cafeId, int questIndex) const;  // throws for a cafe without quests
  const DataTable::MainQuest* GetMainQuest(int questIndex) const;
  const DataTable::StoryInfo* GetStoryInfo(DataTable::StoryType type, int typeParam, int storyIndex) const;
  const DataTable::StoryUnlockCondition* GetStoryUnlockCondition(DataTable::StoryType type, int typeParam,
                                                                 int storyIndex) const;
  int GetQuestIndex(int catIndex, int storyIndex) const;  // of a special order, or 0
  const DataTable::CatBook* GetCatBook(int catIndex, int storyIndex) const;
  const DataTable::Shop* GetShop(int index) const;
  int GetShopIndex(const std::string& sku) const;  // throws for an unknown product of the store

  // The rewards of all rows whose key starts with this one.
  std::vector<Item> GetPostRewards(const std::string& rewardKey) const;
  std::vector<Item> GetAttendanceRewards(const std::string& rewardKey) const;
  std::vector<Item> GetMentoringHonorRewards(const std::string& rewardKey) const;
  std::vector<Item> GetShopDailyGiftRewards(const std::string& rewardKey) const;

  std::vector<Item> GetManagerSkillRewards(int rarity) const;
  std::vector<Item> GetChestRewards(int chestIndex) const;  // one or none

 private:
  Json Parse(const std::string& tableName) const;
  template <class Table>
  void Replace(Table& table, Table fresh);
  template <class Table>
  void Load(const std::string& name, Table& table);
  template <class Sheet>
  void LoadSheet(const std::string& name, Sheet& sheet);
  void LoadCafePasses();
  void IndexStoryConditions();

  std::unordered_map<std::string, std::string> _loadedDataTableTexts;  // by table name
  std::vector<std::shared_ptr<void>> _replacedTables;
};
