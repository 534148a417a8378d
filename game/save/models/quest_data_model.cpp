/*
 * Keeps the progress of four kinds of quest: main quests, special orders, sudden quests that run
 * out, and the missions of the first days. Main quests and the lists of special orders are kept by
 * cafe, and where the cafe may be left out, the current one from the cafe model is used, so that
 * model must be available. Changes to the lists of sudden quests and missions also raise an event
 * of their own. Whether a main quest is finished is not decided here: callers set its index, value
 * and collected flag.
 */
#include "game/save/models/quest_data_model.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/save/backend_util.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

namespace {
using SuddenQuests = std::vector<std::shared_ptr<SuddenQuestModel>>;

// Used for reading and for the clean-up, so both drop the same quests. A quest has ended at the
// very moment of its end date.
bool HasEnded(const std::shared_ptr<SuddenQuestModel>& quest) {
  return quest->IsCompleted || quest->QuestEndDate <= ServerClock::DateTimeUtcNow();
}

// Sudden quests have no key. Finished, damaged and duplicate ones are not read.
struct StoredSuddenQuests {
  SuddenQuests& Quests;

  Json WriteRecords() const {
    auto list = BackendUtil::GetParamList();
    for (auto& quest : Quests) list.push_back(SaveFields::Write(*quest));
    return list;
  }
  void ReadRecords(const Json& stored) {
    Quests.clear();
    SaveFields::ReadEach(stored, DamagedRecords::Skip, [&](const Json& item) {
      auto quest = std::make_shared<SuddenQuestModel>();
      SaveFields::Read(*quest, item);
      // The search finds the first equal item, so a different address means that this one is a
      // repeat: in A, B, A the last is refused. This needs `item` to be the element of `stored`
      // itself, not a copy.
      if (&item != &*std::ranges::find(stored, item)) throw std::runtime_error("a sudden quest is there twice");
      if (!HasEnded(quest)) Quests.push_back(quest);
    });
  }
};

// A list, or in older saves an object with the quest indexes as names.
struct StoredOnboardingQuests {
  Records<OnboardingQuestModel>& Quests;

  Json WriteRecords() const { return Quests.WriteRecords(); }
  void ReadRecords(const Json& stored) {
    // Iterating over an object yields its values, so {"3": a, "5": b} becomes [a, b] and the names
    // are dropped.
    Quests.ReadRecords(stored.is_object() ? Json(Json::array_t(stored.begin(), stored.end())) : stored);
  }
};
}  // namespace

void QuestDataModel::Store(SaveFields& save) {
  save("mq_idxs", MainQuestIndexDict, "mq_vals", MainQuestValueDict, "mq_cltd", IsMainQuestsCollectedDict);
  save("sq_idxs", SpecialOrderQuestDict, "sq_vals", SpecialOrderQuestValueDict);
  save("obq_s_dt", ToMinute{OnboardingQuestStartDate}, "obq_cltd", IsOnboardingQuestFinalRewardDict);
  save("sdnq_mdls", StoredSuddenQuests{SuddenQuestModels}, "obq_d", StoredOnboardingQuests{OnboardingQuestQuestDict});
}

int QuestDataModel::CurrentCafe() { return Saved::Cafes()->CurrentCafeIndex; }

// ---- main quests

const DataTable::MainQuest* QuestDataModel::FirstMainQuest() {
  auto quests = DataContainer::Instance()->MainQuestDict.Find(CurrentCafe());
  return quests ? quests->Find(1) : nullptr;
}

int QuestDataModel::GetMainQuestIndex() {
  auto first = FirstMainQuest();
  if (!first) return -1;
  // An index that is already stored stays. Otherwise the first quest's index is put in, so merely
  // asking can add an entry, without a call to Changed.
  return MainQuestIndexDict.emplace(CurrentCafe(), first->QuestIndex).first->second;
}

int QuestDataModel::GetMainQuestValue() { return FirstMainQuest() ? MainQuestValueDict[CurrentCafe()] : 0; }
bool QuestDataModel::GetMainQuestCollected(std::optional<int> cafeIndex) const {
  auto isCollected = IsMainQuestsCollectedDict.Find(cafeIndex.value_or(CurrentCafe()));
  return isCollected && *isCollected;
}

void QuestDataModel::SetMainQuestIndex(int questIndex, std::optional<int> cafeIndex) {
  MainQuestIndexDict[cafeIndex.value_or(CurrentCafe())] = questIndex;
  Changed();
}

void QuestDataModel::SetMainQuestValue(int value, std::optional<int> cafeIndex) {
  MainQuestValueDict[cafeIndex.value_or(CurrentCafe())] = value;
  Changed();
}

void QuestDataModel::AddMainQuestValue(int value, std::optional<int> cafeIndex) {
  // A cafe without a value starts from 0: adding 3 and then 2 gives 5. There is no upper limit
  // here.
  SetMainQuestValue(MainQuestValueDict[cafeIndex.value_or(CurrentCafe())] + value, cafeIndex);
}

void QuestDataModel::SetMainQuestCollected(bool isCollected, std::optional<int> cafeIndex) {
  IsMainQuestsCollectedDict[cafeIndex.value_or(CurrentCafe())] = isCollected;
  Changed();
}

// ---- special orders

std::set<int> QuestDataModel::GetSpecialOrderQuestFromAllCafe() const {
  std::set<int> all;
  // A quest that several cafes have appears once in the result.
  for (auto& [cafe, quests] : SpecialOrderQuestDict) all.insert(quests.begin(), quests.end());
  return all;
}

const std::set<int>& QuestDataModel::GetSpecialOrderQuest(std::optional<int> cafeIndex) {
  // Adds an empty set for a cafe that has none. The result is the stored set itself, so copy it
  // before adding or removing orders in a loop over it.
  return SpecialOrderQuestDict[cafeIndex.value_or(CurrentCafe())];
}

void QuestDataModel::AddSpecialOrderQuest(int cafeIndex, int questIndex) {
  // An order that the cafe already has keeps its deliveries, and nothing is logged or reported.
  if (!SpecialOrderQuestDict[cafeIndex].insert(questIndex).second) return;
  // Creates the empty entry for deliveries, which are kept by quest index alone, without the cafe.
  SpecialOrderQuestValueDict[questIndex];
  CloudServicesManager::LogDesignEvent("Quest:SpecialOrder:Get");
  Changed(false, ChangeEventType::SpecialOrderQuest, SpecialOrderQuestArgs{questIndex});
}

void QuestDataModel::RemoveSpecialOrderQuest(int cafeIndex, int questIndex) {
  // Find, unlike the brackets, does not add an entry for an unknown cafe.
  auto quests = SpecialOrderQuestDict.Find(cafeIndex);
  if (!quests) return;
  quests->erase(questIndex);
  // The deliveries go with the order, so it starts from zero if it is added again.
  SpecialOrderQuestValueDict.erase(questIndex);
  CloudServicesManager::LogDesignEvent("Quest:SpecialOrder:Clear");
  Changed(false, ChangeEventType::SpecialOrderQuest, SpecialOrderQuestArgs{questIndex});
}

int QuestDataModel::GetSpecialOrderQuestValue(int questIndex, int recipeIndex) const {
  auto delivered = SpecialOrderQuestValueDict.Find(questIndex);
  // Either the order or the recipe may have no entry yet. Both cases count as 0, and nothing is
  // added.
  auto count = delivered ? delivered->Find(recipeIndex) : nullptr;
  return count ? *count : 0;
}

void QuestDataModel::AddSpecialOrderQuestValue(int questIndex, int recipeIndex, int count) {
  SpecialOrderQuestValueDict[questIndex][recipeIndex] += count;
  Changed(false, ChangeEventType::SpecialOrderQuest, SpecialOrderQuestArgs{questIndex});
}

// ---- sudden quests

void QuestDataModel::AddSuddenQuest(int targetMenuIndex, int targetMenuCount, int questDurationMinute,
                                    int rewardSkillIndex) {
  SuddenQuestModels.push_back(
      std::make_shared<SuddenQuestModel>(targetMenuIndex, targetMenuCount, questDurationMinute, rewardSkillIndex));
  Changed();
  OnSuddenQuestChanged.Raise();
}

void QuestDataModel::RemoveSuddenQuest(const SuddenQuestModel& quest) {
  // Sudden quests have no key, so the address decides: `quest` must be the held object, as a copy
  // would match nothing. It may be destroyed here and must not be used afterwards.
  std::erase_if(SuddenQuestModels, [&](auto& held) { return held.get() == &quest; });
  Changed();
  OnSuddenQuestChanged.Raise();
}

void QuestDataModel::ChangeSuddenQuest(int targetMenuIndex, int targetMenuCount, int questDurationMinute,
                                       int rewardSkillIndex) {
  // All held quests get the same new target, duration and reward. None is added, so an empty list
  // stays empty.
  for (auto& quest : SuddenQuestModels)
    quest->Reset(targetMenuIndex, targetMenuCount, questDurationMinute, rewardSkillIndex);
  Changed();
  OnSuddenQuestChanged.Raise();
}

void QuestDataModel::AddSuddenQuestMenuCount(int targetMenuIndex, int value) {
  bool isCounted = false;
  // The copy keeps the loop and its quests valid even if a listener changes the list while a count
  // goes up.
  for (auto& quest : std::vector(SuddenQuestModels)) {
    if (quest->IsCompleted || quest->TargetMenuIndex != targetMenuIndex) continue;
    quest->AddReadyMenuCount(value);
    isCounted = true;
    Changed();
  }
  // Set once for all counted quests, and also when none of them is completed yet. The clean-up
  // then removes only what has ended by that time.
  if (isCounted) After(Seconds(2), [this] { DeleteAllCompletedSuddenQuests(); });  // once the player has seen it
}

void QuestDataModel::DeleteAllCompletedSuddenQuests() {
  // Quests whose time has run out go as well, not only completed ones. If none has ended, nothing
  // is saved or raised.
  if (std::erase_if(SuddenQuestModels, HasEnded) == 0) return;
  Changed();
  OnSuddenQuestChanged.Raise();
}

// ---- missions of the first days

void QuestDataModel::OnboardingQuestChanged() {
  Changed();
  OnOnboardingQuestChanged.Raise();
}

void QuestDataModel::SetOnboardingQuestStartDate() {
  OnboardingQuestStartDate = ServerClock::DateTimeUtcNow();
  OnboardingQuestChanged();
}

void QuestDataModel::AddOnboardingQuest(int questIndex) {
  // Adding a mission twice is an error of the caller and throws before anything changes, whereas
  // the setters below ignore an unknown index.
  if (OnboardingQuestQuestDict.Has(questIndex))
    throw std::logic_error(fmt::format("mission {} exists already", questIndex));
  OnboardingQuestQuestDict.Add(std::make_shared<OnboardingQuestModel>(questIndex));
  OnboardingQuestChanged();
}

void QuestDataModel::RemoveOnboardingQuest(int questIndex) {
  OnboardingQuestQuestDict.Remove(questIndex);
  OnboardingQuestChanged();
}

void QuestDataModel::SetOnboardingQuestIndex(int questIndex, int newQuestIndex) {
  // Share keeps the quest alive while it is out of the records. These are kept by index, so it is
  // taken out before its index changes and added again afterwards. A new index that is taken, even
  // by the quest itself, changes nothing.
  auto quest = OnboardingQuestQuestDict.Share(questIndex);
  if (!quest || OnboardingQuestQuestDict.Has(newQuestIndex)) return;
  OnboardingQuestQuestDict.Remove(questIndex);
  quest->SetOnboardingQuestIndex(newQuestIndex);
  OnboardingQuestQuestDict.Add(quest);
  OnboardingQuestChanged();
}

void QuestDataModel::AddOnboardingQuestValue(int questIndex, int value) {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  if (!quest) return;
  // The quest changes its own value, and only the event is added here. An unknown index does
  // neither.
  quest->AddOnboardingQuestValue(value);
  OnOnboardingQuestChanged.Raise();
}

void QuestDataModel::SetOnboardingQuestValue(int questIndex, int value) {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  if (!quest) return;
  quest->SetOnboardingQuestValue(value);
  OnOnboardingQuestChanged.Raise();
}

void QuestDataModel::AddOnboardingQuestReachedTower(int questIndex, int buildIndex) {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  if (!quest) return;
  quest->AddReachedTower(buildIndex);
  OnOnboardingQuestChanged.Raise();
}

int QuestDataModel::GetOnboardingQuestMissionValue(int questIndex) const {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  // An unknown mission looks the same as one without progress.
  return quest ? quest->QuestMissionValue : 0;
}

bool QuestDataModel::GetOnboardingQuestMissionGranted(int questIndex) const {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  // False also for an unknown mission, so this does not tell whether it exists.
  return quest && quest->QuestMissionGranted;
}

void QuestDataModel::SetOnboardingQuestMissionGranted(int questIndex, bool isGranted) {
  auto quest = OnboardingQuestQuestDict.Find(questIndex);
  if (!quest) return;
  quest->SetPassMissionGranted(isGranted);
  OnboardingQuestChanged();
}

void QuestDataModel::AddOnboardingQuestFinalReward(int rewardKey) {
  // Checks and adds in one step: emplace leaves an existing key as it is and reports that. A new
  // reward starts as not granted.
  if (!IsOnboardingQuestFinalRewardDict.emplace(rewardKey, false).second)
    throw std::logic_error(fmt::format("final reward {} exists already", rewardKey));
  OnboardingQuestChanged();
}

bool QuestDataModel::GetOnboardingQuestFinalRewardGranted(int rewardKey) const {
  auto isGranted = IsOnboardingQuestFinalRewardDict.Find(rewardKey);
  return isGranted && *isGranted;
}

void QuestDataModel::SetOnboardingQuestFinalRewardGranted(int rewardKey, bool isGranted) {
  // Accepts a key that was never added and creates it, unlike AddOnboardingQuestFinalReward, which
  // insists on a new one.
  IsOnboardingQuestFinalRewardDict[rewardKey] = isGranted;
  OnboardingQuestChanged();
}
