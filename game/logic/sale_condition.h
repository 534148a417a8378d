#pragma once

// What the player must have before the shop sells a certain skin.
struct SaleCondition {
  enum Kind { Nothing, Fame, Feature, Renovation, Tower, Skin };
  Kind Type = Nothing;
  int Index = 0;  // of the tower, skin or feature; or the amount of fame
  int Cafe = 0;   // of the tower or the fame

  static SaleCondition Of(int product);
  bool IsMet() const;
};
