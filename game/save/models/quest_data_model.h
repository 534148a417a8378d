#pragma once

#include "game/data/tables/quest.h"
#include "game/save/models/onboarding_quest_model.h"
#include "game/save/models/sudden_quest_model.h"
#include "game/save/save_data_model.h"

// How far the player is in the main quests, special orders, sudden quests and missions of the first days.
class QuestDataModel : public SaveDataModel {
 public:
  Event<> OnSuddenQuestChanged, OnOnboardingQuestChanged;

  // Of each cafe
  OrderedMap<int, int> MainQuestIndexDict, MainQuestValueDict;
  OrderedMap<int, bool> IsMainQuestsCollectedDict;
  OrderedMap<int, std::set<int>> SpecialOrderQuestDict;              // the running ones
  OrderedMap<int, OrderedMap<int, int>> SpecialOrderQuestValueDict;  // delivered menus, by quest and recipe
  std::vector<std::shared_ptr<SuddenQuestModel>> SuddenQuestModels;  // in the order in which they began
  DateTime OnboardingQuestStartDate;                                 // IsNever() until they begin
  Records<OnboardingQuestModel> OnboardingQuestQuestDict{this, &OnboardingQuestModel::QuestIndex, DamagedRecords::Skip};
  OrderedMap<int, bool> IsOnboardingQuestFinalRewardDict;  // granted, by reward

  SaveDataName TableName() const override { return SaveDataName::QuestData; }
  void Store(SaveFields& save) override;

  // ---- main quests, of the current cafe unless one is given
  int GetMainQuestIndex();  // -1 in a cafe without quests
  int GetMainQuestValue();
  bool GetMainQuestCollected(std::optional<int> cafeIndex = {}) const;
  void SetMainQuestIndex(int questIndex, std::optional<int> cafeIndex = {});
  void SetMainQuestValue(int value, std::optional<int> cafeIndex = {});
  void AddMainQuestValue(int value, std::optional<int> cafeIndex = {});
  void SetMainQuestCollected(bool isCollected, std::optional<int> cafeIndex = {});

  // ---- special orders
  std::set<int> GetSpecialOrderQuestFromAllCafe() const;
  const std::set<int>& GetSpecialOrderQuest(std::optional<int> cafeIndex = {});
  void AddSpecialOrderQuest(int cafeIndex, int questIndex);
  void RemoveSpecialOrderQuest(int cafeIndex, int questIndex);
  int GetSpecialOrderQuestValue(int questIndex, int recipeIndex) const;
  void AddSpecialOrderQuestValue(int questIndex, int recipeIndex, int count);

  // ---- sudden quests
  void AddSuddenQuest(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex);
  void RemoveSuddenQuest(const SuddenQuestModel& quest);
  void ChangeSuddenQuest(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex);
  void AddSuddenQuestMenuCount(int targetMenuIndex, int value);  // after menus were finished
  void DeleteAllCompletedSuddenQuests();                         // also those whose time is over

  // ---- missions of the first days
  void SetOnboardingQuestStartDate();
  void AddOnboardingQuest(int questIndex);  // only if it is not there yet
  void RemoveOnboardingQuest(int questIndex);
  void SetOnboardingQuestIndex(int questIndex, int newQuestIndex);  // unless the new index is taken
  void AddOnboardingQuestValue(int questIndex, int value);
  void SetOnboardingQuestValue(int questIndex, int value);
  void AddOnboardingQuestReachedTower(int questIndex, int buildIndex);
  int GetOnboardingQuestMissionValue(int questIndex) const;
  bool GetOnboardingQuestMissionGranted(int questIndex) const;
  void SetOnboardingQuestMissionGranted(int questIndex, bool isGranted);
  void AddOnboardingQuestFinalReward(int rewardKey);  // only if it is not there yet
  bool GetOnboardingQuestFinalRewardGranted(int rewardKey) const;
  void SetOnboardingQuestFinalRewardGranted(int rewardKey, bool isGranted);

 private:
  static int CurrentCafe();
  static const DataTable::MainQuest* FirstMainQuest();  // of the current cafe
  void OnboardingQuestChanged();
};
