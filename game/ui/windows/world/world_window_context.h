#pragma once

#include "game/ui/cost_context.h"

// A cafe to buy or visit, or the one that is coming soon.
class WorldCafeContext : public Context {
 public:
  const int CafeId;
  const bool IsComingSoon;
  Property<std::string> Title, UnlockText;
  Property<Picture> CafeSprite;
  Property<std::shared_ptr<CostContext>> PurchaseCost;
  Property<bool> IsCurrentCafe, IsPurchased, IsUnlocked, IsMovable, IsPurchasable;
  Property<bool> IsRoasteryMovable;  // a story turns it on, until the next refresh
  Event<> FireworkTrigger;           // it was bought

  explicit WorldCafeContext(int cafeId);
  void Initialize() override;
  void Refresh();
  void MoveToCafe();
  void PurchaseCafe();
  void MoveToRoasters();
  const Item& Price() const { return _price; }

 private:
  std::optional<Answer<bool>> _move;
  Item _price{ItemType::Cash, 0};
};

// The cafes side by side, and one that is coming soon.
class WorldWindowContext : public AssetContext {
 public:
  Property<std::string> Coin;
  Collection<WorldCafeContext> WorldCafes;
  Property<int> Page;  // the cafe in the middle
  void Initialize() override;
  void RefreshAllCafe();
  bool IsCafePurchasable() const;
  void MoveWorldCafe(int cafeIndex);  // turns to its page
  void TurnPage(int step);
  void Back();
  void OnBack() override { Back(); }

 protected:
  void OnShowing() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void OnPageTurned(int page);
};
