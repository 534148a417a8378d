#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/quest.h"
#include "game/foundation/singleton.h"

class OnboardingQuestModel;
class SuddenQuestModel;
using DataTable::MainQuestType;
using DataTable::OnboardingMission;

struct QuestProgress {
  int Value = 0, Target = 1;
  bool IsReached() const { return Value >= Target; }
};

struct SuddenQuestDraw {
  int MenuIndex, Amount, SkillIndex;
  bool operator==(const SuddenQuestDraw&) const = default;
};

// Main quests, special orders, sudden quests and the first days' missions. Gameplay tells it what happens.
class QuestManager : public Singleton<QuestManager> {
 public:
  bool IsInitialized = false;  // not between two cafes

  void Initialize();  // for the current cafe

  // ---- the chain of main quests: one is current; its reward is collected by hand, then the next one begins
  const DataTable::MainQuest* MainQuest() const { return _mainQuest; }  // or none
  bool IsMainQuestCompleted() const { return _isMainQuestCompleted; }
  QuestProgress MainQuestProgress() const;                // of the current one
  std::optional<int> OtherCafeWithQuests() const;         // the newest one, or none
  void AchieveMainQuest(MainQuestType type, int amount);  // counts when the current one is of this type
  void RefreshMainQuest(MainQuestType type);
  void RefreshMainQuest();
  void CollectMainQuestReward();
  void StartMainQuest(int questIndex);  // of the current cafe
  void ForceCompleteMainQuest();        // for testers
  void ResetMainQuest();                // the cafe is being left
  void StartQuestGuide();               // leads the player to where the quest can be done
  void ResetNoInputTime();              // beginners who do nothing for a while get a hint

  // ---- missions of the first days. Day 1 is open from their begin, each next one 24 hours later
  static constexpr int OnboardingDays = 3;
  void InitializeOnboardingQuest();        // they begin, or go on
  bool IsFinishedOnboardingQuest() const;  // all has been claimed
  bool IsChapterLocked(int day) const;
  DateTime GetEndDate(int day) const;          // of its lock
  TimeSpan GetChapterOpenTime(int day) const;  // from now
  std::vector<const DataTable::OnboardingQuest*> GetAllChapterMission(int day) const;
  std::string GetOnboardingQuestDayMissionProgress(int day) const;
  bool IsOnboardingQuestMissionGrantableAny(int day) const;
  bool HasAllClearedChapterMissions(int day) const;
  bool HasReceivedAllOnboardingChapterRewards(int day) const;

  // The present of a day.
  int GetOnboardingQuestFinalRewardItemKey(int day) const;
  bool IsOnboardingQuestFinalRewardGrantable(int day) const { return HasAllClearedChapterMissions(day); }
  bool IsOnboardingQuestFinalRewardGranted(int day) const;
  void SetOnboardingQuestFinalRewardGranted(int itemKey);

  // One mission. It is cleared when it is grantable or granted.
  const OnboardingQuestModel* GetOnboardingQuestModel(int questIndex) const;  // none before they begin
  bool IsOnboardingQuestMissionGrantable(int questIndex) const;
  bool IsOnboardingQuestMissionGranted(int questIndex) const;
  bool IsOnboardingQuestMissionCleared(int questIndex) const;
  void SetOnboardingQuestMissionGranted(int questIndex);
  void StartOnboardingQuestGuide(const DataTable::OnboardingQuest& mission);  // leads to where it is done

  // What counts for missions, until they are cleared.
  void AddOnboardingQuestMissionValue(OnboardingMission type, int value);
  void SetOnboardingQuestMissionValue(OnboardingMission type, int value);  // only on open days
  void AddOnboardingQuestValue(int questIndex, int value);
  void SetOnboardingQuestValue(int questIndex, int value);
  void AddOnboardingQuestGetMedalMissionValue(int fame, int value);
  void AddOnboardingQuestGetManagerMissionValue(int managerIndex);
  void AddOnboardingQuestUpgradeManagerMissionValue(int level);  // that a manager has reached
  void AddOnboardingQuestUpgradeTowerMissionValue();
  void SetOnboardingQuestDoSpecialOrderMissionValue();
  bool HasReachedTower(const DataTable::OnboardingQuest& mission, int buildIndex) const;  // now or before a renovation
  int GetClearedSpecialOrderCount() const;

  // ---- sudden quests come by themselves, one at a time, with a pause after each
  bool HasSuddenQuest() const;
  void ForceAddSuddenQuest();                                            // now, unless there is one
  bool ChangeSuddenQuest();                                              // false: none runs, or no other could be drawn
  void GoToMenuTower(int menuIndex, std::optional<int> cafeIndex = {});  // else in whichever cafe it is made
  void FocusToMenuTower(int menuIndex);
  void OnCompleteSuddenQuest(SuddenQuestModel& quest);
  int GetSuddenQuestDifficulty() const;      // 1, bronze, to 4, platinum
  int GetRandomSuddenQuestCoolTime() const;  // seconds
  std::optional<SuddenQuestDraw> GetRandomSuddenQuest(int difficulty) const;

  // ---- special orders of the current cafe, by index
  OrderedMap<int, const DataTable::SpecialOrderQuest*> SpecialOrderQuests;
  OrderedMap<int, bool> SpecialOrderQuestCompleted;
  void InitializeSpecialOrderQuest();
  void AddSpecialOrderQuest(int cafeIndex, int questIndex);  // that of another cafe waits in the save
  void RemoveSpecialOrderQuest(int questIndex);              // of whichever cafe
  bool AchieveSpecialOrderQuest(int menuIndex);              // a menu was made; true when an order takes it
  void CheckSpecialOrderQuestCompleted(int questIndex);
  static std::optional<int> CafeOfSpecialOrder(int questIndex);  // none: it is not open
  static bool IsSpecialOrderQuestCompleted(int questIndex);      // in whichever cafe
  bool IsAnySpecialOrderCompleted() const;
  static int MissingSpecialOrderMenu(const DataTable::SpecialOrderQuest& order);  // the first one, or 0

 private:
  void InitializeMainQuest();
  void EndMainQuest();
  void CollectRewardsOfOpenedCafes();
  void OpenSpecialOrderQuest(int questIndex);
  bool IsCounting(const DataTable::OnboardingQuest& mission) const;

  void InitializeSuddenQuest();
  void OnContentUnlocked(ContentType content);
  Task<> SuddenQuestRoutine(bool wasUnlockedNow);
  Task<> TravelToMenuTower(int menuIndex, std::optional<int> cafeIndex);

  bool BeginGuideCoolDown();  // false: a guide has just begun
  void PointAtQuest() const;
  bool IsGuideRequired() const;
  Task<> ShowHintsWhenIdle();
  Task<> FirstWaterTowerGuideRoutine();
  void OnReceiverDetected();  // the player has found what to tap

  const DataTable::MainQuest* _mainQuest = nullptr;
  bool _isMainQuestCompleted = false, _isGuidePausing = false;
  Routine _suddenQuests;
  Routine _guiding;  // one that may travel
};
