/*
 * Runs the cycle of sudden quests: wait for a pause, draw a quest for the current cafe, save it,
 * and wait until it is gone. One routine, held in _suddenQuests, drives this, and the save decides
 * whether a quest exists. A draw first picks a difficulty by weight, which then sets both the
 * range of the amount and the rarity of the reward skill. Separate from the cycle, GoToMenuTower
 * leads the player to the tower of a menu, and OnCompleteSuddenQuest hands out the reward.
 */
#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/app/start/initializer.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/cafe/skill_effects.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/items/skill.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/random_picker.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/offline_timer.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"

// Orders that appear automatically, one at a time: a number of one menu within a time limit, for a skill or a chest.

namespace {

const DataTable::SuddenQuestConfig& Config() { return DataContainer::Instance()->SuddenQuestConfig; }

// Several choices may have the same value. 0 if none has a weight.
int PickByWeight(const std::vector<RandomPicker::Item>& choices) {
  // The draw runs on positions instead of values, so that equal values stay separate choices. With
  // the values 5, 10 and 5, picking position 2 returns the third choice's 5.
  auto byPlace = choices;
  for (int place = 0; auto& choice : byPlace) choice.Id = place++;
  auto picked = RandomPicker(byPlace).Pick();
  return picked ? choices[picked->Id].Id : 0;
}

// Each difficulty from 1 to 4 uses two neighbouring bounds: 2 draws from the bronze maximum up to
// the silver maximum. Any other difficulty, such as the 0 of a draw without weights, gives 0.
int RandomAmount(int difficulty) {
  auto& config = Config();
  std::array bounds{config.MenuMinCount, config.MenuBronzeMaxCount, config.MenuSilverMaxCount, config.MenuGoldMaxCount,
                    config.MenuPlatinumMaxCount};
  if (difficulty < 1 || difficulty >= std::ssize(bounds)) return 0;
  return Random::Int(bounds[difficulty - 1], bounds[difficulty] + 1);
}

// A skill for one menu is a reward only where that menu can be made.
std::vector<int> RewardSkills(int difficulty, const std::vector<int>& menus) {
  // The difficulty is compared directly with the rarity of the skill, so a difficulty without
  // matching rows gives an empty list and no quest.
  std::vector<int> skills;
  for (auto& [index, row] : DataContainer::Instance()->SuddenQuestSkillDict) {
    bool isForOneMenu =
        row.Type == SkillType::AddMenuCategorySellPrice || row.Type == SkillType::IncreaseMenuTowerSpeed;
    if (row.Rarity == difficulty && (!isForOneMenu || std::ranges::count(menus, row.TypeParam)))
      skills.push_back(index);
  }
  return skills;
}

void PlaceChest(int rarity) {
  int reward = RandomPickManager::Instance()->SuddenQuestChestRewardRandomPick(rarity);
  auto place = TerrainManager::Instance()->GetRandomActiveSkillWayPoint();
  ObjectFactory::CreateChestRewardObject(place.Position, reward);
  // Saved along with the object, so the cafe's data knows of the chest that stands in the scene.
  Saved::CurrentCafe()->AddChestReward(reward);
}

int TowerOfMenu(int menuIndex) { return static_cast<int>(CategoryOfRecipe(menuIndex)); }

// Time while the computer sleeps counts, too.
Task<> WaitAlsoAsleep(double seconds) {
  while (seconds > 0) {
    auto before = ServerClock::DateTimeUtcNow();
    co_await Seconds(1);
    // Takes off the time that really passed, but at least 1 second, so the wait also ends if the
    // clock is set back. If the computer sleeps for 200 seconds during one step, about 200 come
    // off at once. A wait of 0 or less ends immediately.
    seconds -= std::max(1., std::chrono::duration<double>(ServerClock::TimeSince(before)).count());
  }
}

// This cafe, if it makes the menu, else the last one that does.
std::optional<int> CafeToMake(int menuIndex) {
  auto cafes = GameLogic::Recipe().GetRecipeContainsCafeIndexes(menuIndex);
  int here = SceneControl::CurrentCafeIndex();
  // Must come before the maximum, which is undefined for an empty list.
  if (cafes.empty()) return {};
  return std::ranges::count(cafes, here) > 0 ? here : std::ranges::max(cafes);
}

}  // namespace

// ---- when a quest appears

// The pause continues when the player changes cafes. Time away from the game shortens only the first pause.
void QuestManager::InitializeSuddenQuest() {
  // The running routine marks the cycle as started, so later calls do not start a second one.
  // While the content is locked, the start is left to OnContentUnlocked.
  if (_suddenQuests) return;
  if (GameLogic::Content().IsContentUnlocked(ContentType::SuddenQuest))
    _suddenQuests = StartRoutine(SuddenQuestRoutine(false));
  else
    Listen(GameLogic::Content().OnContentUnlocked, &QuestManager::OnContentUnlocked);
}

void QuestManager::OnContentUnlocked(ContentType content) {
  if (content == ContentType::SuddenQuest && !_suddenQuests) _suddenQuests = StartRoutine(SuddenQuestRoutine(true));
}

// A fresh unlock has no first pause. Otherwise the time away is taken off, but only if no quest is
// waiting in the save: a pause of 600 seconds after 900 away becomes -300, and the quest comes
// without a wait.
Task<> QuestManager::SuddenQuestRoutine(bool wasUnlockedNow) {
  int coolTime = wasUnlockedNow ? 0 : GetRandomSuddenQuestCoolTime();
  if (!HasSuddenQuest() && OfflineTimer::HasInstance()) coolTime -= OfflineTimer::Instance()->GetOfflineSeconds();
  co_await Until([] { return Initializer::Instance()->IsInitialized; });
  for (;; coolTime = GetRandomSuddenQuestCoolTime()) {
    // The pause begins only when the previous quest is gone. If no quest could be drawn after it,
    // the loop simply waits for another pause.
    co_await Until([this] { return !HasSuddenQuest(); });
    co_await WaitAlsoAsleep(coolTime);
    ForceAddSuddenQuest();
  }
}

bool QuestManager::HasSuddenQuest() const { return !Saved::Quests()->SuddenQuestModels.empty(); }

void QuestManager::ForceAddSuddenQuest() {
  // Checked again here, because a quest may have been added during the pause.
  if (HasSuddenQuest()) return;
  if (auto draw = GetRandomSuddenQuest(GetSuddenQuestDifficulty()))
    Saved::Quests()->AddSuddenQuest(draw->MenuIndex, draw->Amount, Config().SuddenQuestDuration, draw->SkillIndex);
}

// ---- what a quest asks for

int QuestManager::GetSuddenQuestDifficulty() const {
  auto& config = Config();
  return PickByWeight({{1, config.BronzeGroupProbability},
                       {2, config.SilverGroupProbability},
                       {3, config.GoldGroupProbability},
                       {4, config.PlatinumGroupProbability}});
}

int QuestManager::GetRandomSuddenQuestCoolTime() const {
  auto& config = Config();
  // The table's values are multiplied by 60 because the routine counts in seconds: a drawn 5
  // becomes 300.
  return 60 * PickByWeight({{config.CoolTime_1, config.CoolTimeProbability_1},
                            {config.CoolTime_2, config.CoolTimeProbability_2},
                            {config.CoolTime_3, config.CoolTimeProbability_3}});
}

// Empty if the cafe can make no menu or no skill fits the difficulty; callers then leave the save
// as it is.
std::optional<SuddenQuestDraw> QuestManager::GetRandomSuddenQuest(int difficulty) const {
  auto menus = GameLogic::Recipe().CalculateAvailableRecipes(SceneControl::CurrentCafeIndex());
  auto skills = RewardSkills(difficulty, menus);
  if (menus.empty() || skills.empty()) return {};
  return SuddenQuestDraw{.MenuIndex = AnyOf(menus), .Amount = RandomAmount(difficulty), .SkillIndex = AnyOf(skills)};
}

// Replaces the running quest with a different one and gives it the full duration again. Returns
// false, with the quest untouched, if there is none, if it is completed or expired, or if no
// attempt brought a different one.
bool QuestManager::ChangeSuddenQuest() {
  constexpr int attempts = 10;  // to draw a different quest
  if (!HasSuddenQuest()) return false;
  auto& quest = *Saved::Quests()->SuddenQuestModels.front();
  if (quest.IsCompleted || quest.QuestEndDate <= ServerClock::DateTimeUtcNow()) return false;
  SuddenQuestDraw current{quest.TargetMenuIndex, quest.TargetMenuCount, quest.RewardSkillIndex};
  for (int attempt = 0; attempt < attempts; attempt++) {
    auto draw = GetRandomSuddenQuest(GetSuddenQuestDifficulty());
    // An empty draw uses up an attempt too, but the next one draws a new difficulty and may
    // succeed. A draw counts as different if the menu, the amount or the skill differs.
    if (!draw || *draw == current) continue;
    Saved::Quests()->ChangeSuddenQuest(draw->MenuIndex, draw->Amount, Config().SuddenQuestDuration, draw->SkillIndex);
    return true;
  }
  return false;
}

// ---- the way to its tower

void QuestManager::GoToMenuTower(int menuIndex, std::optional<int> cafeIndex) {
  // While a trip is under way, further requests are ignored.
  if (!_guiding) _guiding = StartRoutine(TravelToMenuTower(menuIndex, cafeIndex));
}

Task<> QuestManager::TravelToMenuTower(int menuIndex, std::optional<int> cafeIndex) {
  // A cafe given by the caller is taken as it is; only without one is a cafe searched for. The
  // tower is focused only if QuestGuide reports that the cafe was reached.
  if (!cafeIndex) cafeIndex = CafeToMake(menuIndex);
  if (!cafeIndex)
    QuestGuide::TellMissingTower(TowerOfMenu(menuIndex));
  else if (co_await QuestGuide::Reach(*cafeIndex))
    FocusToMenuTower(menuIndex);
}

void QuestManager::FocusToMenuTower(int menuIndex) {
  // Checked even after the trip, because the caller may have named a cafe without this tower.
  auto tower = Tower::GetAnyTower(TowerOfMenu(menuIndex));
  if (!tower) {
    QuestGuide::TellMissingTower(TowerOfMenu(menuIndex));
    return;
  }
  UINavigation::PopUntil(WindowName::Home);
  tower->OnClickObject();
  // The click need not lead to focus mode, so the button is pressed only if the tower has the
  // focus and its window is on top.
  if (tower->IsFocused && UINavigation::IsCurrent(WindowName::FocusMode))
    ContextOf<FocusModeWindowContext>()->PressMakeOrderButton();
}

// ---- its reward

void QuestManager::OnCompleteSuddenQuest(SuddenQuestModel& quest) {
  SoundManager::Instance()->Play(SoundChannel::SFX, "QuestClear");
  // If the table no longer has the skill, the player gets no reward, but the deed below still
  // counts.
  if (auto row = DataContainer::Instance()->SuddenQuestSkillDict.Find(quest.RewardSkillIndex)) {
    auto skill = std::make_shared<SuddenQuestSkill>(*row);
    ContextControl::ToastSystemMessage(skill->GetSkillDescription());
    // A chest is placed in the cafe at once and never reaches SkillManager, unlike the other
    // skills.
    if (row->Type == SkillType::ChestReward) {
      PlaceChest(row->Rarity);
    } else {
      SkillManager::Instance()->AddSkill(skill);
      CreateSkillEffects(*skill);
    }
  }
  Tell(Deed::ClearSuddenQuest);
}
