/*
 * Answers questions about the cafes by reading the save and the data tables anew at each call.
 * Helpers at the top find a cafe's record, count towers of one kind and walk the first cat
 * stories; the methods below build on them. GainFame writes new fame to the saved cafe, while the
 * listener set up by the constructor passes fame changes on and from time to time raises the
 * mentor level. The roadmap methods turn the fame thresholds of the tables into medal indices.
 */
#include "game/logic/cafe_logic.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/items/app.h"
#include "game/logic/floor/sales.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"

namespace {
constexpr int FirstCatStory = 100;

// Null for a cafe without a record, which CurrentFame, CurrentMedalIndex and IsFameReached turn
// into 0 or false.
CafeModel* CafeOf(int index) { return Saved::Cafes()->CafeModelDict.Find(index); }

int CountTowers(int cafeIndex, DataTable::TowerType kind) {
  return static_cast<int>(std::ranges::count_if(Saved::Towers()->TowerModelDict, [=](auto& tower) {
    return tower.CafeIndex == cafeIndex && KindOfTower(tower.TowerIndex) == kind;
  }));
}

// The walk cannot be stopped early, so callers that want a single row keep the first match in an
// optional and ignore the rest.
template <class F>
void ForFirstCatStories(F visit) {
  auto stories = DataContainer::Instance()->StoryUnlockConditionDict.Find(DataTable::StoryType::CatStory);
  if (!stories) return;
  for (auto& [key, row] : *stories)
    if (row.StoryIndex == FirstCatStory) visit(row);
}
}  // namespace

CafeLogic::CafeLogic() {
  auto mentoring = Saved::Mentoring();
  // Here the level is set whatever it was before; the listener below only raises it.
  mentoring->SetMentorLevel(Saved::Cafes()->CalculateLevel());
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [this](ChangeEventType type, const std::any&) {
    constexpr int levelUpdateInterval = 10;
    if (type != ChangeEventType::Fame) return;
    OnFameChanged.Raise(CurrentCafeIndex(), CurrentFame(CurrentCafeIndex()));
    // The mentor level is worked out at every tenth fame change, so it can lag behind by up to
    // nine of them. OnFameChanged goes out each time.
    if (++_levelUpdateCount < levelUpdateInterval) return;
    _levelUpdateCount = 0;
    auto mentoring = Saved::Mentoring();
    if (int level = Saved::Cafes()->CalculateLevel(); level > mentoring->MentorLevel) mentoring->SetMentorLevel(level);
  });
}

int CafeLogic::CurrentCafeIndex() { return Saved::Cafes()->CurrentCafeIndex; }
int CafeLogic::CafeCount() { return static_cast<int>(DataContainer::Instance()->FameDict.size()); }

int CafeLogic::GetRestTowerCount(int cafeIndex) { return CountTowers(cafeIndex, DataTable::TowerType::Rest); }
int CafeLogic::MostWorkers(int cafeIndex) {
  // With 3 ingredient towers and a crew value of 5 there are 15 places; if 17 mice already work
  // here, the result is 17.
  int places =
      CountTowers(cafeIndex, DataTable::TowerType::Ingredient) * Saved::Masteries()->GetMasteryValue(MasteryId::Crew);
  return std::max(places, Saved::Towers()->CalculateWorkerCount(cafeIndex));  // stories can add more than crews hold
}

int CafeLogic::CalculateTowerLevelOverall(int cafeIndex) {
  int sum = 0;
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.CafeIndex == cafeIndex) sum += tower.Level;
  return sum;
}

void CafeLogic::InitializeInteriorSpotIfNotExist(int interiorSpotIndex) {
  if (auto cafe = CafeOf(CurrentCafeIndex())) cafe->AddInteriorSpot(interiorSpotIndex);
}

// Resting places yield cheese, and all other towers coins.
BigNumber CafeLogic::YieldPerSecond(ItemType currency, std::optional<int> cafeIndex) {
  int cafe = cafeIndex.value_or(CurrentCafeIndex());
  BigNumber sum;
  for (auto& tower : Saved::Towers()->TowerModelDict) {
    // Two bools are compared below: for MouseCoin only resting places match, and for any other
    // currency only the other towers do.
    bool isCheese = KindOfTower(tower.TowerIndex) == DataTable::TowerType::Rest;
    if (tower.CafeIndex == cafe && isCheese == (currency == ItemType::MouseCoin))
      sum += Sales::YieldOf(tower, tower.Level);
  }
  return sum;
}

// ---- fame

int CafeLogic::CurrentFame(int cafeIndex) {
  auto cafe = CafeOf(cafeIndex);
  return cafe ? cafe->Fame : 0;
}
int CafeLogic::MaxFame(int cafeIndex) { return DataContainer::Instance()->FameDict.at(cafeIndex).RequireFame_Star5; }
bool CafeLogic::IsFameReached(int cafeIndex, int fame) {
  auto cafe = CafeOf(cafeIndex);
  return cafe && cafe->Fame >= fame;
}

int CafeLogic::CurrentMedalIndex(int cafeIndex) {
  auto cafe = CafeOf(cafeIndex);
  return cafe ? cafe->CalculateFameMedalIndex() : 0;
}
int CafeLogic::MedalCount() {
  return static_cast<int>(DataContainer::Instance()->FameDict.at(0).RequireFames.size()) + 1;
}

// The gain is measured as a difference because the limit can cut it: at 95 fame of 100, a deed
// worth 10 returns 5. The current cafe must have a record.
int CafeLogic::GainFame(int DataTable::FameAcquire::* deed, int times) {
  int cafe = CurrentCafeIndex(), before = CurrentFame(cafe);
  CafeOf(cafe)->AddFame(DataContainer::Instance()->FameAcquireDict.at(cafe).*deed * times);
  return CurrentFame(cafe) - before;
}

// ---- the roadmap

std::map<int, std::vector<ContentType>> CafeLogic::GetUnlockableContentTypesByMedalIndex(int cafeIndex) {
  std::map<int, std::vector<ContentType>> contents;
  for (auto& [type, row] : DataContainer::Instance()->ContentUnlockDict)
    if (row.UnlockCafeId == cafeIndex && row.IsDisplayInRoadmap)
      contents[CafeModel::MedalIndexOf(cafeIndex, row.RoadMapFame)].push_back(type);
  return contents;
}

std::map<int, std::vector<int>> CafeLogic::GetUnlockableCatIndicesByMedalIndex(int cafeIndex) {
  std::map<int, std::vector<int>> cats;
  ForFirstCatStories([&](auto& row) {
    if (row.CafeId == cafeIndex)
      cats[CafeModel::MedalIndexOf(cafeIndex, row.ConditionParam_0)].push_back(row.StoryTypeParam);
  });
  return cats;
}

// This is the fame for the roadmap; ContentLogic decides the unlocking itself, by UnlockFame or by
// a story. A type without a row gives 0.
int CafeLogic::GetRequiredFameForContentType(ContentType type) {
  auto row = DataContainer::Instance()->ContentUnlockDict.Find(type);
  return row ? row->RoadMapFame : 0;
}

int CafeLogic::GetCafeIndexFameForContentType(ContentType type) {
  auto row = DataContainer::Instance()->ContentUnlockDict.Find(type);
  return row ? row->UnlockCafeId : 0;
}

int CafeLogic::GetRequiredFameForCatStory(int cafeIndex, int catIndex) {
  std::optional<int> fame;
  ForFirstCatStories([&](auto& row) {
    if (!fame && row.CafeId == cafeIndex && row.StoryTypeParam == catIndex) fame = row.ConditionParam_0;
  });
  return fame.value_or(0);
}

// The first row for the cat decides, by the fame of the cafe that it names. The optional keeps a
// found false apart from nothing found, so a later row cannot overrule it.
bool CafeLogic::IsCatStoryUnlockable(int catIndex) {
  std::optional<bool> isUnlockable;
  ForFirstCatStories([&](auto& row) {
    if (!isUnlockable && row.StoryTypeParam == catIndex) isUnlockable = CurrentFame(row.CafeId) >= row.ConditionParam_0;
  });
  return isUnlockable.value_or(false);
}

// A content that shares its name with an app takes the picture of that app. Post borrows both text
// and picture from Mail, RecipeUpgrade only the picture of Recipe.
std::pair<std::string, Picture> CafeLogic::GetContentNameTermAndSprite(ContentType type) {
  auto name = EnumName(type);
  auto app = ParseEnum<AppType>(name);
  if (type == ContentType::Post) {
    name = "Mail";
    app = AppType::Mail;
  }
  if (type == ContentType::RecipeUpgrade) app = AppType::Recipe;
  return {"Content/" + name, type == ContentType::WorldMap ? ObjectFactory::GetGameSprite("UI_WorldMap_Btn_0")
                             : app                         ? ObjectFactory::GetAppTypeSprite(*app)
                                                           : ObjectFactory::GetContentIconSprite(type)};
}

std::pair<std::string, Picture> CafeLogic::GetCatNameTermAndSprite(int catIndex) {
  return {fmt::format("Cat/{}", catIndex), ObjectFactory::GetGameSprite("UI_PhotoApp_NewCat")};
}
