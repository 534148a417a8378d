/*
 * Holds the state that a list of cafes shows, with one context for each cafe that can move to it
 * or buy it, and a window context that owns the collection and refreshes it.
 */
#pragma once

#include "game/ui/cost_context.h"

// A cafe to buy or to go to, or what is to come.
class WorldCafeContext : public Context {
 public:
  // The id and the coming-soon flag are fixed for the life of the context, so a change shows
  // through the properties alone.
  const int CafeId;
  const bool IsComingSoon;
  Property<std::string> Title, UnlockText;
  Property<Picture> CafeSprite;
  Property<std::shared_ptr<CostContext>> PurchaseCost;
  Property<bool> IsCurrentCafe, IsPurchased, IsUnlocked, IsMovable, IsPurchasable;

  explicit WorldCafeContext(int cafeId);
  void Initialize() override;
  void Refresh();
  void MoveToCafe(), PurchaseCafe();

 private:
  Item _price{ItemType::Cash, 0};
};

class WorldWindowContext : public Context {
 public:
  Collection<WorldCafeContext> WorldCafes;
  void Initialize() override;
  void RefreshAllCafe();
  bool IsCafePurchasable() const;
  void Back();
};
