/*
 * Tracks one onboarding mission. Progress is capped at a limit from the quest table, and distinct
 * towers are collected in a set whose size feeds the same progress value.
 */
#include "game/save/models/onboarding_quest_model.h"

#include "game/data/data_container.h"

// The keys are named after those of a sudden quest, because existing saves have them like this.
void OnboardingQuestModel::Store(SaveFields& save) {
  save("t_mn_idx", QuestIndex, "t_mn_cnt", QuestMissionValue, "r_mn_cnt", QuestMissionGranted);
  save("r_twr", ReachedTowers);
}

void OnboardingQuestModel::AddOnboardingQuestValue(int value) {
  int most = DataContainer::Instance()->OnboardingQuestDict.at(QuestIndex).Condition_0;
  // With a limit of 5, adding 3 to 4 gives 5; a further call changes nothing and reports nothing.
  int next = std::min(QuestMissionValue + value, most);
  if (QuestMissionValue == next) return;
  QuestMissionValue = next;
  Changed(true);
}

void OnboardingQuestModel::SetOnboardingQuestValue(int value) {
  QuestMissionValue = std::min(value, DataContainer::Instance()->OnboardingQuestDict.at(QuestIndex).Target());
  Changed();
}

void OnboardingQuestModel::AddReachedTower(int buildIndex) {
  // A tower already in the set adds no progress.
  if (!ReachedTowers.insert(buildIndex).second) return;
  // Progress does not fall here: a value of 3 stays 3 while the set holds one tower.
  SetOnboardingQuestValue(std::max<int>(QuestMissionValue, std::ssize(ReachedTowers)));
}

void OnboardingQuestModel::SetOnboardingQuestIndex(int questIndex) {
  QuestIndex = questIndex;
  Changed();
}

void OnboardingQuestModel::SetPassMissionGranted(bool isGranted) {
  QuestMissionGranted = isGranted;
  Changed(true);
}
