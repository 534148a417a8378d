#pragma once

#include "game/ui/windows/boxes/collect_popup_context.h"

class DutchTowerLogic;

ENUM(DutchPromotionType, RemoveAd, CafePass, DailyGem, None)

// What the cold brew tower has collected while the player was away. The player takes it as it is, and gets a better
// offer next time, or multiplies it with an ad.
class OfflineRewardWindowContext : public CollectPopupContext {
 public:
  Property<float> SliderValue, RewardGrantableRatio;
  Property<bool> IsRewardGrantable;
  Property<std::string> MaxMinute, CafeIdTerm;
  Dictionary CafeIdParams, ElapsedMinuteParams, LeastMinuteParams;
  Property<DutchPromotionType> PromotionType = DutchPromotionType::None;  // the product that the window promotes
  Property<bool> HasDutchBuff, IsPassDescriptionTooltipActive;            // bought bonuses apply; they are explained
  Property<std::string> PassCoreRewardDescription;

  OfflineRewardWindowContext() = default;  // for the current cafe, whichever that is
  explicit OfflineRewardWindowContext(int cafeIndex) : _cafeIndex(cafeIndex) {}  // for a card about one cafe
  void Initialize() override;
  void Refresh();
  void GetReward() override;
  void GetRewardWithAd() override;
  void SetTooltipActive(bool isActive) { IsPassDescriptionTooltipActive.Set(isActive); }

  // The strip that promotes products for more cold brew.
  void OpenShopRemoveAdProduct();
  void OpenShopCafePassProduct();
  void OpenShopDailyGemProduct();

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }

 private:
  int CafeIndex() const;
  DutchTowerLogic& DutchTower() const;
  int Multiplier() const;  // for an ad
  std::vector<Item> RewardsTimes(int multiplier) const override;
  void RefreshBonuses();
  void RefreshFilling();
  void RefreshRewards() override;
  void FillOn();  // while the window is open
  void OpenProduct(int shopIndex);
  std::optional<int> _cafeIndex;
  int _adStep = 0;  // 0 for the first offer
  int _shownMinute = 0;
  Routine _clock;
};
