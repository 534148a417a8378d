/*
 * Builds the cells of two showcase lists: level rows, whose texts are fixed at construction, and
 * synergy rows, which recompute count, colours and bonus in Refresh. The synergy constructor adds
 * its menu cells and then calls Refresh itself, so a new row is complete. Refresh looks up the
 * main showcase of the current cafe anew each time.
 */
#include "game/ui/windows/showcase/showcase_cells.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/items/skill.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "texts/UI.h"

FIELDS(ShowcaseLevelInfoCellContext, ShowcaseLevelText, ZeroItemText, FirstItemText)
FIELDS(ShowcaseSynergyCellContext, MenuCells, IsSkillActivated, SkillDescription, SynergyCountText,
       SkillDescriptionColor, SynergyCountTextColor, IsLocked, LockedDescription, IsNotFirstCell, MenuSprite)

namespace {
namespace Table = ScriptLocalization::UI_Showcase_Information_Table;
int MainShowcase() { return MainShowcaseOf(SceneControl::CurrentCafeIndex()); }
}  // namespace

ShowcaseLevelInfoCellContext::ShowcaseLevelInfoCellContext(const DataTable::ShowcaseLevel& level)
    : ShowcaseLevelInfoCellContext(std::to_string(level.Level),
                                   fmt::format("{} : {}", Table::Item0(), level.ShowcaseCapacity),
                                   fmt::format("{} : {}%", Table::Item1(), level.ExtraProductionRate)) {}

// Keeps a reference to the table row, which must outlive the cell.
ShowcaseSynergyCellContext::ShowcaseSynergyCellContext(const DataTable::ShowcaseSynergySkill& synergy)
    : _synergy(synergy) {
  for (int category : synergy.MenuIndexes) {
    // For three menus the flag runs false, true, true, and each cell gets the value of its own
    // turn.
    IsNotFirstCell.Set(MenuCells.Count() > 0);
    MenuCells.Add(Make<OrderRecipeCellContext>(category, IsNotFirstCell.Get()));
  }
  Refresh();
}

int ShowcaseSynergyCellContext::CalculateSynergyCount(int synergyIndex) {
  // The list may hold an index more than once: {3, 5, 3} gives 2 for index 3.
  return static_cast<int>(std::ranges::count(GameLogic::Showcase().GetShowcaseSynergies(MainShowcase()), synergyIndex));
}

void ShowcaseSynergyCellContext::Refresh() {
  int count = CalculateSynergyCount(_synergy.Index);
  IsSkillActivated.Set(count > 0);
  SynergyCountText.Set(std::to_string(count));
  SkillDescriptionColor.Set(*Rgba::Parse(count > 0 ? "#17A160" : "#000000"));
  SynergyCountTextColor.Set(*Rgba::Parse(count > 0 ? "#0F7C4E" : "#8B8B8B"));
  ShowcaseSynergySkill skill(_synergy, _synergy.Index, GameLogic::Showcase().GetExtraProductionRate(MainShowcase()));
  auto currency = skill.SkillType == SkillType::AddRestTowerIncome ? "MouseCoin" : "Coin";
  // The cast drops the fraction, so 12.9 shows as 12%.
  SkillDescription.Set(
      fmt::format(" = <sprite=\"{}\" index=0> +{}%", currency, static_cast<int>(skill.GetSkillValue())));
}

void ShowcaseSynergyCellContext::Dispose() {
  Context::Dispose();
  DisposeAll(MenuCells);
}
