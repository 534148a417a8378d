#include "game/devtools/overlay/debug_options.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"

FIELDS(DebugCategory::Assets, ItemType, Amount, Index, InfinityCoin, InfinityMouseCoin, InfinityGem, AddItem,
       SubtractItem)
FIELDS(DebugCategory::MainQuest, MainQuestIndex, ForceCompleteMainQuest, ForceStartMainQuest)
FIELDS(DebugCategory::Story, StoryType, StoryTypeParam, StoryIndex, PlayStory, CompleteCurrentCafeMainStory)
FIELDS(DebugCategory::Cafe, CafeId, MoveCafe)
FIELDS(DebugCategory::InGame, GameSpeed, SetGameSpeed)
FIELDS(DebugCategory::Time, SpendTimeSec, SpendTime)
FIELDS(DebugCategory::SaveData, LocalSave)
FIELDS(DebugCategory::Reset, ResetCafeId, ResetCafe, ResetDaily)

DebugOptions& DebugOptions::Current() {
  static DebugOptions s_options;
  return s_options;
}

namespace DebugCategory {
namespace {

constexpr int EndlessMantissa = 999;
constexpr int EndlessExponent = 100;
constexpr int EndlessCash = 999'999;

void Grant(::ItemType type, double amount, int id) { Item::AddItem({type, amount, id}, ItemChangeReason::DebugTool); }
void EndStory() { StoryManager::Instance()->KillStory(false, false); }

}  // namespace

void Assets::InfinityCoin() { Grant(::ItemType::Coin, EndlessMantissa, EndlessExponent); }
void Assets::InfinityMouseCoin() { Grant(::ItemType::MouseCoin, EndlessMantissa, EndlessExponent); }
void Assets::InfinityGem() { Grant(::ItemType::Cash, EndlessCash, 0); }
void Assets::AddItem() { Grant(ItemType, Amount, Index); }
void Assets::SubtractItem() { Item::SubtractItem(Item(ItemType, Amount, Index), ItemChangeReason::DebugTool); }

void MainQuest::ForceCompleteMainQuest() { QuestManager::Instance()->ForceCompleteMainQuest(); }
void MainQuest::ForceStartMainQuest() { QuestManager::Instance()->StartMainQuest(MainQuestIndex); }

void Story::PlayStory() {
  EndStory();
  StoryManager::Instance()->PlayStory(StoryType, StoryTypeParam, StoryIndex, true);
}

void Story::CompleteCurrentCafeMainStory() {
  EndStory();
  for (auto& [key, story] : DataContainer::Instance()->StoryInfoDict.at(DataTable::StoryType::MainStory))
    if (story.CafeId == SceneControl::CurrentCafeIndex()) Saved::Stories()->AddWatchedMainStoryIndex(story.StoryIndex);
  SceneControl::GoToSplash();  // saves the watched stories first
}

// A save in which a cafe is skipped counts as damaged.
void Cafe::MoveCafe() {
  int nextCafe = Saved::Cafes()->CafeModelDict.Count();
  if (CafeId <= nextCafe && DataContainer::Instance()->CafeDict.contains(CafeId))
    SceneControl::ChangeToCafeScene(CafeId);
  else
    Log::Error("[DebugOptions] The cafe with the id {} is neither open nor the next one", CafeId);
}

void InGame::SetGameSpeed() { Clock::SetScale(GameSpeed); }

void Time::SpendTime() {
  auto timers = Saved::Times();
  timers->AddTimerPassedSecondsAll(SpendTimeSec);
  timers->SpendTimeAllCountDownTimer(SpendTimeSec);
}

void SaveData::LocalSave() { SaveDataController::Instance()->Backup(false, false); }

void Reset::ResetDaily() {
  for (auto key : TimeDataModel::TimerKey::All) Saved::Times()->RemoveTimer(key);
}

}  // namespace DebugCategory
