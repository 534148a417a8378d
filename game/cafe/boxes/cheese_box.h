#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/reward_box.h"
#include "game/logic/boxes/cheese_box_logic.h"

// A small stage. When it is full, its magician steps out, and only then can it be tapped.
class CheeseBox : public RewardBox {
 public:
  static CheeseBox* Get() { return static_cast<CheeseBox*>(Of(ContentType::Cheese)); }  // in this cafe, or null
  CheeseBoxLogic& Logic() override { return _logic; }
  void OnClickObject() override;
  void Enabled() override;

 protected:
  void ShowFullChange() override;
  void OnFocused() override;

 private:
  Task<> StepOutAndWait();
  Task<> Conjure();
  Task<> PlayOnce(std::string timeline);
  void HideMagician();
  SceneObject& Show() const { return *Object().Find("Show"); }

  CheeseBoxLogic _logic{SceneControl::CurrentCafeIndex()};
};
