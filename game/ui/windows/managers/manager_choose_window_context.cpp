/*
 * Lets the player pick, swap or clear the manager of one desk. SetTargetCafeAndSlot has to run
 * before SetSelectedManager, which builds the cells for that cafe. A click on a cell selects at
 * once or asks through AskToSelect first; either way it ends in SetSelectedManager, which rebuilds
 * the whole list. OnClickChoose compares the selection with the occupant remembered at
 * initialization and saves only a difference.
 */
#include "game/ui/windows/managers/manager_choose_window_context.h"

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/opening_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/UI.h"

FIELDS(ManagerChooseCellContext, IsSelected, IsPlacedAnother, PlacedCafe, HasNothingToDo, OnClickInChooseManager)
FIELDS(ManagerChooseWindowContext, SelectedManager, IsSelectedManagerEmpty, IsManagerLocked, ManagerUnlockText,
       Managers, OnClickChoose, OnClickCancel)

namespace {
namespace Texts = ScriptLocalization::UI_Manager_Placement;

// The tower that the manager's skill helps, or 0 for any.
int TowerHelpedBy(int managerIndex) {
  auto tables = DataContainer::Instance();
  auto& skill = tables->ManagerActiveSkillDict.at(tables->ManagerDict.at(managerIndex).ActiveSkillIndex);
  switch (skill.Type) {
    case SkillType::ChestReward:  // its parameter is a rarity
      return 0;
    case SkillType::DutchRefill:
      return TowerId::Dutch;
    // The parameter is a recipe here, and the number of its category serves as the tower.
    case SkillType::MultiplyMenuSellPrice:
      return static_cast<int>(CategoryOfRecipe(skill.TypeParam));
    default:
      return skill.TypeParam;
  }
}
}  // namespace

ManagerChooseCellContext::ManagerChooseCellContext(const ::ManagerModel& manager, bool isSelected, int targetCafeIndex)
    : ManagerCellContext(&manager),
      IsSelected(isSelected),
      _placedCafeIndex(Saved::Managers()->GetManagerPlacedCafeIndex(manager.Index)),
      _targetCafeIndex(targetCafeIndex) {
  IsPlacedAnother.Set(Saved::Managers()->IsManagerPlaced(manager.Index));
  int tower = TowerHelpedBy(manager.Index);
  // Judged by the cafe of the desk, not by the one where the manager works now. A skill that helps
  // any tower always has something to do.
  HasNothingToDo.Set(tower != 0 && !Saved::Towers()->HasTower(tower, targetCafeIndex));
  if (IsPlacedAnother.Get()) PlacedCafe.Set(WithValue(Texts::Warning_Placed(), CafeNameOf(_placedCafeIndex)));
}

void ManagerChooseCellContext::OnClickInChooseManager() {
  auto window = ContextOf<ManagerChooseWindowContext>();
  // Compares cafes, not desks. For a desk in cafe 2, clearing a selected manager who works in cafe
  // 2 asks first, and so does taking one from cafe 3; one from another desk of cafe 2 is selected
  // without a question.
  bool worksHere = _placedCafeIndex == _targetCafeIndex;
  if (IsSelected.Get() && worksHere)
    window->AskToSelect(0, Texts::Warning_SameChoice());
  else if (!IsSelected.Get() && IsPlacedAnother.Get() && !worksHere)
    window->AskToSelect(ManagerIndex, WithCafe(Texts::Warning_AnotherBranchChoice(), _placedCafeIndex));
  else
    window->SetSelectedManager(IsSelected.Get() ? 0 : ManagerIndex);
}

void ManagerChooseWindowContext::SetTargetCafeAndSlot(int cafeIndex, int slotIndex) {
  _cafeIndex = cafeIndex;
  _slotIndex = slotIndex;
}

void ManagerChooseWindowContext::SetSelectedManager(int managerIndex, bool isInitialize) {
  RefreshLock();
  // Both 0 and an index the player does not have find nothing and count as no selection.
  auto selected = Saved::Managers()->ManagerModelDict.Find(managerIndex);
  _selectedIndex = selected ? managerIndex : 0;
  // Later selections leave this alone, so it still names who held the desk when the window was set
  // up.
  if (isInitialize) _firstOccupant = _selectedIndex;
  IsSelectedManagerEmpty.Set(!selected);
  SelectedManager.Set(selected ? Make<ManagerPlacementCellContext>(selected, false, false, _cafeIndex, _slotIndex)
                               : nullptr);
  // The clicked cell is disposed as well, so OnClickInChooseManager does nothing after this call.
  DisposeAll(Managers);
  for (auto& manager : Saved::Managers()->ManagerModelDict)
    Managers.Add(Make<ManagerChooseCellContext>(manager, manager.Index == _selectedIndex, _cafeIndex));
  // False sorts before true, and the negated index puts higher ones first: free 3 and 7 with
  // placed 9 give 7, 3, 9.
  Sort(Managers, [](auto& a, auto& b) {
    return std::pair(a->IsPlacedAnother.Get(), -a->ManagerIndex) <
           std::pair(b->IsPlacedAnother.Get(), -b->ManagerIndex);
  });
}

void ManagerChooseWindowContext::RefreshLock() {
  IsManagerLocked.Set(!GameLogic::Content().IsContentUnlocked(ContentType::Manager));
  ManagerUnlockText.Set(
      WithOpening(ScriptLocalization::UI_PhotoApp_Warning_ManagerUnlock::_01(), ContentType::Manager));
}

void ManagerChooseWindowContext::AskToSelect(int managerIndex, const std::string& question) {
  Listen(ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI_PhotoApp_Feed_Option_Warning::Title(),
                                           .Text = question,
                                           .Cancel = ScriptLocalization::UI::Cancel(),
                                           .TitleColor = ConfirmPopup::WarningColor,
                                           .ConfirmColor = ConfirmPopup::WarningColor}),
         [=, this](bool isConfirmed) {
           // The index was copied into the lambda, as the answer comes later. Declining keeps the
           // selection.
           if (isConfirmed) SetSelectedManager(managerIndex);
         });
}

void ManagerChooseWindowContext::OnClickChoose() {
  // Ignores a press while another window, such as the question above, is on top.
  if (!UINavigation::IsCurrent(WindowName::ManagerChoose)) return;
  if (_selectedIndex != _firstOccupant) {
    // The desk is emptied, then the chosen manager leaves any earlier desk, and only then is
    // placed; without the second step one manager could hold two desks.
    Saved::Managers()->UnplaceManager(_cafeIndex, _slotIndex);
    Saved::Managers()->UnplaceManager(_selectedIndex);
    Saved::Managers()->PlaceManager(_cafeIndex, _slotIndex, _selectedIndex);
  }
  UINavigation::Pop();
}
