#pragma once

#include "game/cafe/boxes/floor_box.h"
#include "game/logic/buff_logic.h"

class SpeedBoostLogic;

// The jukebox. When its SpeedBoostLogic pays out, the jazz boost begins; its band and its music last as long.
class SpeedBoostBox : public FloorBox {
 public:
  static SpeedBoostBox* Get() { return static_cast<SpeedBoostBox*>(Of(ContentType::SpeedBoostBox)); }  // or none
  static SpeedBoostLogic& Logic();                                                                     // of this cafe
  float ElapsedRatio() override;
  int FillSeconds() const override;

  void Enabled() override;
  void Disabled() override;

 protected:
  OrbitView View() const override { return {.ZoomBounds{30, 50}}; }
  void OnFocused() override;

 private:
  void GetReward();
  void OnBuffChanged(BuffType type);
  void ShowBand();

  Listener _whileEnabled;
};
