#pragma once

// The magician's box on the floor that fills with cheese.
class CheeseBox : public Component {
 public:
  static CheeseBox* Get() { return nullptr; }  // of this cafe, or none
  void ForceFillCheeseBox() {}
  void SetFreeAd() {}  // the next reward needs no ad
};
