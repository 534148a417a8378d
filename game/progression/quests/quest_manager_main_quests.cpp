/*
 * Runs the chain of main quests of each cafe, from the first progress to the reward. Reported
 * deeds arrive in Count, which either adds to a saved number or has the progress read again from
 * the save; RefreshMainQuest then marks the quest as completed. Collecting grants the reward and
 * starts the next quest by its Order. The save holds index, value and collected flag per cafe,
 * while the manager holds only the quest of the current cafe, so Initialize has to run after each
 * change of cafe. QuestOnShow picks what the player sees, which may be a quest of another cafe.
 */
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/grown_floor.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/quests/quest_on_show.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/windows/home/main_quest_context.h"

namespace {
constexpr int QuestWithOffer = 3000;  // brings a promotion

// A deed may stand here more than once: LevelUpTower serves both UpgradeTower, whose level is read
// from the save, and UpgradeAny, which is counted.
const DeedTable<MainQuestType> Deeds = {
    {Deed::BuildTower, MainQuestType::BuildTower},
    {Deed::HireWorker, MainQuestType::HireWorker},
    {Deed::SellDripCoffee, MainQuestType::MakeDrip},
    {Deed::SellFromShowcase, MainQuestType::SellShowcase},
    {Deed::GainMouseCoins, MainQuestType::GetMouseCoin},
    {Deed::LevelUpTower, MainQuestType::UpgradeTower},
    {Deed::ResetTower, MainQuestType::UpgradeTower},
    {Deed::LevelUpTower, MainQuestType::UpgradeAny},
    {Deed::EmptyTipBox, MainQuestType::GetTipBox},
    {Deed::EmptyCheeseBox, MainQuestType::GetMagician},
    {Deed::TakePhoto, MainQuestType::TakePhoto},
    {Deed::WakeWorker, MainQuestType::WakeUpWorker},
    {Deed::ClearSuddenQuest, MainQuestType::ClearSuddenQuest},
    {Deed::OpenCafe, MainQuestType::OpenCafe},
};

// The progress of these is not counted, but read from the save by `ProgressInSave`.
bool IsReadFromSave(MainQuestType type) {
  using enum MainQuestType;
  return type == DoResearch || type == BuildTower || type == UpgradeTower || type == HireWorker || type == OpenCafe;
}

// For tower quests the conditions name cafe, tower and sub-index, so these can also be checked
// from another cafe. HireWorker looks at the cafe where the player is, and the counted types at
// the saved value. A tower that is not built has level 0.
QuestProgress ProgressInSave(const DataTable::MainQuest& quest) {
  int first = static_cast<int>(quest.Condition_0);
  auto tower = std::ranges::find_if(Saved::Towers()->TowerModelDict, [&](auto& model) {
    return model.CafeIndex == first && model.TowerIndex == static_cast<int>(quest.Condition_1) &&
           model.TowerSubIndex == static_cast<int>(quest.Condition_2);
  });
  bool isBuilt = tower != Saved::Towers()->TowerModelDict.end();
  switch (quest.QuestType) {
    case MainQuestType::DoResearch:
      return {Saved::Recipes()->RecipeModelDict.Has(first), 1};
    case MainQuestType::BuildTower:
      return {isBuilt, 1};
    case MainQuestType::UpgradeTower:
      return {isBuilt ? tower->Level : 0, static_cast<int>(quest.Condition_3)};
    case MainQuestType::HireWorker:
      return {Saved::Towers()->CalculateWorkerCount(SceneControl::CurrentCafeIndex()), first};
    case MainQuestType::OpenCafe:
      return {Saved::Cafes()->CafeModelDict.Has(first), 1};
    default:
      return {Saved::Quests()->GetMainQuestValue(), first};
  }
}

// A rush order may be for a menu of another cafe than the one whose quest asks for an order. On the way to another cafe
// all quests wait.
void CountRushOrdersForWaitingQuests(int amount) {
  for (auto& [cafe, questIndex] : Saved::Quests()->MainQuestIndexDict) {
    auto quest = DataContainer::Instance()->GetMainQuest(questIndex);
    // The manager's own quest is left out, because Count passes the deed on to AchieveMainQuest
    // afterwards and it would count twice. During a journey the manager has no quest, so none is
    // left out.
    bool isWaiting = quest && quest != QuestManager::Instance()->MainQuest();
    if (isWaiting && quest->QuestType == MainQuestType::ClearSuddenQuest)
      Saved::Quests()->AddMainQuestValue(amount, cafe);
  }
}

void Count(MainQuestType type, const DeedDone& done) {
  if (type == MainQuestType::ClearSuddenQuest) CountRushOrdersForWaitingQuests(done.Amount);
  // The amount does not matter for these types: the progress is worked out anew from the save.
  if (IsReadFromSave(type))
    QuestManager::Instance()->RefreshMainQuest(type);
  else
    QuestManager::Instance()->AchieveMainQuest(type, done.Amount);
}
const CountsDeeds s_counts(Scorekeeper::MainQuests, Deeds, Count);

void GrantRewardsOf(const DataTable::MainQuest& quest) {
  for (auto& reward : quest.Rewards) Item::AddItem(reward, ItemChangeReason::MainQuest);
  // The flag is set for the quest's own cafe, which need not be the current one. It keeps the
  // reward from being granted again when a cafe is entered.
  Saved::Quests()->SetMainQuestCollected(true, quest.CafeId);
  AttributionManager::TrackEvent_Quest(quest.QuestIndex);
  EventAnalyticsManager::TrackEvent("quest_complete", {{"quest_id", quest.QuestIndex}});
  CloudServicesManager::LogDesignEvent(fmt::format("Quest:{}:End", quest.QuestIndex));
  CloudServicesManager::LogInflowEvent(InflowCategory::QUEST, InflowValue::END, std::to_string(quest.QuestIndex));
  StoryManager::Instance()->UnlockStoryAndFeed(StoryConditionType::MainQuestClear);
  if (quest.QuestIndex == QuestWithOffer) GameLogic::Shop().AddPromotion(ProductId::DripSkin1);
  Saved::User()->AddStatistic(StatId::CollectedQuests, 1);
}

// Quests of other cafes that ask for a tower, whether it is built or not.
std::vector<const DataTable::MainQuest*> BuildingQuestsElsewhere() {
  std::vector<const DataTable::MainQuest*> quests;
  for (auto& [cafe, questIndex] : Saved::Quests()->MainQuestIndexDict) {
    auto quest = DataContainer::Instance()->GetMainQuest(questIndex);
    // The key is the cafe that gave the quest, not the one where the tower belongs: a quest of
    // cafe 0 may ask for a tower in cafe 1.
    bool isRunning = quest && cafe != SceneControl::CurrentCafeIndex() && !Saved::Quests()->GetMainQuestCollected(cafe);
    if (isRunning && quest->QuestType == MainQuestType::BuildTower) quests.push_back(quest);
  }
  return quests;
}

// A quest for the next tower of a grown floor, without a reward. A reward that waits in another cafe comes first, and
// so does a renovation, unless the tower can be paid already.
const DataTable::MainQuest* CallOfGrownFloor() {
  // One shared row, filled in again on each call, so a pointer from an earlier call shows the
  // latest tower. It is in no table and has no successor.
  static const Static<DataTable::MainQuest> s_call;
  int here = SceneControl::CurrentCafeIndex();
  if (QuestOnShow::IsRewardWaitingElsewhere()) return nullptr;
  bool isRenovationDue = GameLogic::Cafe().CanPrestige(here);
  // A calling floor gets its quest even when a renovation is due. A floor that is merely in reach
  // gets it only when none is due.
  if (!GrownFloor::IsCalling(here) && (isRenovationDue || !GrownFloor::IsInReach(here))) return nullptr;
  auto next = GrownFloor::NextTower(here);
  s_call->QuestType = MainQuestType::BuildTower;
  s_call->Condition_0 = here;
  s_call->Condition_1 = next->TowerIndex;
  s_call->Condition_2 = next->TowerSubIndex;
  return &*s_call;
}

// Takes the items by value, since the routine waits for a quiet moment and outlives the caller's
// list. They have been granted already; this only shows the effect.
Task<> ShowAtHome(std::vector<Item> rewards) {
  co_await StoryManager::Instance()->QuietMomentAtHome();
  for (auto& reward : rewards) CollectEffect::ExecuteEffectWithText(reward);
}
}  // namespace

const DataTable::MainQuest* QuestOnShow::FromElsewhere() {
  bool hasRoom = GrownFloor::NextTower(SceneControl::CurrentCafeIndex());  // else a renovation has to come first
  // Without room for another tower, the cafe's own quest goes first. If it has none, the quest
  // from elsewhere is still offered.
  if (!hasRoom && QuestManager::Instance()->MainQuest()) return nullptr;
  for (auto quest : BuildingQuestsElsewhere())
    if (quest->Condition_0 == SceneControl::CurrentCafeIndex() && !ProgressInSave(*quest).IsReached()) return quest;
  return nullptr;
}

bool QuestOnShow::IsRewardWaitingElsewhere() {
  return std::ranges::any_of(BuildingQuestsElsewhere(), [](auto quest) { return ProgressInSave(*quest).IsReached(); });
}

// A completed quest comes first, so that its reward can be collected. After it come a tower wanted
// by another cafe, the cafe's own quest, and last the call of a grown floor.
const DataTable::MainQuest* QuestOnShow::Get() {
  auto current = QuestManager::Instance()->MainQuest();
  if (QuestManager::Instance()->IsMainQuestCompleted()) return current;
  if (auto quest = FromElsewhere()) return quest;
  return current ? current : CallOfGrownFloor();
}

void QuestManager::Initialize() {
  Listen(CameraRaycaster::OnReceiverDetected, &QuestManager::OnReceiverDetected);
  CollectRewardsOfOpenedCafes();
  InitializeMainQuest();
  InitializeSpecialOrderQuest();
  if (Saved::Cafes()->CafeModelDict.Count() > 1) InitializeOnboardingQuest();
  InitializeSuddenQuest();
  // Set last, so it becomes true only when all parts are ready for the new cafe.
  IsInitialized = true;
}

// Clears only what is in memory. The saved index, value and flag remain, and InitializeMainQuest
// resumes from them.
void QuestManager::ResetMainQuest() {
  IsInitialized = false;
  _mainQuest = nullptr;
  _isMainQuestCompleted = false;
}

void QuestManager::InitializeMainQuest() {
  int questIndex = Saved::Quests()->GetMainQuestIndex();
  _mainQuest = DataContainer::Instance()->GetMainQuest(questIndex);
  _isMainQuestCompleted = false;
  // A collected quest is the last one of its chain, or one whose reward was granted from another
  // cafe. EndMainQuest moves on if there is a successor: after Order 7 it looks for Order 8. It
  // reads _mainQuest, which therefore has to be set before.
  if (_mainQuest && Saved::Quests()->GetMainQuestCollected())
    EndMainQuest();  // an update may have added quests
  else
    ContinueMainQuest(questIndex);
}

void QuestManager::OnReceiverDetected() { ResetNoInputTime(); }

void QuestManager::StartMainQuest(int questIndex) {
  // Has to come before ContinueMainQuest, which checks the progress at once. A value of 50 left
  // from the last quest would complete a new one that asks for 20.
  Saved::Quests()->SetMainQuestValue(0);
  ContinueMainQuest(questIndex);
}

void QuestManager::ContinueMainQuest(int questIndex) {
  _mainQuest = DataContainer::Instance()->GetMainQuest(questIndex);
  _isMainQuestCompleted = false;
  if (!_mainQuest) {
    Log::Error("Can't find main quest with index {}", questIndex);
    MainQuestContext::Shared()->RefreshMainQuest();
    return;
  }
  // The save is brought up to date before the refresh below, which can complete the quest
  // immediately if its condition is already met, such as a tower that stands.
  Saved::Quests()->SetMainQuestCollected(false);
  Saved::Quests()->SetMainQuestIndex(questIndex);
  MainQuestContext::Shared()->RefreshMainQuest();
  RefreshMainQuest();
  StoryManager::Instance()->UnlockStoryAndFeed(StoryConditionType::MainQuestStart);
  ResetNoInputTime();
}

void QuestManager::AchieveMainQuest(MainQuestType type, int amount) {
  if (!_mainQuest || _mainQuest->QuestType != type) return;
  Saved::Quests()->AddMainQuestValue(amount);
  RefreshMainQuest(type);
}
void QuestManager::RefreshMainQuest() {
  if (_mainQuest)
    RefreshMainQuest(_mainQuest->QuestType);
  else
    MainQuestContext::Shared()->RefreshMainQuest();
}
void QuestManager::RefreshMainQuest(MainQuestType type) {
  if (!_mainQuest || _mainQuest->QuestType != type) return;
  // The flag lets the sound and the saving happen once per quest. Later deeds only refresh the
  // display.
  if (auto progress = MainQuestProgress(); !_isMainQuestCompleted && progress.IsReached()) {
    _isMainQuestCompleted = true;
    // Keeps the completion through a renovation and a change of cafe: if level 10 was reached and
    // the tower falls back to 1, MainQuestProgress still returns 10.
    if (IsReadFromSave(type)) Saved::Quests()->SetMainQuestValue(progress.Value);
    SoundManager::Instance()->Play(SoundChannel::SFX, "QuestClear");
    ResetNoInputTime();  // a hint would still point at the finished quest
  }
  MainQuestContext::Shared()->RefreshMainQuest();
}

void QuestManager::ForceCompleteMainQuest() {
  if (!_mainQuest) return;
  // Only the flag is set and no value is saved, so after a change of cafe the real progress
  // decides again.
  _isMainQuestCompleted = true;
  MainQuestContext::Shared()->RefreshMainQuest();
}

// Progress is never lost, even if a renovation resets the levels of the towers.
QuestProgress QuestManager::MainQuestProgress() const {
  // The default is 0 of 1, so a missing quest never looks reached.
  if (!_mainQuest) return {};
  auto [value, target] = ProgressInSave(*_mainQuest);
  return {std::max(value, Saved::Quests()->GetMainQuestValue()), target};
}

void QuestManager::CollectMainQuestReward() {
  if (!_mainQuest || !_isMainQuestCompleted) return;
  // The reward comes first, because EndMainQuest replaces _mainQuest. If a next quest starts, it
  // also clears the collected flag that was set here.
  GrantRewardsOf(*_mainQuest);
  EndMainQuest();
}

// The reward for opening a cafe waits in the one before it. Players who have moved on get it here.
void QuestManager::CollectRewardsOfOpenedCafes() {
  auto saved = Saved::Quests();
  std::vector<Item> rewards;
  for (auto& [cafe, questIndex] : saved->MainQuestIndexDict) {
    auto quest = DataContainer::Instance()->GetMainQuest(questIndex);
    // The current cafe is skipped: there the player collects the reward by hand. Elsewhere the
    // flag stays set, and InitializeMainQuest goes on to the next quest when the player returns.
    if (cafe == SceneControl::CurrentCafeIndex() || !quest || quest->QuestType != MainQuestType::OpenCafe) continue;
    bool isOpened = Saved::Cafes()->CafeModelDict.Has(static_cast<int>(quest->Condition_0));
    if (!isOpened || saved->GetMainQuestCollected(cafe)) continue;
    GrantRewardsOf(*quest);
    rewards.insert(rewards.end(), quest->Rewards.begin(), quest->Rewards.end());
  }
  if (!rewards.empty()) StartRoutine("Rewards", ShowAtHome(rewards));
}

std::optional<int> QuestManager::OtherCafeWithQuests() const {
  auto saved = Saved::Quests();
  std::optional<int> newest;
  for (auto& [cafe, quests] : DataContainer::Instance()->MainQuestDict) {
    if (cafe == SceneControl::CurrentCafeIndex() || !Saved::Cafes()->CafeModelDict.Has(cafe)) continue;
    auto current = saved->MainQuestIndexDict.Find(cafe);  // null for a cafe that was never entered
    auto quest = current ? DataContainer::Instance()->GetMainQuest(cafe, *current) : nullptr;
    // A cafe is at its end only if its last quest is known, collected and without a successor. One
    // that is unlocked but was never entered therefore counts as having quests, and so does one
    // with an uncollected reward.
    bool isAtEnd = quest && saved->GetMainQuestCollected(cafe) && !quests.Find(quest->Order + 1);
    if (!isAtEnd) newest = cafe;
  }
  return newest;
}

void QuestManager::EndMainQuest() {
  auto quests = DataContainer::Instance()->MainQuestDict.Find(_mainQuest->CafeId);
  if (auto next = quests ? quests->Find(_mainQuest->Order + 1) : nullptr) {
    // Prepare runs before the start, because StartMainQuest reads the progress and refreshes the
    // display straight away.
    if (auto way = QuestWay::Find(next->QuestType); way && way->Prepare) way->Prepare(*next);
    StartMainQuest(next->QuestIndex);
    return;
  }
  // The chain is finished. Index and collected flag stay in the save, so a successor added later
  // is found when the cafe is next entered.
  _mainQuest = nullptr;
  _isMainQuestCompleted = false;
  MainQuestContext::Shared()->RefreshMainQuest();
}
