#pragma once

#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/quest.h"
#include "game/foundation/singleton.h"

class SuddenQuestModel;
using DataTable::MainQuestType;
using DataTable::OnboardingMission;

// Main quests, special orders, sudden quests and the first days' missions. Gameplay tells it what happens.
class QuestManager : public Singleton<QuestManager> {
 public:
  void Initialize() {}

  // The current main quest, or none.
  const DataTable::MainQuest* MainQuest() { return nullptr; }
  void AchieveMainQuest(MainQuestType type, int amount) {}  // counts when the current one is of this type
  void RefreshMainQuest(MainQuestType type) {}
  void RefreshMainQuest() {}
  void ResetMainQuest() {}
  void ResetNoInputTime() {}

  // Missions of the first days.
  void InitializeOnboardingQuest() {}
  void AddOnboardingQuestMissionValue(OnboardingMission type, int value) {}
  void SetOnboardingQuestMissionValue(OnboardingMission type, int value) {}
  void SetOnboardingQuestValue(int questIndex, int value) {}
  void AddOnboardingQuestGetMedalMissionValue(int fame, int value) {}
  void AddOnboardingQuestUpgradeTowerMissionValue() {}
  void SetOnboardingQuestDoSpecialOrderMissionValue() {}

  void OnCompleteSuddenQuest(SuddenQuestModel& quest) {}
  bool AchieveSpecialOrderQuest(int menuIndex) { return false; }  // a menu was made; true when an order takes it
};
