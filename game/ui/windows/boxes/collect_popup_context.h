#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/context_control.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

// Base of popups for something that has filled up. The player collects it as it is, or multiplied for an ad, and cannot
// leave without collecting it. The layout "collect_buttons" has both buttons.
class CollectPopupContext : public WindowContext, public ICustomBackButton {
 public:
  Collection<StringContext> Rewards;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<bool> IsGrantableWithoutMultiple;
  Property<bool> IsFreeAd;
  Property<std::string> AdRewardButtonText, AdRewardMultiplier;
  Property<Rgba> AdRewardColor;
  Property<std::shared_ptr<AdButtonContext>> AdButton;

  virtual void GetReward() = 0;
  virtual void GetRewardWithAd() = 0;
  void OnBackRequested() override;
  void Dispose() override;

 protected:
  struct Offer {
    bool IsCollectable;
    int Multiplier;
    int Step;  // 0 to 2: how good this multiplier is
    bool IsFreeAd = false;
  };
  void SetUp(WindowName window, const std::string& adTerm, const std::vector<ItemType>& counters);
  virtual std::vector<Item> RewardsTimes(int multiplier) const = 0;
  virtual void RefreshRewards() = 0;  // the contents have changed while the popup is open
  void ShowOffer(const Offer& offer);
  void ShowRewards(int multiplier);
  void Leave();

 private:
  void OnSkillChanged();
  bool _isCollectable = false;
  Routine _plainButtonDelay;
};
