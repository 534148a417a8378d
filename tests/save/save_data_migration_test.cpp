#include "game/data/tables/manager_id.h"
#include "game/foundation/version.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/save_data_migration.h"
#include "game/save/save_load_facade.h"
#include "game/server/google_sign_in_manager.h"
#include "game/server/user_manager.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"

namespace {

// Migrates saves of older versions.
struct SaveDataMigration : RuleTest {
  static void From(const std::string& version) { EXPECT_TRUE(SaveDataMigrationUtil::MigrateIfNeeded(version)); }
  static TowerModel& AddTower(int seat, int cafe, int tower, int level) {
    auto& model = Saved::Towers()->TowerModelDict.Add(std::make_shared<TowerModel>(seat));
    model.Build(cafe, tower, 0, 0);
    model.SetLevel(level);
    return model;
  }
};

TEST_F(SaveDataMigration, RunsOnlyTheStepsAfterTheSavedVersion) {
  auto quests = Saved::Quests();
  for (auto& [version, quest] : std::vector<std::pair<std::string, int>>{
           {"", 1013}, {"1.6.0", 1013}, {"0.7", 1013}, {"seven", 1013}, {"1", 1013}, {"0.6.9", 16}}) {
    quests->SetMainQuestIndex(1013, 0);
    From(version);
    EXPECT_EQ(quests->MainQuestIndexDict.at(0), quest) << version;
  }
  EXPECT_EQ(Saved::Cafes()->CafeModelDict.Find(0)->Fame, 1400);

  auto& quests0 = DataContainer::Instance()->MainQuestDict.at(0);
  for (int old : {1000, 1009, 1010, 1015, 1023}) {
    quests->SetMainQuestIndex(old, 0);
    From("0.6");
    bool isKnown = std::ranges::any_of(
        quests0, [&](auto& quest) { return quest.second.QuestIndex == quests->MainQuestIndexDict.at(0); });
    EXPECT_TRUE(isKnown) << old;
  }
}

// Some levels that got new rewards in that version no longer exist.
TEST_F(SaveDataMigration, PassesAnyLevelOfASeason) {
  auto& season = Saved::Seasons()->SeasonalEventModelDict.Add(std::make_shared<DiceGameEventModel>(2));
  for (int level : {20, 55, 90}) {
    season.PassLevel = level;
    From("1.5");
  }
}

TEST_F(SaveDataMigration, LowersManagersOfOldLevels) {
  Saved::Quests()->SetMainQuestIndex(1, 0);
  auto& managers = Saved::Managers()->ManagerModelDict;
  auto& manager = managers.Add(std::make_shared<ManagerModel>(DataContainer::Instance()->ManagerDict.begin()->first));
  manager.Level = 7;
  manager.Exp = 50;
  From("0.7");
  EXPECT_EQ(manager.Level, 5);
  EXPECT_EQ(manager.Exp, 0);
}

TEST_F(SaveDataMigration, TurnsBeansIntoCardsAndMovesTowers) {
  auto beans = Saved::BeanCards();
  for (auto [bean, count, cards] : std::vector<std::tuple<int, int, int>>{{1, 7, 2}, {2, 10, 2}, {3, 0, 0}}) {
    beans->BeanCardModelDict.Add(std::make_shared<BeanCardModel>(bean));
    beans->BeanCountDict[bean] = count;
  }
  AddTower(1401, 1, 20000, 4);
  From("1.3");
  EXPECT_EQ(beans->GetBeanCardAmount(1), 2);
  EXPECT_EQ(beans->GetBeanCardAmount(2), 2);
  EXPECT_EQ(beans->GetBeanCardAmount(3), 0);
  auto tower = Saved::Towers()->TowerModelDict.Find(1400);
  ASSERT_TRUE(tower);
  EXPECT_EQ(tower->Level, 4);
  EXPECT_FALSE(Saved::Towers()->TowerModelDict.Has(1401));
}

// Today a story opens it. In older saves it opened with fame.
TEST_F(SaveDataMigration, LeavesTheCatBookOpen) {
  constexpr int SecondCafe = 1, OneWindow = 800;
  auto& cafe = Saved::Cafes()->CafeModelDict.Add(std::make_shared<CafeModel>(SecondCafe));
  for (auto [fame, isOpen] : {std::pair(2199, false), std::pair(2200, true)}) {
    cafe.SetFameForDebug(fame);
    From("1.6.0");
    EXPECT_EQ(Saved::Stories()->HasWatchedMainStory(OneWindow), isOpen) << fame;
  }
}

TEST_F(SaveDataMigration, GivesTheRewardsThatNewerVersionsAdded) {
  auto shop = Saved::Shop();
  for (int product : {800000, 800000, 800009}) shop->AddPurchaseCount(product);
  Saved::Towers()->PaidCheeseTowerLevel = 10;
  auto recipe = DataContainer::Instance()->RecipeDict.begin()->second;
  auto& known = Saved::Recipes()->RecipeModelDict.Add(std::make_shared<RecipeModel>(recipe.Index));
  known.Level = 1;
  for (int seat : {1, 1001}) AddTower(seat, seat / 1000, recipe.Ingredients[0], 6);
  From("1.5");
  EXPECT_EQ(Saved::Resources()->UnchargedGem, 2400);
  EXPECT_TRUE(Saved::Resources()->SkinDict.contains(400000));
  EXPECT_TRUE(Saved::Resources()->SkinDict.contains(400001));
  EXPECT_EQ(known.GetExp(recipe.Ingredients[0]), 12);
}

// The first start of a new version may deliver a purchase, which saves all tables, and end before the game has opened.
TEST(OlderSaves, GetThePresentForLinkedPlayersEvenAfterAnInterruptedStart) {
  LateGame game;
  game.Boot();
  game.RunUntil(SaveLoadFacade::IsSavable);
  GameServer::Link(AccountType::Google, "Google:Mocha");
  GoogleSignInManager::SetUserId("Mocha");
  UserManager::Instance()->Remember(false, "Google");
  Saved::User()->SetVersion("1.1");
  game.RunSeconds(1);

  game.Boot();
  auto isRepaired = [] { return Saved::User() && Saved::User()->Version == GameVersion; };
  while (!isRepaired()) Program::Step(0.03);
  ASSERT_FALSE(GameLogic::IsInitialized());
  SaveLoadFacade::Backup(false, false);
  Program::Step(0.03);
  Program::Reset();

  game.Boot();
  game.RunUntil(SaveLoadFacade::IsSavable);
  game.RunSeconds(1);
  EXPECT_TRUE(Saved::User()->ContainsConfigFlag(UserDataModel::ConfigFlag::SignInRewardGranted));
}

// Uses the real start, which migrates the save before the services of the game exist.
TEST(OlderSaves, GetTheMissionsOfTheFirstDaysWithEarlierProgress) {
  using ManagerId::Crumb;
  LateGame game;
  game.Begin({.MicePerTower = 5});
  Saved::Managers()->AddManager(Crumb, 1);
  Saved::Managers()->ManagerModelDict.Find(Crumb)->SetLevelForMigration(2);
  Saved::Managers()->PlaceManager(1, 0, Crumb);
  Saved::Recipes()->UpgradeRecipe(RecipeId::Espresso);
  Saved::Cafes()->PurchaseCafe(2);
  auto& missions = DataContainer::Instance()->OnboardingQuestDict;
  for (auto& [index, row] : missions) {
    if (row.QuestType == OnboardingMission::GetMedal) Saved::CurrentCafe()->SetFameForDebug(row.Condition_1);
    if (row.QuestType == OnboardingMission::UpgradeManyTower)
      for (auto& tower : Saved::Towers()->TowerModelDict) tower.SetLevel(row.Condition_0);
    Saved::Quests()->RemoveOnboardingQuest(index);
  }
  Saved::User()->SetVersion("1.5");
  game.RunSeconds(1);

  game.Boot();
  game.RunUntil([&] { return GameLogic::IsInitialized(); });
  EXPECT_EQ(Saved::User()->Version, GameVersion);
  std::set<OnboardingMission> done;
  for (auto& [index, row] : DataContainer::Instance()->OnboardingQuestDict)
    if (QuestManager::Instance()->IsOnboardingQuestMissionGrantable(index)) done.insert(row.QuestType);
  using enum OnboardingMission;
  EXPECT_EQ(done, (std::set{GetManager, GetMedal, HireWorker, OpenNewCafe, PutManager, UpgradeManager, UpgradeManyTower,
                            UpgradeRecipe}));
}

}  // namespace
