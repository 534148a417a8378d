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

// Main quests, special orders, sudden quests and the first days' missions. Gameplay reports progress to it.
class QuestManager : public Singleton<QuestManager> {
 public:
  bool IsInitialized = false;  // false while the player changes cafes

  void Initialize();  // for the current cafe

  // ---- the chain of main quests: one is current; the player collects its reward, then the next one begins
  const DataTable::MainQuest* MainQuest() const { return _mainQuest; }  // or null
  bool IsMainQuestCompleted() const { return _isMainQuestCompleted; }
  QuestProgress MainQuestProgress() const;                // of the current one
  std::optional<int> OtherCafeWithQuests() const;         // the newest one, if any
  void AchieveMainQuest(MainQuestType type, int amount);  // counts when the current one is of this type
  void RefreshMainQuest(MainQuestType type);
  void RefreshMainQuest();
  void CollectMainQuestReward();
  void StartMainQuest(int questIndex);  // of the current cafe
  void ForceCompleteMainQuest();        // for testers
  void ResetMainQuest();                // when the player leaves the cafe
  void StartQuestGuide();               // leads the player to the place where the quest is done
  void ResetNoInputTime();              // beginners who do nothing for a while get a hint

  // ---- missions of the first days. Day 1 opens when they begin, each further day 24 hours later
  static constexpr int OnboardingDays = 3;
  void InitializeOnboardingQuest();        // starts or resumes them
  bool IsFinishedOnboardingQuest() const;  // everything has been claimed
  bool IsChapterLocked(int day) const;
  DateTime GetEndDate(int day) const;          // when the day opens
  TimeSpan GetChapterOpenTime(int day) const;  // the time until then
  std::vector<const DataTable::OnboardingQuest*> GetAllChapterMission(int day) const;
  std::string GetOnboardingQuestDayMissionProgress(int day) const;
  bool IsOnboardingQuestMissionGrantableAny(int day) const;
  bool HasAllClearedChapterMissions(int day) const;
  bool HasReceivedAllOnboardingChapterRewards(int day) const;

  // The final reward of a day.
  int GetOnboardingQuestFinalRewardItemKey(int day) const;
  bool IsOnboardingQuestFinalRewardGrantable(int day) const { return HasAllClearedChapterMissions(day); }
  bool IsOnboardingQuestFinalRewardGranted(int day) const;
  void SetOnboardingQuestFinalRewardGranted(int itemKey);

  // One mission. It is cleared when it is grantable or granted.
  const OnboardingQuestModel* GetOnboardingQuestModel(int questIndex) const;  // null before the missions begin
  bool IsOnboardingQuestMissionGrantable(int questIndex) const;
  bool IsOnboardingQuestMissionGranted(int questIndex) const;
  bool IsOnboardingQuestMissionCleared(int questIndex) const;
  void SetOnboardingQuestMissionGranted(int questIndex);
  void StartOnboardingQuestGuide(const DataTable::OnboardingQuest& mission);  // leads to the place where it is done

  // Progress of missions, until they are cleared.
  void AddOnboardingQuestMissionValue(OnboardingMission type, int value);
  void SetOnboardingQuestMissionValue(OnboardingMission type, int value);  // only for days that are open
  void AddOnboardingQuestValue(int questIndex, int value);
  void SetOnboardingQuestValue(int questIndex, int value);
  void AddOnboardingQuestGetMedalMissionValue(int fame, int value);
  void AddOnboardingQuestGetManagerMissionValue(int managerIndex);
  void AddOnboardingQuestUpgradeManagerMissionValue(int level);  // the level that a manager has reached
  void AddOnboardingQuestUpgradeTowerMissionValue();
  void SetOnboardingQuestDoSpecialOrderMissionValue();
  bool HasReachedTower(const DataTable::OnboardingQuest& mission, int buildIndex) const;  // now or before a renovation
  int GetClearedSpecialOrderCount() const;

  // ---- sudden quests appear automatically, one at a time, with a pause after each
  bool HasSuddenQuest() const;
  void ForceAddSuddenQuest();                                            // at once, unless one is running
  bool ChangeSuddenQuest();                                              // false without one, or if no other was drawn
  void GoToMenuTower(int menuIndex, std::optional<int> cafeIndex = {});  // by default, in a cafe that makes the menu
  void FocusToMenuTower(int menuIndex);
  void OnCompleteSuddenQuest(SuddenQuestModel& quest);
  int GetSuddenQuestDifficulty() const;      // from 1 (bronze) to 4 (platinum)
  int GetRandomSuddenQuestCoolTime() const;  // seconds
  std::optional<SuddenQuestDraw> GetRandomSuddenQuest(int difficulty) const;

  // ---- special orders of the current cafe, by index
  OrderedMap<int, const DataTable::SpecialOrderQuest*> SpecialOrderQuests;
  OrderedMap<int, bool> SpecialOrderQuestCompleted;
  void InitializeSpecialOrderQuest();
  void AddSpecialOrderQuest(int cafeIndex, int questIndex);  // an order of another cafe is only saved
  void RemoveSpecialOrderQuest(int questIndex);              // of any cafe
  bool AchieveSpecialOrderQuest(int menuIndex);              // when a menu was made; true if an order takes it
  void CheckSpecialOrderQuestCompleted(int questIndex);
  static std::optional<int> CafeOfSpecialOrder(int questIndex);  // empty if it is not open
  static bool IsSpecialOrderQuestCompleted(int questIndex);      // in any cafe
  bool IsAnySpecialOrderCompleted() const;
  static int MissingSpecialOrderMenu(const DataTable::SpecialOrderQuest& order);  // the first missing menu, or 0

 private:
  void InitializeMainQuest();
  void ContinueMainQuest(int questIndex);
  void EndMainQuest();
  void CollectRewardsOfOpenedCafes();
  void OpenSpecialOrderQuest(int questIndex);
  bool IsCounting(const DataTable::OnboardingQuest& mission) const;

  void InitializeSuddenQuest();
  void OnContentUnlocked(ContentType content);
  Task<> SuddenQuestRoutine(bool wasUnlockedNow);
  Task<> TravelToMenuTower(int menuIndex, std::optional<int> cafeIndex);

  bool BeginGuideCoolDown();  // false if a guide has just begun
  void PointAtQuest() const;
  bool IsGuideRequired() const;
  Task<> ShowHintsWhenIdle();
  Task<> FirstWaterTowerGuideRoutine();
  void OnReceiverDetected();  // the player has tapped the floor

  const DataTable::MainQuest* _mainQuest = nullptr;
  bool _isMainQuestCompleted = false, _isGuidePausing = false;
  Routine _suddenQuests;
  Routine _guiding;  // a guide that may travel to another cafe
};
