#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/reward_box.h"
#include "game/logic/boxes/tip_box_logic.h"

// The jar on the counter. It shakes when it is full.
class TipBox : public RewardBox {
 public:
  static TipBox* Get() { return static_cast<TipBox*>(Of(ContentType::TipBox)); }  // in this cafe, or null
  TipBoxLogic& Logic() override { return _logic; }
  bool IsCameraTarget() const override { return false; }

 protected:
  void RefreshMesh() override;
  void ShowFullChange() override;
  void ShowPayment() override;
  void OnFocused() override;
  void PlayFocusHaptic() const override {}

 private:
  void ShowOffer();
  TipBoxLogic _logic{SceneControl::CurrentCafeIndex()};
};
