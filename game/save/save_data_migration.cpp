#include "game/save/save_data_migration.h"

#include "game/data/tables/product_id.h"
#include "game/foundation/crash_log.h"

#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/version.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/server/user_manager.h"
#include "texts/UI.h"

namespace {
auto Tables() { return DataContainer::Instance(); }

// Some quests of the first cafe were replaced. Its numbers began at 1000 then, as those of the second cafe do now.
void MigrateTo_0_7() {
  constexpr int OldCount = 1000, FirstReplaced = 10, LastReplaced = 15, FameAfterThem = 1400;
  Saved::Stories()->RemoveWatchedMainStoryIndex(1, StoryId::Mail);
  auto quests = Saved::Quests();
  auto stored = quests->MainQuestIndexDict.Find(0);
  if (!stored || *stored < OldCount) return;
  int index = *stored - OldCount;
  bool isReplaced = index >= FirstReplaced && index <= LastReplaced;
  quests->SetMainQuestIndex(isReplaced ? LastReplaced + 1 : index, 0);
  if (!isReplaced) return;
  quests->SetMainQuestValue(0, 0);
  quests->SetMainQuestCollected(false, 0);
  if (auto cafe = Saved::Cafes()->CafeModelDict.Find(0)) cafe->SetFameForDebug(FameAfterThem);
}

// Managers got new levels and skills. One tower of cafe 2 was removed, and so were the old chests.
void MigrateTo_0_8() {
  constexpr int LastLevel = 5;
  for (auto& manager : Saved::Managers()->ManagerModelDict) {
    if (manager.Level > LastLevel) {
      manager.SetLevelForMigration(LastLevel);
      manager.SetExpForMigration(0);
    }
    if (manager.Exp > manager.GetMaxOverallExp()) manager.SetExpForMigration(manager.GetMaxOverallExp());
    if (!manager.SkillIndexes.empty()) manager.RandomPickSkill();
  }
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.CafeIndex == 2 && tower.TowerIndex == TowerId::Cheese &&
        (tower.TowerSubIndex == 1 || tower.TowerSubIndex == 2))
      tower.SetSubIndexForMigration(tower.TowerSubIndex - 1);
  for (auto& cafe : Saved::Cafes()->CafeModelDict) cafe.ChestRewards.clear();
}

// There are two new tutorials, but not for players who are past them. The monthly reward of a product begins now.
void MigrateTo_1_0() {
  auto stories = Saved::Stories();
  if (stories->HasWatchedMainStory(StoryId::Cheese)) stories->AddWatchedMainStoryIndex(StoryId::CheeseBox);
  if (stories->HasWatchedMainStory(StoryId::TipBox)) stories->AddWatchedMainStoryIndex(StoryId::CatBook);
  auto purchase = Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem);
  if (purchase && purchase->Count > 0) purchase->SetStorageGrantDateAsNow();
}

// The paid reward of a pass's first level has changed. Players who had the old one get the new one, too.
void MigrateTo_1_1() {
  for (auto& pass : Saved::Passes()->CafePassModelDict) {
    auto first = pass.PassRewards.Find(1);
    if (!first || !first->ItemB.IsGranted) continue;
    if (auto& reward = Tables()->CafePassDict.at(pass.Index).at(1).PaidReward) Item::AddItem(*reward);
  }
}

// There is a new present for signing in. It arrives once the game is open, in this run or a later one.
void MigrateTo_1_2() {
  if (!UserManager::Instance()->IsGuest()) Saved::User()->AddConfigFlag(UserDataModel::ConfigFlag::SignInBegun);
}

// Players with the full number of mentees get a product, which some did not receive.
void MigrateTo_1_2_7() {
  constexpr int Product = ProductId::Growth3, FullCount = 50;
  auto shop = Saved::Shop();
  if (Saved::Mentoring()->RegisteredAsMentorCount == FullCount && !shop->IsPurchased(Product) &&
      !shop->IsPurchasedProductInStorage(Product))
    shop->AddPurchaseCount(Product);
}

// Achievements are new, and count what the player already has.
void MigrateTo_1_3() {
  int workers = 0;
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.CafeIndex != 0) workers += tower.WorkerCount;
  auto achievements = Saved::Achievements();
  for (auto [track, value] :
       {std::pair(TrackOf(DataTable::AchievementType::HireWorker), workers),
        std::pair(TrackOf(DataTable::AchievementType::CollectManager), Saved::Managers()->ManagerModelDict.Count()),
        std::pair(TrackOf(DataTable::AchievementType::CollectBeanCard),
                  Saved::BeanCards()->BeanCardModelDict.Count())}) {
    achievements->AddAchievementModel(track);
    achievements->AchievementModelDict.Find(track)->ForceSetAchievementValue(value);
  }
}

// Five beans became one card. The ice cream towers moved to another seat.
void MigrateTo_1_5() {
  constexpr int BeansPerCard = 5, OldSeat = 401;
  auto beans = Saved::BeanCards();
  for (auto& card : beans->BeanCardModelDict) {
    auto count = beans->BeanCountDict.Find(card.Index);
    card.AddAmount(count ? (*count + BeansPerCard - 1) / BeansPerCard : 0);
  }
  if (Saved::Recipes()->GetRecipeLevel(RecipeId::PlainDonut) >= 1)
    StoryManager::Instance()->UnlockStoryWhenLocked(StoryType::MainStory, 0, StoryId::Showcase);
  std::vector<int> seats;
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (PlaceOfSeat(tower.Seat) == OldSeat) seats.push_back(tower.Seat);
  for (int seat : seats | std::views::reverse) Saved::Towers()->SetTowerSeat(seat, seat - 1);
}

// ---- 1.6

// The missions of the first days are new, and count what was done before.
void FillOnboardingQuests() {
  using Type = OnboardingMission;
  auto quests = QuestManager::Instance();
  auto& cafes = Saved::Cafes()->CafeModelDict;
  auto managers = Saved::Managers();
  if (!cafes.Has(1)) return;
  quests->InitializeOnboardingQuest();
  quests->AddOnboardingQuestGetMedalMissionValue(cafes.Find(1)->Fame, 1);
  int workers = Saved::Towers()->CalculateWorkerCount(1);
  for (auto& [index, row] : Tables()->OnboardingQuestDict) {
    if (row.QuestType == Type::GetManager && managers->ManagerModelDict.Has(row.Condition_1))
      quests->SetOnboardingQuestValue(index, 1);
    if (row.QuestType == Type::HireWorker && workers > 0 && workers >= row.Condition_0)
      quests->AddOnboardingQuestMissionValue(Type::HireWorker, workers);
  }
  if (int level = managers->GetHighestManagerLevel()) quests->AddOnboardingQuestUpgradeManagerMissionValue(level);
  quests->AddOnboardingQuestMissionValue(Type::PutManager, managers->GetMaxPlacedManagerCount());
  if (std::ranges::any_of(Saved::Recipes()->RecipeModelDict, [](auto& recipe) { return recipe.Level >= 2; }))
    quests->AddOnboardingQuestMissionValue(Type::UpgradeRecipe, 1);
  quests->SetOnboardingQuestDoSpecialOrderMissionValue();
  if (cafes.Has(2)) quests->AddOnboardingQuestMissionValue(Type::OpenNewCafe, 1);
  if (!UserManager::Instance()->IsGuest()) quests->AddOnboardingQuestMissionValue(Type::DoLogin, 1);
}

void Grant(ItemType type, double amount, int id) { Item::AddItem({type, amount, id}, ItemChangeReason::Migration); }

void GrantInteriorSkins() {
  constexpr int FirstWallpaper = 20000, FirstFloor = 22000;
  auto& unlock = Tables()->ContentUnlockDict.at(ContentType::Interior);
  auto cafe = Saved::Cafes()->CafeModelDict.Find(unlock.UnlockCafeId);
  if (!cafe || cafe->Fame < unlock.UnlockFame) return;
  for (int skin : {FirstWallpaper, FirstFloor}) Grant(ItemType::Skin, 1, skin);
}

// Season 2 has new rewards on levels that some players have already passed. Levels that it no longer has are skipped.
void PostSeasonPassRewards() {
  constexpr int Season = 2, Package = ProductId::GetSeasonalPackageShopIndex(Season);
  auto season = Saved::Seasons()->SeasonalEventModelDict.Find(Season);
  auto levels = Tables()->SeasonalPassRewardDict.Find(Season);
  if (!season || !levels) return;
  std::vector<Item> items;
  auto add = [&](int level, std::optional<Item> DataTable::SeasonalPassReward::* reward) {
    auto row = levels->Find(level);
    if (row && row->*reward && season->PassLevel >= level) items.push_back(*(row->*reward));
  };
  for (int level : {55, 70}) add(level, &DataTable::SeasonalPassReward::FreeReward);
  auto package = Saved::Shop()->PurchaseModelDict.Find(Package);
  if (package && package->IsStorageReceived())
    for (int level : {30, 60, 70, 80}) add(level, &DataTable::SeasonalPassReward::PaidReward);
  if (items.empty()) return;
  auto expiration = ServerClock::DateTimeUtcNow() + std::chrono::days(30);
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost("v1.6_migration",
                                                              ScriptTerms::UI_Mail_MigrateReward::Title, "", expiration,
                                                              RewardPayload::ConvertToRewardPayload(items)));
}

void GrantCheeseTruckSkins() {
  int level = Saved::Towers()->PaidCheeseTowerLevel;
  if (level >= 10) Grant(ItemType::Skin, 1, SkinId::CheeseTruckLevel10);
  if (level >= 5) Grant(ItemType::Skin, 1, SkinId::CheeseTruckLevel5);
}

// Recipes now gain experience from towers, so the towers that are already built count, too.
void CountRecipeExperience() {
  std::map<int, int> levels;  // of all towers of a kind together
  for (auto& tower : Saved::Towers()->TowerModelDict) levels[tower.TowerIndex] += tower.Level;
  for (auto& recipe : Saved::Recipes()->RecipeModelDict)
    if (recipe.Level >= 1)
      for (int tower : Tables()->RecipeDict.at(recipe.Index).Ingredients) recipe.SetExp(tower, levels[tower]);
}

// The old packages had fewer gems.
void GrantPackageGems() {
  constexpr int FirstPackage = 800000, LastPackage = 800009, MissingGems = 800;
  int packages = 0;
  for (auto& purchase : Saved::Shop()->PurchaseModelDict)
    if (purchase.Index >= FirstPackage && purchase.Index <= LastPackage) packages += purchase.Count;
  if (packages > 0) Grant(ItemType::Gem, packages * MissingGems, 0);
}

void MigrateTo_1_6() {
  constexpr int StoryBeforeRemodeling = 2100;
  FillOnboardingQuests();
  GrantInteriorSkins();
  PostSeasonPassRewards();
  GrantCheeseTruckSkins();
  CountRecipeExperience();
  if (Saved::Stories()->HasWatchedMainStory(StoryBeforeRemodeling))
    StoryManager::Instance()->UnlockStoryWhenLocked(StoryType::MainStory, 0, StoryId::Remodeling);
  GrantPackageGems();
}

// The cat book used to open with fame alone; now a story opens it.
void MigrateTo_1_7() {
  constexpr int fameThen = 2200;
  auto& book = Tables()->ContentUnlockDict.at(ContentType::CatBook);
  auto cafe = Saved::Cafes()->CafeModelDict.Find(book.UnlockCafeId);
  if (cafe && cafe->Fame >= fameThen)
    Saved::Stories()->AddWatchedMainStoryIndex(StoryOfLine(book.UnlockMainStoryIndex));
}

// ---- versions

// Returns the numbers of a version, or none if the text is not one. A missing number is the lowest: 1.2 is below 1.2.0.
std::optional<std::vector<int>> ParseVersion(const std::string& text) {
  std::vector<int> numbers;
  std::stringstream parts(text + ".");
  for (std::string part; std::getline(parts, part, '.');) {
    if (part.empty() || part.size() > 9 || !std::ranges::all_of(part, [](char c) { return c >= '0' && c <= '9'; }))
      return {};
    numbers.push_back(std::stoi(part));
  }
  if (numbers.size() < 2 || numbers.size() > 4) return {};
  return numbers;
}

const std::vector<std::pair<std::vector<int>, void (*)()>> Steps{
    {{0, 7}, MigrateTo_0_7}, {{0, 8}, MigrateTo_0_8},      {{1, 0}, MigrateTo_1_0}, {{1, 1}, MigrateTo_1_1},
    {{1, 2}, MigrateTo_1_2}, {{1, 2, 7}, MigrateTo_1_2_7}, {{1, 3}, MigrateTo_1_3}, {{1, 5}, MigrateTo_1_5},
    {{1, 6}, MigrateTo_1_6}, {{1, 7}, MigrateTo_1_7}};

}  // namespace

bool SaveDataMigrationUtil::MigrateIfNeeded(const std::string& savedVersion) {
  if (savedVersion.empty()) return true;
  auto saved = ParseVersion(savedVersion);
  if (!saved) {
    CrashLog::LogCrashReportException("VersionStringNotValid:" + savedVersion);
    return true;
  }
  for (auto& [version, migrate] : Steps) {
    if (*saved >= version) continue;
    try {
      migrate();
    } catch (const std::exception& error) {
      CrashLog::LogCrashReportException(
          fmt::format("[SaveDataMigration] The step to {} failed: {}", fmt::join(version, "."), error.what()));
      return false;
    }
  }
  return true;
}

bool SaveDataMigrationUtil::HasRetiredIds(const std::string& savedVersion) {
  auto saved = ParseVersion(savedVersion);
  return saved && *saved < std::vector{0, 8};
}

bool SaveDataMigrationUtil::IsOfNewerGame(const std::string& savedVersion) {
  return ParseVersion(savedVersion) > ParseVersion(GameVersion);
}
