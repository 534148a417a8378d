#pragma once

#include "game/data/tables/showcase.h"
#include "game/data/tables/skill.h"
#include "game/ui/windows/floor/make_order_window_context.h"

// A row of the table of levels.
class ShowcaseLevelInfoCellContext : public Context {
 public:
  Property<std::string> ShowcaseLevelText, ZeroItemText, FirstItemText;

  explicit ShowcaseLevelInfoCellContext(const DataTable::ShowcaseLevel& level);
  ShowcaseLevelInfoCellContext(const std::string& level, const std::string& zeroItem, const std::string& firstItem)
      : ShowcaseLevelText(level), ZeroItemText(zeroItem), FirstItemText(firstItem) {}
};

// Menu categories that go together, their bonus, and how many times the showcase has them together now.
class ShowcaseSynergyCellContext : public Context {
 public:
  Collection<OrderRecipeCellContext> MenuCells;
  Property<bool> IsNotFirstCell;  // the value of the last menu cell
  Property<Picture> MenuSprite;   // none: each menu cell has its own
  Property<bool> IsSkillActivated;
  Property<std::string> SkillDescription, SynergyCountText;
  Property<Rgba> SkillDescriptionColor, SynergyCountTextColor;

  // No synergy requires a level yet.
  Property<bool> IsLocked;
  Property<std::string> LockedDescription{"Showcase Lv required"};

  explicit ShowcaseSynergyCellContext(const DataTable::ShowcaseSynergySkill& synergy);
  static int CalculateSynergyCount(int synergyIndex);
  void Refresh();
  void Dispose() override;

 private:
  const DataTable::ShowcaseSynergySkill& _synergy;
};
