/*
 * Decides which story is told and when. Conditions that are met put cat book posts, orders and
 * stories into the save; PlayStory then starts the routine that plays the lines, or first travels
 * to the story's cafe and calls itself again. Beside this, a routine repeats the unlock check and
 * starts a due story once the player is idle at home. When a story ends or is killed, it is
 * recorded as watched, which may unlock further stories and play the next one at once. One story
 * plays at a time, guarded by _isPlaying and _travel.
 */
#include "game/progression/story/story_manager.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/pending.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/cat_news.h"
#include "game/progression/story/story_conditions.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/connection_cover.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"

namespace {
void WarnOfMissing(StoryType type, int typeParam, int storyIndex) {
  Log::Warning("Story not valid: StoryType({}), StoryTypeParam({}), StoryIndex({})", EnumName(type), typeParam,
               storyIndex);
}
// A type without conditions gives an empty span, so callers can loop over the result without a
// check. The span only views the table and owns nothing.
std::span<const DataTable::StoryUnlockCondition* const> ConditionsOf(StoryConditionType type) {
  auto conditions = DataContainer::Instance()->StoryConditionDictByConditionType.Find(type);
  if (!conditions) return {};
  return *conditions;
}

// Whether the story starts without the player's action. Some wait until the player looks at a certain tower.
bool BeginsByItself(const StoryInfo& story) {
  auto condition = DataContainer::Instance()->GetStoryUnlockCondition(StoryType::MainStory, 0, story.StoryIndex);
  bool waitsForTower = condition && condition->ConditionType == StoryConditionType::FocusTower;
  return story.IsForceWatch && !waitsForTower && story.ForceWatchMinimumCafeId <= SceneControl::CurrentCafeIndex();
}

// The player has the cat book, has delivered what the cat ordered, and has seen the cat's earlier stories.
bool IsCatReadyToTell(const DataTable::StoryUnlockCondition& condition) {
  constexpr int first = 100, step = 100;
  if (!GameLogic::Content().IsContentUnlocked(ContentType::CatBook)) return false;
  // A post that is missing or has quest index 0 asks for no delivery, so the check passes on to
  // the earlier stories.
  auto post = DataContainer::Instance()->CatBookDict.Find(condition.CatBookIndex);
  if (post && post->QuestIndex && !QuestManager::Instance()->IsSpecialOrderQuestCompleted(post->QuestIndex))
    return false;
  // A cat's stories are numbered in steps of 100: story 300 needs 200 to be watched, and 100 needs
  // none.
  return condition.StoryIndex == first ||
         StoryManager::Instance()->HasWatchedStory(StoryType::CatStory, condition.StoryTypeParam,
                                                   condition.StoryIndex - step);
}
}  // namespace

// Each day, one more overdue story is told, and the player is asked again about cafes that are not downloaded yet.
void StoryManager::OnAwake() {
  Listen(TimeManager::Instance()->OnDailyReset, [this] {
    _hasToldOverdue = false;
    _unreachedCafes.clear();
  });
}

// In the opening, the first guest arrives as the story mentions it.
bool StoryManager::KeepsGuestsAway() const { return _isPlaying && !IsPlaying(StoryId::Opening); }
// _story is null before the first story and still points to the last one afterwards, so _isPlaying
// has to be tested first.
bool StoryManager::IsPlaying(int mainStory) const {
  return _isPlaying && _story->StoryType == StoryType::MainStory && _story->StoryIndex == mainStory;
}
bool StoryManager::IsFirstTutorial() const { return Saved::Stories()->GetWatchedMainStoryIndex().empty(); }
bool StoryManager::IsFirstVisit() const {
  auto quests = DataContainer::Instance()->MainQuestDict.Find(SceneControl::CurrentCafeIndex());
  auto first = quests ? quests->Find(1) : nullptr;
  return first && IsFirstTutorial() && Saved::Quests()->GetMainQuestIndex() == first->QuestIndex;
}
void StoryManager::ShowChapterTitle() { ContextOf<StoryWindowContext>()->SetIntro(SceneControl::CurrentCafeIndex()); }
bool StoryManager::HasStory(StoryType type, int typeParam, int storyIndex) const {
  // The index may name a line inside a story: StoryOfLine gives the story to look up, and
  // PlaceOfLine the offset to add to its first line key. A story without a line at that place does
  // not count.
  auto story = DataContainer::Instance()->GetStoryInfo(type, typeParam, StoryOfLine(storyIndex));
  return story && FindLine(type, story->LocalKey + PlaceOfLine(storyIndex));
}
bool StoryManager::HasWatchedStory(StoryType type, int typeParam, int storyIndex) const {
  if (!HasStory(type, typeParam, storyIndex)) {
    WarnOfMissing(type, typeParam, storyIndex);
    return false;
  }
  return type == StoryType::CatStory ? Saved::Stories()->GetWatchedCatStoryIndex(typeParam).contains(storyIndex)
                                     : Saved::Stories()->HasWatchedMainStory(storyIndex);
}

// ---- unlocking

void StoryManager::UnlockStoryAndFeed(StoryConditionType type) {
  // May be called as often as wanted: posts and main stories that are already in the save are not
  // added again, and those still waiting for their turn are tried anew.
  for (auto condition : ConditionsOf(type))
    if (condition->CafeId == SceneControl::CurrentCafeIndex() && StoryConditions::IsMet(*condition))
      UnlockStoryWhenLocked(*condition);
}

// A tower looks the same in every cafe, so stories that were missed in an earlier cafe are told here.
void StoryManager::UnlockStoriesOfTower(int towerIndex, int towerSubIndex) {
  int cafe = SceneControl::CurrentCafeIndex();
  for (auto condition : ConditionsOf(StoryConditionType::FocusTower)) {
    // The sub index counts only for this cafe. In cafe 3, tower 2 with sub index 1 unlocks cafe
    // 3's conditions for exactly that pair, but those of cafes 1 and 2 for tower 2 whatever their
    // sub index.
    bool isOfThisCafe = condition->CafeId == cafe && condition->ConditionParam_1 == towerSubIndex;
    if (condition->ConditionParam_0 == towerIndex && (isOfThisCafe || condition->CafeId < cafe))
      UnlockStoryWhenLocked(*condition);
  }
}

void StoryManager::UnlockStoryWhenLocked(StoryType type, int typeParam, int storyIndex) {
  if (auto condition = DataContainer::Instance()->GetStoryUnlockCondition(type, typeParam, storyIndex))
    UnlockStoryWhenLocked(*condition);
}

// False if another story has to be seen first.
bool StoryManager::UnlockFeed(const DataTable::StoryUnlockCondition& condition) {
  // Condition rows without a post have index 0. A post that is already in the save returns here
  // too, which keeps its order from being added a second time.
  if (condition.CatBookIndex == 0 || Saved::Stories()->CatBookFeeds.contains(condition.CatBookIndex)) return true;
  if (!StoryConditions::HasItsTurn(condition)) return false;
  Saved::Stories()->AddCatBookFeed(condition.CatBookIndex);
  auto entry = DataContainer::Instance()->CatBookDict.Find(condition.CatBookIndex);
  if (entry && entry->QuestIndex) QuestManager::Instance()->AddSpecialOrderQuest(condition.CafeId, entry->QuestIndex);
  return true;
}

void StoryManager::UnlockStoryWhenLocked(const DataTable::StoryUnlockCondition& condition) {
  // A row with story index 0 brings only a post. If the post has to wait for its turn, its story
  // waits with it, and a later check tries both again.
  if (!UnlockFeed(condition) || condition.StoryIndex == 0) return;
  if (condition.StoryType == StoryType::CatStory) {
    // While the cat's order is open, the post is already there but the story stays locked; nothing
    // is noted about it, so another check has to come after the delivery.
    if (IsCatReadyToTell(condition))
      Saved::Stories()->AddUnlockedCatStoryIndex(condition.StoryTypeParam, condition.StoryIndex);
  } else if (StoryConditions::HasItsTurn(condition) &&
             !Saved::Stories()->GetUnlockedMainStoryIndexAllCafe().contains(condition.StoryIndex)) {
    Saved::Stories()->AddUnlockedMainStoryIndex(condition.StoryIndex);
  }
}

// In older versions the lighthouse could be lit first. Then the story about a dark tower no longer makes sense.
static void PassOverDarkTower() {
  constexpr int darkTower = 2800, lighthouseIsLit = 4100;
  if (Saved::Stories()->HasWatchedMainStory(lighthouseIsLit)) Saved::Stories()->AddWatchedMainStoryIndex(darkTower);
}

// Also unlocks stories that have become due in the meantime, or are new in an update.
void StoryManager::CheckUnlockStoryAllCafe() {
  PassOverDarkTower();
  std::vector<const DataTable::StoryUnlockCondition*> due;
  // The list is gathered completely before anything is unlocked. So the conditions are judged by
  // the save as it was before this round, and CatNews gets to see all of them together. Unlike
  // UnlockStoryAndFeed, this looks at the conditions of every cafe.
  for (auto& [type, conditions] : DataContainer::Instance()->StoryConditionDictByConditionType)
    std::ranges::copy_if(conditions, std::back_inserter(due),
                         [](auto condition) { return StoryConditions::IsMet(*condition); });
  CatNews::LeaveSomeForLater(due);
  for (auto condition : due) UnlockStoryWhenLocked(*condition);
}

// ---- which story plays

std::vector<const StoryInfo*> StoryManager::GetUnwatchedMainStoryInfo() const {
  std::vector<const StoryInfo*> stories;
  // Indices in the save that the story table does not know are passed over.
  for (int index : Saved::Stories()->GetUnwatchedMainStoryIndexAllCafe())
    if (auto story = DataContainer::Instance()->GetStoryInfo(StoryType::MainStory, 0, index)) stories.push_back(story);
  return stories;
}

std::vector<const DataTable::StoryUnlockCondition*> StoryManager::GetUnwatchedMainStoryFromUnlockCondition() const {
  std::vector<const DataTable::StoryUnlockCondition*> conditions;
  // Stories without an unlock condition drop out here, so PlayUnwatchedConditionStory cannot find
  // them, while PlayUnwatchedNextForceStory still can.
  for (auto story : GetUnwatchedMainStoryInfo())
    if (auto condition = DataContainer::Instance()->GetStoryUnlockCondition(StoryType::MainStory, 0, story->StoryIndex))
      conditions.push_back(condition);
  return conditions;
}

void StoryManager::PlayStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll) {
  // A call during another story or a journey is dropped, not queued.
  if (_isPlaying || IsPending(_travel)) return;
  int base = StoryOfLine(storyIndex);
  auto data = DataContainer::Instance();
  // May be null. HasStory below fails in that case as well, so the pointer is used only after that
  // check.
  auto story = data->GetStoryInfo(type, typeParam, base);
  if (!HasStory(type, typeParam, storyIndex)) {
    // Without this, PlayUnwatchedNextForceStory would try the missing line at every look and
    // return before it reaches another story.
    if (Saved::Stories()->WatchingMainStoryIndex == storyIndex)
      Saved::Stories()->SetWatchingMainStoryIndex(0);  // an update has removed it
    WarnOfMissing(type, typeParam, storyIndex);
    return;
  }
  auto condition = data->GetStoryUnlockCondition(type, typeParam, base);
  // Stories of these two kinds play in whatever cafe the player is in, so they need no journey.
  bool isAnywhere = condition && (condition->ConditionType == StoryConditionType::FocusTower ||
                                  condition->ConditionType == StoryConditionType::HardCoded);
  if (story->CafeId == SceneControl::CurrentCafeIndex() || isAnywhere) {
    // Set before the routine starts, because its first steps already notify listeners and change
    // windows, and a PlayStory call from there must be turned away.
    _isPlaying = true;
    _story = story;
    StartRoutine("Story", PlayLines(story, story->LocalKey + PlaceOfLine(storyIndex), isUIPopAll));
    return;
  }
  _travel = SceneControl::ChangeToCafeScene(story->CafeId);
  // After the arrival the story's cafe is the current one, so the second call plays instead of
  // travelling again. After a failure the cafe is noted, and the idle check stops asking for it.
  Listen(*_travel, [=, this](bool isThere) {
    if (isThere)
      PlayStory(type, typeParam, storyIndex, true);
    else
      _unreachedCafes.insert(story->CafeId);
  });
}

void StoryManager::PlayOnceIfUnwatchedStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll) {
  // HasStory is asked first, as HasWatchedStory would log a warning for a story without lines.
  if (!_isPlaying && HasStory(type, typeParam, storyIndex) && !HasWatchedStory(type, typeParam, storyIndex))
    PlayStory(type, typeParam, storyIndex, isUIPopAll);
}

void StoryManager::PlayHint(int storyIndex) { PlayOnceIfUnwatchedStory(StoryType::MainStory, 0, storyIndex, false); }

void StoryManager::PlayUnwatchedConditionStory(StoryConditionType type, int parameter0, int parameter1,
                                               bool isUIPopAll) {
  for (auto condition : GetUnwatchedMainStoryFromUnlockCondition()) {
    // In a cafe that was bought but not visited yet, the story waits for the player.
    if (type == StoryConditionType::FirstVisit && condition->CafeId != SceneControl::CurrentCafeIndex()) continue;
    // Both parameters must match, and the first match ends the search: one story per call, even if
    // several wait for the same condition.
    if (condition->ConditionType == type && condition->ConditionParam_0 == parameter0 &&
        condition->ConditionParam_1 == parameter1) {
      PlayStory(StoryType::MainStory, 0, condition->StoryIndex, isUIPopAll);
      return;
    }
  }
}

// True means that a story was asked for, not that it plays already: PlayStory may be travelling or
// may have cleared a missing line.
bool StoryManager::PlayUnwatchedNextForceStory() {
  if (SceneControl::IsSceneMoving()) return false;  // the player is leaving
  int line = Saved::Stories()->WatchingMainStoryIndex;
  auto begun = DataContainer::Instance()->GetStoryInfo(StoryType::MainStory, 0, StoryOfLine(line));
  // An interrupted story goes before new ones, unless its cafe could not be reached; then the
  // others get their chance. A line whose story is unknown also goes to PlayStory, which clears
  // it.
  if (line && !(begun && IsOutOfReach(*begun))) {
    PlayStory(StoryType::MainStory, 0, line, true);
    return true;
  }
  for (auto story : GetUnwatchedMainStoryInfo()) {
    if (!BeginsByItself(*story) || IsOutOfReach(*story)) continue;
    // The first overdue story finds the flag false, sets it and plays; further ones that day find
    // it true and are skipped. The loop still goes on to stories that are not overdue. The flag
    // must be tested last, or a story that is not overdue would use up the day's turn.
    if (IsOverdue(*story) && std::exchange(_hasToldOverdue, true)) continue;
    PlayStory(StoryType::MainStory, 0, story->StoryIndex, true);
    return true;
  }
  return false;
}

void StoryManager::StartForceStoryTrigger() {
  StartRoutine("ForceStory", ForceStoryTrigger());
  CheckUnlockStoryAllCafe();
  // Filled once per run of the game. Stories that become due later are not in the set and so do
  // not have to wait for a day of their own.
  if (_overdue) return;
  _overdue = Saved::Stories()->GetUnwatchedMainStoryIndexAllCafe();
  for (auto& [key, condition] : DataContainer::Instance()->StoryUnlockConditionDict.at(StoryType::MainStory))
    if (StoryConditions::IsMet(condition)) _overdue->insert(condition.StoryIndex);  // even before their turn
}

// An update may bring many stories at once, so only one a day is told of those that were due when the game started.
// Stories that unlock content do not wait, nor does the one that the shop's offers wait for.
bool StoryManager::IsOverdue(const StoryInfo& story) const {
  // The unlock index may name a line in the middle, so it is reduced to its story before
  // comparing.
  auto opensContent = [&](auto& entry) { return StoryOfLine(entry.second.UnlockMainStoryIndex) == story.StoryIndex; };
  bool isAwaited = story.StoryIndex == StoryId::Showcase || story.StoryIndex == StoryId::Shop;
  // Requires that StartForceStoryTrigger has filled _overdue; the optional is read without a
  // check.
  return _overdue->contains(story.StoryIndex) && !isAwaited &&
         std::ranges::none_of(DataContainer::Instance()->ContentUnlockDict, opensContent);
}

// The cafe could not be downloaded: the story waits for the player's next visit there, the next day, or a restart.
bool StoryManager::IsOutOfReach(const StoryInfo& story) const {
  return story.CafeId != SceneControl::CurrentCafeIndex() && _unreachedCafes.contains(story.CafeId);
}

bool StoryManager::IsIdleAtHome() const {
  return !_isPlaying && UINavigation::IsCurrent(WindowName::Home) && Input::Touches().empty() &&
         !SceneControl::IsSceneMoving() && !IsPending(_travel) && !ConnectionCover::IsShown();
}

Task<> StoryManager::ForceStoryTrigger() {
  constexpr float idleTime = 1;
  constexpr double timeBetweenLooks = 600;  // a new day may begin while the game is open
  double nextLook = Clock::Time() + timeBetweenLooks;
  for (float idle = 0;; co_await NextFrame()) {
    // This runs whether or not the player is idle, so stories are already unlocked when the next
    // quiet second comes.
    if (Clock::Time() > nextLook) {
      nextLook = Clock::Time() + timeBetweenLooks;
      CheckUnlockStoryAllCafe();
    }
    // A single frame with a touch, another window or a story starts the count again from 0.
    idle = IsIdleAtHome() ? idle + Clock::Delta() : 0;
    if (idle < idleTime) continue;
    PlayUnwatchedNextForceStory();
    co_await Seconds(1);
  }
}

Task<> StoryManager::QuietMomentAtHome() {
  constexpr float rest = 1.5f;  // longer than a story waits
  // A due story starts after about 1 second of idling, which makes IsIdleAtHome false and sets the
  // time back to 0. Reaching 1.5 seconds therefore means that none has started in the meantime.
  for (float time = 0; time < rest; co_await NextFrame()) time = IsIdleAtHome() ? time + Clock::Delta() : 0;
}

void StoryManager::PauseStory() {
  // Ignored without a story, so no flag is left behind that would hold up the first line of the
  // next one.
  if (_isPlaying) _isPaused = true;
}
void StoryManager::ResumeStory(bool isPopAll, bool isResetCurrentCamera) {
  // Reads and clears the flag in one step, so a second call does nothing and pushes no second
  // window.
  if (!_isPlaying || !std::exchange(_isPaused, false)) return;
  if (isPopAll) UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
  // Forgetting the anchor makes SetScene move the camera again, even if the next line names the
  // same anchor as before the pause.
  if (isResetCurrentCamera) _camera = CameraAnchorType::None;
}
void StoryManager::SkipStory() {
  // Stays set until PlayLine meets a line that cannot be skipped, or the story ends. The story
  // still counts as playing, so listeners get false here and once more from End.
  _isSkipping = true;
  OnStoryPlaying.Raise(false);
}
void StoryManager::KillStory(bool isSkipUIRestore, bool isSkipCameraRestore) {
  if (!_isPlaying) return;
  StopRoutine("Story");  // and with it the text and the event of its line
  // End must come before AddWatchedStory, which may start the next story: PlayStory refuses while
  // _isPlaying is set. _story stays valid, as End does not clear it.
  End(isSkipUIRestore, isSkipCameraRestore);
  AddWatchedStory(*_story);
}

// ---- after a story

void StoryManager::AddWatchedStory(const StoryInfo& story) {
  if (story.StoryType == StoryType::MainStory)  // also after watching it again
    Saved::Stories()->SetWatchingMainStoryIndex(0);
  else
    Tell(Deed::WatchCatStory);
  // Watching a story again ends here, so its reward and its follow-ups come once.
  if (HasWatchedStory(story.StoryType, story.StoryTypeParam, story.StoryIndex)) return;
  if (story.StoryType == StoryType::CatStory) {
    Saved::Stories()->AddWatchedCatStoryIndex(story.StoryTypeParam, story.StoryIndex);
    // Must follow the line above, so that conditions about the end of this story find it in the
    // save.
    UnlockStoryAndFeed(StoryConditionType::CatStoryEnd);
    int order = DataContainer::Instance()->GetQuestIndex(story.StoryTypeParam, story.StoryIndex);
    if (QuestManager::IsSpecialOrderQuestCompleted(order)) Tell(Deed::DeliverSpecialOrder);
    QuestManager::Instance()->RemoveSpecialOrderQuest(order);
  } else {
    Saved::Stories()->AddWatchedMainStoryIndex(story.StoryIndex);
    StoryConditions::NoteWatched(story.StoryIndex);
    // Unlocks before the next line searches, since that search covers unlocked stories only. The
    // next story may then be playing already while the reward below is given; story still refers
    // to the one that ended.
    UnlockStoryAndFeed(StoryConditionType::MainStoryEnd);
    PlayUnwatchedConditionStory(StoryConditionType::MainStoryEnd, story.StoryIndex, 0, true);
  }
  UnlockStoryAndFeed(StoryConditionType::ReachFame);
  if (!story.Reward) return;
  Item::AddItem(*story.Reward, ItemChangeReason::Story);
  CollectEffect::ExecuteEffectWithText(*story.Reward);
}
