#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/mission_cell_context.h"

// The reward of a step that brings a trophy. As an item cell, it shows the item that comes with the trophy.
class TrophyItemsCellContext : public ItemCellContext {
 public:
  Property<Picture> MainSprite, SubSprite;
  Property<bool> HasSubItem;
  ::Item MainItem;

  TrophyItemsCellContext(const ::Item& mainItem, const std::optional<::Item>& subItem);
  void InvokeRewardName() override;
};

ENUM(RewardCategory, Trophy, Default)

// A row of the list of achievements: a track at its current step, or cash for an ad.
class AchievementCellContext : public MissionCellContext {
 public:
  Event<> OnAdWatched;  // the row can be removed
  const bool IsAdButtonCell;

  Property<std::string> TypeMissionText, LevelText;
  Property<float> ProgressRatioSlider;
  Property<bool> IsActiveSlider, IsActiveAdButton, IsCompleteAchievement;
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<RewardCategory> RewardType;
  Property<std::shared_ptr<ItemCellContext>> RewardItemCell;
  Property<std::shared_ptr<TrophyItemsCellContext>> TrophyRewardCell;

  // These stay empty, because the cells above show the reward.
  Property<std::string> RewardText;
  Property<Picture> IconSprite;

  explicit AchievementCellContext(std::optional<int> achievementType = {});  // none: the row with the ad
  void Initialize() override;
  void Dispose() override;

  int MissionIndex() const override;
  int MissionOrder() const override { return MissionIndex(); }
  void PressGrantButton() override;
  void ShowRewardName();

 private:
  MissionButtonType GetButtonType() const override;
  std::string GetTitle() const override;
  bool GetIsDailyMission() const override { return false; }
  std::string GetProgressText() const override;
  float GetProgressRatio() const override;
  std::string GetRewardText() const override { return ""; }
  Item GetReward() const override;
  void OnRefreshed() override;

  void RefreshRewardCells();
  void OnAdButtonClicked();

  int _achievementType;
};
