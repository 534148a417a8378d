/*
 * Builds the panel in which a manager is promoted, with one cell for each level from the second to
 * the last. A pressed cell raises its index, the panel moves the selection there, and the level-up
 * button hands the selected index to the manager's list cell. Cells work out their status once,
 * when they are made, so a new level needs a new panel.
 */
#include "game/ui/windows/managers/manager_level_info_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/save/models/manager_model.h"
#include "game/ui/windows/managers/manager_window_context.h"
#include "texts/UI.h"

FIELDS(ManagerLevelInfoCellContext, IconSprite, Title, LevelTitle, Description, LevelUpButtonText, IsLocked, IsSelected,
       IsUpgradable, LevelUpStatus, PressSelect)
FIELDS(ManagerLevelInfoContext, Manager, Cells, SelectedCell, PressLevelUpButton)

namespace {
// Links index and level: cell 0 stands for level 2, cell 3 for level 5.
constexpr int FirstPromotion = 2;  // the level of the first cell
}

ManagerLevelInfoCellContext::ManagerLevelInfoCellContext(int index, int level, const ManagerModel* manager)
    : _index(index) {
  auto& row = DataContainer::Instance()->ManagerLevelDict.at(level);
  // A level that brings both is shown as a new passive skill only, as in DescriptionOf. One that
  // brings neither has no title or icon.
  if (row.AddPassiveSkill > 0) {
    Title.Set(ScriptLocalization::UI_Manager_Management_Level::AddPassiveSkill());
    IconSprite.Set(ObjectFactory::GetGameSprite("UI_Manager_AddPassiveSkill"));
  } else if (row.AddSkillEfficiency > 0) {
    Title.Set(ScriptLocalization::UI_Manager_Management_Level::UpgradeFixedPassiveSkill());
    IconSprite.Set(ObjectFactory::GetGameSprite("UI_Manager_AddSkillEfficiency"));
  }
  Description.Set(DescriptionOf(row));
  LevelTitle.Set(fmt::format("Lv.{}\n{}", level, Title.Get()));
  SetStatus(level, manager);
}

std::string ManagerLevelInfoCellContext::DescriptionOf(const DataTable::ManagerLevel& row) {
  if (row.AddPassiveSkill > 0)
    return WithValue(ScriptLocalization::UI_Manager_Management_Level_AddPassiveSkill::Description(),
                     fmt::format("{}", row.AddPassiveSkill));
  if (row.AddSkillEfficiency <= 0) return "";
  // The table holds a fraction and the text shows whole percent: 0.5 becomes 50, and any part of a
  // percent is dropped.
  return WithValue(ScriptLocalization::UI_Manager_Management_Level_UpgradeFixedPassiveSkill::Description(),
                   static_cast<int>(row.AddSkillEfficiency * 100));
}

// At level 3, the cells for 2 and 3 are complete, 4 is available or waits for experience, and 5
// requires the level before. Without a manager the current level is 0, so from level 2 up every
// cell requires the level before.
void ManagerLevelInfoCellContext::SetStatus(int level, const ManagerModel* manager) {
  int current = manager ? manager->Level : 0;
  bool isNext = level == current + 1;
  IsLocked.Set(current < level);
  IsUpgradable.Set(manager && isNext && manager->IsLevelUpAvailable());
  // The next level also counts as locked, so it has to be tested before IsLocked.
  if (IsUpgradable.Get()) {
    LevelUpStatus.Set(LevelUpStatus::Available);
    LevelUpButtonText.Set(ScriptLocalization::UI_Manager_Management_Button::Levelup());
  } else if (isNext) {
    LevelUpStatus.Set(LevelUpStatus::RequireExp);
    LevelUpButtonText.Set(ScriptLocalization::UI_Manager_Management_Button::NeedExp());
  } else if (IsLocked.Get()) {
    LevelUpStatus.Set(LevelUpStatus::RequireBefore);
    LevelUpButtonText.Set(ScriptLocalization::UI_Manager_Management_Information_Level::RequireLevel());
  } else {
    LevelUpStatus.Set(LevelUpStatus::Complete);
  }
}

ManagerLevelInfoContext::ManagerLevelInfoContext(std::shared_ptr<ManagerListCellContext> manager)
    : Manager(std::move(manager)) {}

void ManagerLevelInfoContext::Initialize() {
  auto manager = Manager.Get()->ManagerModel();
  // Uses the number of rows as the last level, so the table must number its levels from 1 without
  // gaps.
  for (int level = FirstPromotion; level <= std::ssize(DataContainer::Instance()->ManagerLevelDict); level++) {
    auto cell = Make<ManagerLevelInfoCellContext>(Cells.Count(), level, manager);
    Listen(cell->OnSelected, &ManagerLevelInfoContext::SelectCell);
    Cells.Add(cell);
  }
  // Selects the next promotion: level 3 gives 3 + 1 - 2 = 2, the cell for level 4.
  SelectCell(manager ? manager->Level + 1 - FirstPromotion : 0);
}

void ManagerLevelInfoContext::Dispose() {
  DisposeAll(Cells);
  Context::Dispose();
}

void ManagerLevelInfoContext::SelectCell(int index) {
  // At the highest level the index lies one past the end and is pulled back to the last cell.
  _selectedIndex = std::min(index, Cells.Count() - 1);
  SelectedCell.Set(Cells[_selectedIndex]);
  for (auto& cell : Cells) cell->IsSelected.Set(cell == SelectedCell.Get());
}

void ManagerLevelInfoContext::PressLevelUpButton() {
  if (Cells.Count() > 0 && SelectedCell.Get()->IsUpgradable.Get()) Manager.Get()->OnClickLevelUp(_selectedIndex);
}
