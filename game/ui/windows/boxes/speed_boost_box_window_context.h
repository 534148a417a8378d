#pragma once

#include "game/logic/buff_logic.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/floor/focus_popup_context.h"

// The popup of the jukebox: an ad makes the band play. It stays open while they play.
class SpeedBoostBoxWindowContext : public FocusPopupContext {
 public:
  Property<std::string> DescriptionText, RemainUpTimeText;
  Property<bool> IsBoostActivated, IsFull, IsFreeAd;
  Property<bool> IsAdPromotionActive;  // the shop offers to remove ads
  Property<bool> IsChangeBGM;          // the band's song replaces the cafe's
  Property<DateTime> BuffExpiration, FullAt;
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void GetReward();
  void Back();  // to look at the band
  void OpenShopRemoveAdProduct();

 protected:
  void OnShowing() override { Refresh(); }

 private:
  std::string Description() const;
  void OnBuffChanged(BuffType type);
  void OnMusicChosen(bool isBandHeard);
};
