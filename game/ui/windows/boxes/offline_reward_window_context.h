#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/context_control.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

class DutchTowerLogic;

ENUM(DutchPromotionType, RemoveAd, CafePass, DailyGem, None)

// What the cold brew tower has collected while the player was away: taken as it is, or multiplied by an ad. Who takes
// it plainly gets a better offer the next time.
class OfflineRewardWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Collection<StringContext> Rewards;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<float> SliderValue, RewardGrantableRatio;
  Property<bool> IsGrantableWithoutMultiple, IsRewardGrantable;
  Property<std::string> MaxMinute, AdRewardButtonText, AdRewardMultiplier;
  Property<Rgba> AdRewardColor;
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Dictionary CafeIdParams, ElapsedMinuteParams;
  Property<DutchPromotionType> PromotionType = DutchPromotionType::None;  // the product that the window speaks of
  Property<bool> HasDutchBuff, IsPassDescriptionTooltipActive;            // bought bonuses apply; they are explained
  Property<std::string> PassCoreRewardDescription;

  OfflineRewardWindowContext() = default;  // for the current cafe, whichever that is
  explicit OfflineRewardWindowContext(int cafeIndex) : _cafeIndex(cafeIndex) {}  // for a card that tells of one cafe
  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void GetReward();
  void GetRewardWithAd();
  void SetTooltipActive(bool isActive) { IsPassDescriptionTooltipActive.Set(isActive); }
  void OnBackRequested() override;

 protected:
  void OnShowing() override;

 private:
  static constexpr int FirstMultiplier = 3, MaxMultiplier = 5;
  int CafeIndex() const;
  DutchTowerLogic& DutchTower() const;
  std::vector<Item> RewardsTimes(int multiplier) const;
  void RefreshMultiplier();
  void RefreshBonuses();
  void Leave();
  std::optional<int> _cafeIndex;
  int _multiplier = FirstMultiplier;
};
