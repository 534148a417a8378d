/*
 * Builds the page of manager teams from the collection skill table, one list for each row. The
 * lists are made once and kept, and each later refresh updates them in place before sorting them
 * again. Cells and lists read the same saved managers, so a cell's lock and its team's set of
 * owned managers agree.
 */
#include "game/ui/windows/managers/manager_collection_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(ManagerCollectionCellContext, RarityColor)
FIELDS(ManagerCollectionListContext)
FIELDS(ManagerCollectionWindowContext, Cells)

namespace {
auto& Owned() { return Saved::Managers()->ManagerModelDict; }
}  // namespace

void ManagerCollectionCellContext::Initialize(int index) {
  _managerIndex = index;
  RarityColor.Set(ObjectFactory::GetRarityColor(DataContainer::Instance()->ManagerDict.at(index).Rarity));
  IconSprite.Set(ObjectFactory::GetManagerSprite(index));
}

// Ownership is looked up again on each call, so a newly gained manager unlocks at the next
// refresh.
void ManagerCollectionCellContext::Refresh() { IsLocked.Set(!Owned().Has(_managerIndex)); }

void ManagerCollectionListContext::Refresh() {
  CollectionListContext::Refresh();
  Title.Set(Localization::Text(fmt::format("Manager/Collection/{}", _skillData.Index)));
}

std::shared_ptr<CollectionCellContext> ManagerCollectionListContext::MakeCell() const {
  return Make<ManagerCollectionCellContext>();
}

std::set<int> ManagerCollectionListContext::SaveDataCache() const {
  std::set<int> managers;
  for (auto& manager : Owned()) managers.insert(manager.Index);
  return managers;
}

void ManagerCollectionWindowContext::RefreshAsset() {
  if (Cells.Count() == 0)
    for (auto& [index, row] : DataContainer::Instance()->ManagerCollectionSkillDict)
      Cells.Add(Make<ManagerCollectionListContext>(row));
  for (auto& team : Cells) team->Refresh();
  // Runs after the loop, so the sorting sees lists that are already up to date.
  PutNearestFirst(Cells);
}

void ManagerCollectionWindowContext::Dispose() {
  DisposeAll(Cells);
  ManagerPageContext::Dispose();
}
