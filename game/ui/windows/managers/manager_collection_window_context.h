/*
 * Declares the page of manager teams with its lists and their cells. The page refreshes the lists,
 * and each list supplies its base class with the cell type and the set of owned managers.
 */
#pragma once

#include "game/ui/collection_list_context.h"
#include "game/ui/windows/managers/manager_window_context.h"

class ManagerCollectionCellContext : public CollectionCellContext {
 public:
  Property<Rgba> RarityColor;

  void Initialize(int index) override;
  void Refresh() override;

 private:
  // Key for Refresh, so Initialize has to set it first.
  int _managerIndex = 0;
};

class ManagerCollectionListContext : public CollectionListContext {
 public:
  explicit ManagerCollectionListContext(const DataTable::ManagerCollectionSkill& row) : CollectionListContext(row) {}
  void Refresh() override;

 private:
  std::shared_ptr<CollectionCellContext> MakeCell() const override;
  std::set<int> SaveDataCache() const override;
};

// The teams: managers who bring a bonus once the player has all of them.
class ManagerCollectionWindowContext : public ManagerPageContext {
 public:
  Collection<ManagerCollectionListContext> Cells;

  void Dispose() override;

 private:
  void RefreshAsset() override;
};
