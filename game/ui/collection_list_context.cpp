/*
 * Fills a collection row with one cell per member of its skill and works out whether the set is
 * complete. Initialize must run first, as Refresh and CountMissing go through the cells it made.
 */
#include "game/ui/collection_list_context.h"

#include "game/data/items/skill.h"

FIELDS(CollectionCellContext, IconSprite, IsLocked)
FIELDS(CollectionListContext, Title, SkillDescription, IsSkillActivated, IsExpanded, Cells, OnClickTitle)

void CollectionListContext::Initialize() {
  for (int member : _skillData.ElementIndexes) {
    auto cell = MakeCell();
    cell->Initialize(member);
    Cells.Add(cell);
  }
}

void CollectionListContext::Dispose() {
  DisposeAll(Cells);
  WindowContext::Dispose();
}

void CollectionListContext::Refresh() {
  IsExpanded.Set(false);
  SkillDescription.Set(Skill::GetSkillDescription(_skillData.Type, _skillData.TypeParam, _skillData.Value));
  // Fetched once for the whole set. A set without members counts as complete.
  auto owned = SaveDataCache();
  IsSkillActivated.Set(std::ranges::all_of(_skillData.ElementIndexes, [&](int one) { return owned.contains(one); }));
  for (auto& cell : Cells) cell->Refresh();
}

// Reads the cells' lock flags, not the save data, so it is only as recent as their last refresh.
int CollectionListContext::CountMissing() const {
  return static_cast<int>(std::ranges::count_if(Cells, [](auto& member) { return member->IsLocked.Get(); }));
}

void CollectionListContext::OnClickTitle() { IsExpanded.Set(!IsExpanded.Get()); }
