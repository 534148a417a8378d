#pragma once

#include "game/ui/collection_list_context.h"

class InteriorCollectionCellContext : public CollectionCellContext {
 public:
  void Initialize(int index) override;
  void Refresh() override;
  void ShowName(SceneObject& button);  // and where to get it

 private:
  int _skinIndex = 0;
};

class InteriorCollectionListContext : public CollectionListContext {
 public:
  explicit InteriorCollectionListContext(const DataTable::InteriorCollectionSkill& row) : CollectionListContext(row) {}
  void Refresh() override;

 private:
  std::shared_ptr<CollectionCellContext> MakeCell() const override;
  std::set<int> SaveDataCache() const override;
};

// The phone's app that lists the sets of interiors and their bonuses, those with the fewest missing pieces first.
class InteriorCollectionWindowContext : public WindowContext {
 public:
  Collection<InteriorCollectionListContext> Cells;

  void Initialize() override;
  void Dispose() override;

 protected:
  void OnShowing() override;
};
