/*
 * Turns rows of the onboarding quest table and the saved progress into what the quest window
 * displays: mission cells, their tower sub-cells, and the final reward of a day. A mission cell
 * supplies title, progress, reward and button state through overrides of MissionCellContext, and
 * rebuilds its sub-cells on each refresh. The quest manager holds the state of progress and
 * claims, and the cells ask it again instead of keeping a copy. A mission cell only refers to its
 * table row, so the row must outlive it.
 */
#include "game/ui/windows/quests/onboarding_quest_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/share.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/onboarding_quest_model.h"
#include "game/ui/collect_effect.h"
#include "texts/MainQuest.h"

FIELDS(OnboardingQuestSubMissionCellContext, Title, IsReachedCondition)
FIELDS(OnboardingQuestCellContext, IsClearedOnboardingQuestMission, HasSubMissions, IsAllClearedSubMissions,
       SubMissions)
FIELDS(OnboardingQuestFinalRewardContext, ItemName, Sprite, SpriteColor, ButtonType, IsFeedbackActive, FeedbackTrigger,
       InvokeFeedback, PressGrantButton)

namespace {

QuestManager& Quests() { return *QuestManager::Instance(); }

// Builds the localization key from the mission type, with a medal suffix for GetMedal only. A
// GetMedal mission with Condition_1 = 8500 ends in "/Platinum", while 9000 matches no entry and
// gets the plain key.
std::string TitleTermOf(const DataTable::OnboardingQuest& mission) {
  static const std::map<int, std::string> medalsByFame = {{7000, "/Gold"}, {8500, "/Platinum"}, {10000, "/Ruby"}};
  auto term = "MainQuest/OnboardingQuest/MissionType/" + EnumName(mission.QuestType);
  auto medal = medalsByFame.find(mission.Condition_1);
  return mission.QuestType == OnboardingMission::GetMedal && medal != medalsByFame.end() ? term + medal->second : term;
}

TextMap TitleValuesOf(const DataTable::OnboardingQuest& mission) {
  auto count = std::to_string(mission.Condition_0), which = std::to_string(mission.Condition_1);
  // The meaning of the conditions depends on the type: Condition_1 is an id for GetManager and
  // OpenNewCafe. UpgradeManager uses both, so conditions 3 and 5 fill Count with 3 and Value with
  // 5.
  switch (mission.QuestType) {
    case OnboardingMission::GetManager:
      return {{LocalizeParams::Name, Item(ItemType::Manager, 1, mission.Condition_1).GetItemName()}};
    case OnboardingMission::OpenNewCafe:
      return {{LocalizeParams::Cafe, CafeNameOf(mission.Condition_1)}};
    case OnboardingMission::UpgradeManager:
      return {{LocalizeParams::Count, count}, {LocalizeParams::Value, which}};
    default:
      return {{LocalizeParams::Value, count}};
  }
}

}  // namespace

OnboardingQuestSubMissionCellContext::OnboardingQuestSubMissionCellContext(const DataTable::OnboardingQuest& mission,
                                                                           int buildIndex) {
  auto& order = DataContainer::Instance()->BuildOrderDict.at(buildIndex);
  // A tower that targets itself is passed on as 0: TowerIndex 4 with TargetTowerIndex 4 gives 0,
  // but with TargetTowerIndex 7 it gives 7.
  int target = order.TargetTowerIndex == order.TowerIndex ? 0 : order.TargetTowerIndex;
  Title.Set(Localization::Fill(ScriptLocalization::MainQuest_OnboardingQuest_MissionType_UpgradeManyTower::Sub(),
                               {{LocalizeParams::Tower, Tower::GetTowerName(order.TowerIndex, target)},
                                {LocalizeParams::Value, std::to_string(mission.Condition_0)}}));
  IsReachedCondition.Set(Quests().HasReachedTower(mission, buildIndex));
}

// ---- a mission

OnboardingQuestCellContext::OnboardingQuestCellContext(const DataTable::OnboardingQuest& mission)
    : MissionCellContext(ItemChangeReason::OnboardingQuest), _mission(mission) {}

void OnboardingQuestCellContext::Dispose() {
  MissionCellContext::Dispose();
  DisposeAll(SubMissions);
}

bool OnboardingQuestCellContext::IsDayLocked() const { return Quests().IsChapterLocked(_mission.Day()); }

// A cleared mission reports its full target whatever its record holds, so a target of 5 shows as 5
// / 5 even if the record says 3. A locked day or a mission without a record counts as 0.
int OnboardingQuestCellContext::Progress() const {
  auto record = Quests().GetOnboardingQuestModel(MissionIndex());
  if (!record || IsDayLocked()) return 0;
  return Quests().IsOnboardingQuestMissionCleared(MissionIndex()) ? _mission.Target() : record->QuestMissionValue;
}

MissionButtonType OnboardingQuestCellContext::GetButtonType() const {
  if (IsDayLocked() || !Quests().IsOnboardingQuestMissionCleared(MissionIndex())) return MissionButtonType::Default;
  // The second argument can be true because the line above has already sent away missions that are
  // not cleared.
  return ButtonTypeOf(Quests().IsOnboardingQuestMissionGranted(MissionIndex()), true);
}

std::string OnboardingQuestCellContext::GetTitle() const {
  return Localization::Fill(Localization::Text(TitleTermOf(_mission)), TitleValuesOf(_mission));
}

std::string OnboardingQuestCellContext::GetProgressText() const {
  if (IsDayLocked() || !Quests().GetOnboardingQuestModel(MissionIndex())) return "";
  return fmt::format("{} / {}", Progress(), _mission.Target());
}

float OnboardingQuestCellContext::GetProgressRatio() const { return ShareOf(Progress(), _mission.Target()); }

Item OnboardingQuestCellContext::GetReward() const {
  return Item(_mission.RewardType_0, _mission.RewardAmount_0, _mission.RewardIndex_0);
}

std::string OnboardingQuestCellContext::GetRewardText() const {
  // The tag places sprite 0 of the sheet named after the reward type in front of the amount.
  return fmt::format("<size=100%><sprite=\"{}\" index= 0></size>   {}", EnumName(_mission.RewardType_0),
                     _mission.RewardAmount_0);
}

std::string OnboardingQuestCellContext::WhyLocked() const {
  // Also empty for an open day when the mission type has no way registered.
  auto way = IsDayLocked() ? nullptr : MissionWay::Find(_mission.QuestType);
  return way ? way->WhyLocked() : "";
}

void OnboardingQuestCellContext::OnRefreshed() {
  bool isOpen = !Quests().IsChapterLocked(_mission.Chapter);
  IsClearedOnboardingQuestMission.Set(isOpen && Quests().IsOnboardingQuestMissionCleared(MissionIndex()));
  HasSubMissions.Set(isOpen && _mission.QuestType == OnboardingMission::UpgradeManyTower);
  // The old sub-cells go before the early return, so repeated refreshes add no duplicates and a
  // mission without sub-missions ends up with an empty list.
  DisposeAll(SubMissions);
  if (!HasSubMissions.Get()) return;
  for (int buildIndex : _mission.Conditions)
    SubMissions.Add(Make<OnboardingQuestSubMissionCellContext>(_mission, buildIndex));
}

// Compares the state at this moment with the one last shown on the button. An unfinished mission
// starts the guide. If it was finished meanwhile, this press only updates the button, and a
// further press reaches the base class.
void OnboardingQuestCellContext::PressGrantButton() {
  if (GetButtonType() == MissionButtonType::Default)
    RequestOnboardingQuestGuide();
  else if (ButtonType.Get() == MissionButtonType::Default)  // it was done while the list was open
    Refresh();
  else
    MissionCellContext::PressGrantButton();
}

void OnboardingQuestCellContext::RequestOnboardingQuestGuide() { Quests().StartOnboardingQuestGuide(_mission); }
void OnboardingQuestCellContext::GrantedMissionReward() { Quests().SetOnboardingQuestMissionGranted(MissionIndex()); }

// ---- the present of a day

void OnboardingQuestFinalRewardContext::Refresh(int day) {
  _questDay = day;
  int key = Quests().GetOnboardingQuestFinalRewardItemKey(day);
  // Set before the row is looked up, so the button is right even when the day has no reward row.
  // In that case the name and picture stay as they were.
  ButtonType.Set(GetButtonType());
  auto row = DataContainer::Instance()->OnboardingQuestRewardDict.Find(key);
  if (!row) return;
  Item = row->Reward.value();
  // A skin shows its name alone, while other items add their amount.
  ItemName.Set(Item.ItemType == ItemType::Skin ? Item.GetItemName()
                                               : Item.GetItemName() + " " + Item.GetAmountString());
  Sprite.Set(ObjectFactory::GetItemTypeSprite(Item.ItemType, Item.Id));
}

MissionButtonType OnboardingQuestFinalRewardContext::GetButtonType() const {
  return ButtonTypeOf(Quests().IsOnboardingQuestFinalRewardGranted(_questDay),
                      Quests().IsOnboardingQuestFinalRewardGrantable(_questDay));
}

void OnboardingQuestFinalRewardContext::PressGrantButton() {
  // The state is asked for again here, so a second press after the grant does nothing.
  if (GetButtonType() != MissionButtonType::Grantable) return;
  ::Item::AddItem(Item, ItemChangeReason::OnboardingQuest);
  Quests().SetOnboardingQuestFinalRewardGranted(Quests().GetOnboardingQuestFinalRewardItemKey(_questDay));
  ButtonType.Set(MissionButtonType::Granted);
  CollectEffect::ExecuteEffect(Item);
  // Raised last, when the grant is recorded. The window answers with a refresh, which sets Item
  // and ButtonType again from the manager's state.
  OnGranted.Raise();
}

void OnboardingQuestFinalRewardContext::InvokeFeedback() {
  IsFeedbackActive.Set(true);
  // The trigger waits a frame so that what the flag switches on is active by the time it comes.
  After(NextFrame(), [this] { FeedbackTrigger.Raise(); });
}
