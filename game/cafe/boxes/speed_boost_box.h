#pragma once

#include "game/cafe/boxes/floor_box.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/buff_logic.h"

// The jukebox. Its band and its music last as long as the jazz boost.
class SpeedBoostBox : public FloorBox {
 public:
  static SpeedBoostBox* Get() { return static_cast<SpeedBoostBox*>(Of(ContentType::SpeedBoostBox)); }  // or null
  SpeedBoostLogic& Logic() override;
  void Enabled() override;

 protected:
  OrbitView View() const override { return {.ZoomBounds{30, 50}}; }
  void OnFocused() override;

 private:
  void OnBuffChanged(BuffType type);
  void ShowBand();
};
