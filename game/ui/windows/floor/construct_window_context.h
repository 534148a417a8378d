#pragma once

#include "game/cafe/tower_construct_manager.h"
#include "game/ui/cost_context.h"
#include "game/ui/window_context.h"

// One kind of tower: what the next one costs, or what has to come before it.
class ConstructCellContext : public AssetContext {
 public:
  Property<std::string> Name, Description;
  Property<std::shared_ptr<CostContext>> Cost;
  Property<bool> IsAllBuild, IsLocked, NeedRecipe, CanBuild;
  Property<Picture> TowerSprite;

  explicit ConstructCellContext(const DataTable::BuildOrder& order);
  void Initialize() override;
  void AddOrder(const DataTable::BuildOrder& order);
  int TowerIndex() const { return _orders[0]->TowerIndex; }
  BigNumber Price() const { return _cost.GetBigNumber(); }
  bool IsBuildable() const { return CanBuild.Get() && Item::HasEnough(_cost); }
  bool IsWanted() const { return CanBuild.Get() && _isWanted; }
  bool HasBadge() const { return IsBuildable() || IsWanted(); }
  void Refresh() { RefreshAsset(); }
  void SelectConstructTower();
  void MoveToRecipe();

 protected:
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  const DataTable::BuildOrder* Next() const;  // to be built, or none
  std::vector<const DataTable::BuildOrder*> _orders;
  Item _cost{ItemType::Coin, 0};
  bool _isWanted = false;  // also if the quest is in another cafe: each tower brings the player closer to it
};

// The phone's app for building, in three tabs.
class ConstructWindowContext : public WindowContext {
 public:
  Collection<ConstructCellContext> IngredientCell, MenuCell, MiscCell;
  Property<bool> IsIngredientTowerLayout, IsMenuTowerLayout, IsMiscTowerLayout;  // the open tab
  Property<bool> IsIngredientBuildable, IsMenuBuildable, IsMiscBuildable;        // badges
  Property<bool> IsConstructTutorial;

  void Initialize() override;
  void RefreshTowerList();
  void SelectIngredientTowerLayout() { Select(IsIngredientTowerLayout); }
  void SelectMenuTowerLayout();
  void SelectMiscTowerLayout();
  void SelectCheapestTowerLayout();
  void RefreshAllCanBuild();  // with the badges of the tabs
  bool IsAnyBuildable() const;
  void FlagFirstVisitBuildTutorial() { _isFirstVisit = true; }  // the next opening points at the first tower

 protected:
  void OnShowing() override { SelectCheapestTowerLayout(); }
  void OnHiding() override { StopPointing(); }

 private:
  struct Tab {
    DataTable::TowerType Type;
    Collection<ConstructCellContext>& Cells;
    Property<bool>&IsOpen, &IsBuildable;
    std::string List;  // in the layout
  };
  std::array<Tab, 3> Tabs();
  Tab TabOf(int towerIndex);

  void PointAtFirstCell(const Tab& tab);
  void StopPointing();
  void Select(Property<bool>& tab);
  void ScrollToBuildable();
  bool _isFirstVisit = false;
  Routine _pointing, _scrolling;
};

// The bar while a seat is being chosen.
class UnderConstructionWindowContext : public WindowContext {
 public:
  Property<bool> IsConstructTower, IsMovingTower;
  static void Open(ConstructStatus status);  // over the cafe floor
  void SetStatus(ConstructStatus status);
  void Confirm();  // back home, whether or not something was built
  void OnBack() override { Confirm(); }
};
