#pragma once

#include "game/data/tables/skill.h"
#include "game/ui/windows/roastery/bean_card_list_context.h"

// A set of beans that grants a skill once it is complete: a row that unfolds to show their cards.
class BeanCardCollectionCellContext : public WindowContext {
 public:
  Property<std::string> Title, SkillDescription;
  Property<bool> IsExpanded, IsSkillActivated;
  Collection<BeanCardContext> BeanCardCells;

  explicit BeanCardCollectionCellContext(const DataTable::CollectionSkill& skillData) : _skillData(skillData) {}
  void Initialize() override;
  void Dispose() override;
  void RefreshCollection();
  int CountMissing() const;  // as of the last refresh
  void OnClickTitle() { IsExpanded.Set(!IsExpanded.Get()); }

 private:
  void OnShowing() override { RefreshCollection(); }

  const DataTable::CollectionSkill& _skillData;
};

ENUM(BeanCardTapCategory, List, Collection)

// The phone's book of bean cards.
class BeanCardWindowContext : public WindowContext {
 public:
  Property<BeanCardTapCategory> TapType;
  Property<bool> IsListActive = true;
  Property<bool> IsCollectionActive;
  Property<std::shared_ptr<BeanCardListContext>> CardListContext;
  Collection<BeanCardCollectionCellContext> CollectionCells;

  static void OpenOverRoastery();  // open windows stay below the phone

  void Initialize() override;
  void Dispose() override;
  void OnClickList() { ShowTab(BeanCardTapCategory::List); }
  void OnClickCollection();
  void OnBack() override;

 private:
  void OnShowing() override { OnClickList(); }
  void ShowTab(BeanCardTapCategory tab);
};
