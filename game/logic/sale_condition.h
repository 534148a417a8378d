#pragma once

// What the player has to have before the shop sells a certain look.
struct SaleCondition {
  enum Kind { Nothing, Fame, Feature, Renovation, Tower, Skin };
  Kind Type = Nothing;
  int Index = 0;  // of the tower, skin or feature; how much fame
  int Cafe = 0;   // of the tower or the fame

  static SaleCondition Of(int product);
  bool IsMet() const;
};
