#pragma once

#include "game/data/tables/skill.h"
#include "game/ui/window_context.h"

// A member of a collection, locked until the player has it.
class CollectionCellContext : public Context {
 public:
  Property<Picture> IconSprite;
  Property<bool> IsLocked;

  using Context::Initialize;
  virtual void Initialize(int index) = 0;  // once, with the member that it shows
  virtual void Refresh() = 0;
};

// A set of managers or interiors that grants a skill once it is complete: a row that unfolds to show the members.
// Layout: collection_row.
class CollectionListContext : public WindowContext {
 public:
  Property<std::string> Title;  // set by the subclass
  Property<std::string> SkillDescription;
  Property<bool> IsSkillActivated;
  Property<bool> IsExpanded;
  Collection<CollectionCellContext> Cells;

  void Initialize() override;
  void Dispose() override;
  virtual void Refresh();  // also folds it
  void OnClickTitle();
  int CountMissing() const;  // as of the last refresh

 protected:
  explicit CollectionListContext(const DataTable::CollectionSkill& skillData) : _skillData(skillData) {}

  virtual std::shared_ptr<CollectionCellContext> MakeCell() const = 0;
  virtual std::set<int> SaveDataCache() const = 0;  // all that the player has of this kind

  const DataTable::CollectionSkill& _skillData;
};

// Sets with the fewest missing members come first, complete ones last.
template <class Set>
void PutNearestFirst(Collection<Set>& sets) {
  auto way = [](auto& set) { return set->IsSkillActivated.Get() ? INT_MAX : set->CountMissing(); };
  for (int place = 0; place < sets.Count(); place++) {
    auto nearest = std::ranges::min_element(sets.begin() + place, sets.end(), {}, way);
    sets.Move(static_cast<int>(nearest - sets.begin()), place);
  }
}
