#pragma once

// The jar on the floor that fills with tips.
class TipBox : public Component {
 public:
  static TipBox* Get() { return nullptr; }  // of this cafe, or none
  void ForceFillTipBox() {}
  void SetFreeAd() {}  // the next reward needs no ad
};
