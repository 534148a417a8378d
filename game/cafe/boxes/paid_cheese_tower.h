#pragma once

#include "game/cafe/focusable_object.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"

// The cheese truck in front of the cafe. Until it is bought, it is shut and advertises itself. Then it is open, with
// its crew at work and a growing pile of cheese. Its numbers are in PaidCheeseTowerLogic.
class PaidCheeseTower : public FocusableObject {
 public:
  Event<> OnRewardMax;  // it has become full
  bool IsInPromotion = false;

  static PaidCheeseTower* Get() { return Scenes::FindFirst<PaidCheeseTower>(); }  // in this cafe, or null
  void RefreshAndApplyTowerState();
  void RefreshStageFromLevel();
  void RefreshMesh();
  void OnLevelUp();

  void AddInteractableBubble(const Picture& icon, const std::string& sign = "");
  void RemoveInteractableBubble();
  void OnClickObject() override;
  void OnClickBubble() override;
  vec3 InteractableBubblePivot() const override { return {80, 350, 0}; }

  void Enabled() override;
  void Disabled() override;

 protected:
  OrbitView View() const override { return {.ZoomBounds{50, 60}}; }  // it is twice as wide as a box
  void ShowInFocusMode() override;
  void OnFocused() override;
  void OnFocusModeDequeued() override;
  void PlayFocusHaptic() const override {}

 private:
  void DriveUp();
  void MoveShutter();
  void CheckEverySecond();
  void RefreshRatio();
  void CheckPromotion();
  void OfferInShop();
  Task<> LetCrewWork();
  void OnGetRewarded();

  PaidCheeseTowerState _state = PaidCheeseTowerState::Hidden;
  bool _hasInteractableBubble = false, _isFull = false;
};
