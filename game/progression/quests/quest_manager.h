#pragma once

#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/quest.h"
#include "game/foundation/singleton.h"

class SuddenQuestModel;
using DataTable::MainQuestType;
using DataTable::OnboardingMission;

struct QuestProgress {
  int Value = 0, Target = 1;
  bool IsReached() const { return Value >= Target; }
};

// Main quests, special orders, sudden quests and the first days' missions. Gameplay tells it what happens.
class QuestManager : public Singleton<QuestManager> {
 public:
  void Initialize();  // for the current cafe

  // ---- the chain of main quests: one is current; its reward is collected by hand, then the next one begins
  const DataTable::MainQuest* MainQuest() const { return _mainQuest; }  // or none
  bool IsMainQuestCompleted() const { return _isMainQuestCompleted; }
  QuestProgress MainQuestProgress() const;                // of the current one
  void AchieveMainQuest(MainQuestType type, int amount);  // counts when the current one is of this type
  void RefreshMainQuest(MainQuestType type);
  void RefreshMainQuest();
  void CollectMainQuestReward();
  void StartMainQuest(int questIndex);             // of the current cafe
  void ForceCompleteMainQuest();                   // for testers
  void ResetMainQuest() { _mainQuest = nullptr; }  // the cafe is being left
  void StartQuestGuide();                          // leads the player to where the quest can be done
  void ResetNoInputTime();                         // beginners who do nothing for a while get a hint

  // Missions of the first days.
  void InitializeOnboardingQuest() {}
  void AddOnboardingQuestMissionValue(OnboardingMission type, int value) {}
  void SetOnboardingQuestMissionValue(OnboardingMission type, int value) {}
  void SetOnboardingQuestValue(int questIndex, int value) {}
  void AddOnboardingQuestGetMedalMissionValue(int fame, int value) {}
  void AddOnboardingQuestGetManagerMissionValue(int managerIndex) {}
  void AddOnboardingQuestUpgradeTowerMissionValue() {}
  void SetOnboardingQuestDoSpecialOrderMissionValue() {}

  void OnCompleteSuddenQuest(SuddenQuestModel& quest) {}

  // ---- special orders of the current cafe, by index
  OrderedMap<int, const DataTable::SpecialOrderQuest*> SpecialOrderQuests;
  OrderedMap<int, bool> SpecialOrderQuestCompleted;
  void InitializeSpecialOrderQuest();
  void AddSpecialOrderQuest(int cafeIndex, int questIndex);  // that of another cafe waits in the save
  void RemoveSpecialOrderQuest(int questIndex);
  bool AchieveSpecialOrderQuest(int menuIndex);  // a menu was made; true when an order takes it
  void CheckSpecialOrderQuestCompleted(int questIndex);
  bool IsSpecialOrderQuestCompleted(int questIndex) const;
  bool IsAnySpecialOrderCompleted() const;
  static int MissingSpecialOrderMenu(const DataTable::SpecialOrderQuest& order);  // the first one, or 0

 private:
  void PointAtQuest() const;
  bool IsGuideRequired() const;
  Task<> ShowHintsWhenIdle();
  void EndMainQuest();
  void OpenSpecialOrderQuest(int questIndex);
  void OnReceiverDetected();  // the player has found what to tap

  const DataTable::MainQuest* _mainQuest = nullptr;
  bool _isMainQuestCompleted = false, _isGuidePausing = false;
};
