#pragma once

#include "game/data/tables/onboarding_quest.h"
#include "game/ui/mission_cell_context.h"

// One of the towers that a mission requires at a certain level.
class OnboardingQuestSubMissionCellContext : public Context {
 public:
  Property<std::string> Title;
  Property<bool> IsReachedCondition;
  OnboardingQuestSubMissionCellContext(const DataTable::OnboardingQuest& mission, int buildIndex);
};

// A mission of the first days. Until it is done, its button leads to where the player can do it.
class OnboardingQuestCellContext : public MissionCellContext {
 public:
  Property<bool> IsClearedOnboardingQuestMission;  // done, whether claimed or not
  Property<bool> HasSubMissions;
  Property<bool> IsAllClearedSubMissions;  // never set: each sub-mission has its own tick
  Collection<OnboardingQuestSubMissionCellContext> SubMissions;

  explicit OnboardingQuestCellContext(const DataTable::OnboardingQuest& mission);
  void Dispose() override;
  int MissionIndex() const override { return _mission.QuestIndex; }
  int MissionOrder() const override { return _mission.Order; }

  void PressGrantButton() override;
  void RequestOnboardingQuestGuide();

 protected:
  MissionButtonType GetButtonType() const override;
  std::string GetTitle() const override;
  bool GetIsDailyMission() const override { return false; }
  std::string GetProgressText() const override;
  float GetProgressRatio() const override;
  std::string GetRewardText() const override;
  Item GetReward() const override;
  std::string WhyLocked() const override;
  void OnRefreshed() override;
  void GrantedMissionReward() override;

 private:
  bool IsDayLocked() const;
  int Progress() const;

  const DataTable::OnboardingQuest& _mission;
};

// The present for all missions of a day.
class OnboardingQuestFinalRewardContext : public Context {
 public:
  Event<> OnGranted;
  Property<std::string> ItemName;
  Property<Picture> Sprite;
  Property<Rgba> SpriteColor;  // white
  Property<MissionButtonType> ButtonType;
  ::Item Item;

  // The picture reacts to a tap.
  Property<bool> IsFeedbackActive;
  Event<> FeedbackTrigger;
  void InvokeFeedback();

  void Refresh(int day);
  void PressGrantButton();

 private:
  MissionButtonType GetButtonType() const;
  int _questDay = 1;
};
