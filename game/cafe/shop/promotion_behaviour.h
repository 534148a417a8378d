#pragma once

#include "game/cafe/focusable_object.h"

// A prop on the floor that advertises an offer while it applies. From time to time it calls the player with a bubble.
class PromotionBehaviour : public FocusableObject {
 public:
  bool IsInPromotion = false;  // its bubble is shown

  void Enabled() override;
  void Disabled() override;
  void OnClickObject() override;
  void OnClickBubble() override { OnClick(); }
  void CheckPromotionObjectStatus();

 protected:
  virtual std::string TimerKey() const = 0;  // of the last tap
  virtual bool PromotionCondition() const = 0;
  virtual bool MayCall() const { return true; }  // else it waits without a bubble
  virtual std::string Sign() const;              // on the bubble; by default the shop's
  virtual SceneObject& PromotionObject() = 0;
  virtual void OpenOffer() = 0;
  void PlayFocusHaptic() const override;

 private:
  void OnClick();
  void SetInPromotion(bool isCalling);

  bool _isOffered = false;
};

// Offers a barista while the bar has none.
class BaristaPromotionBehaviour : public PromotionBehaviour {
 public:
  void Created() override;
  vec3 InteractableBubblePivot() const override { return {0, 250, 0}; }

 private:
  std::string TimerKey() const override;
  bool PromotionCondition() const override;
  bool MayCall() const override;
  std::string Sign() const override { return ""; }  // the barista's help is free
  SceneObject& PromotionObject() override { return *Object().Child(0); }
  void OpenOffer() override;
};

// Offers the mice's scarves once the second cafe is famous enough.
class WorkerSkinPromotionBehaviour : public PromotionBehaviour {
 public:
  void Created() override;
  vec3 InteractableBubblePivot() const override { return {0, 300, 0}; }

 private:
  std::string TimerKey() const override;
  bool PromotionCondition() const override;
  SceneObject& PromotionObject() override { return *Object().Child(0)->Find("FakeObject(DontDestroyThis)"); }
  void OpenOffer() override;
};
