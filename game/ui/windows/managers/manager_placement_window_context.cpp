/*
 * Shows which managers sit at the desks of each cafe and leads to the window for choosing one. The
 * list makes one placement context for each cafe, and the same class also serves as the window for
 * a single cafe. Saved placements decide who sits where, and the manager mastery decides how many
 * desks are open. Desks are rebuilt rather than updated, so each cell keeps the state it was made
 * with.
 */
#include "game/ui/windows/managers/manager_placement_window_context.h"

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/opening_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/manager_choose_window_context.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "texts/UI.h"

FIELDS(ManagerPlacementCellContext, Skills, IsManagerPlaced, IsEmpty, IsLocked, ConditionText, ManagerFlavor,
       OnClickInPlacement)
FIELDS(ManagerPlacementWindowContext, Name, Managers, IsLocked, OnClickInPlacementList, OnClickSkillInfo, OnClickClose)
FIELDS(ManagerPlacementListWindowContext, Cells)

// ---- a desk

ManagerPlacementCellContext::ManagerPlacementCellContext(const ::ManagerModel* manager, bool isEmpty, bool isLocked,
                                                         int cafeIndex, int slotIndex)
    : ManagerCellContext(manager),
      IsManagerPlaced(manager != nullptr),
      IsEmpty(isEmpty),
      IsLocked(isLocked),
      _cafeIndex(cafeIndex),
      _slotIndex(slotIndex) {
  // Slots count from 0 and open once the mastery value is above them, so slot 0 asks for 1 and
  // slot 2 for 3.
  ConditionText.Set(MasteryText::Wanted(MasteryId::Manager, slotIndex + 1));
  // A desk without a manager has no skill or flavor text to show.
  if (!manager) return;
  int skill = DataContainer::Instance()->ManagerDict.at(manager->Index).ActiveSkillIndex;
  Skills.Add(Make<ManagerSkillCellContext>(skill, manager->Index, ManagerSkillKind::Active));
  ManagerFlavor.Set(ManagerView::Text(manager->Index, "FlavorText"));
}

void ManagerPlacementCellContext::OnClickInPlacement() {
  if (IsLocked.Get()) {
    ExplainLock();
    return;
  }
  auto choose = ContextOf<ManagerChooseWindowContext>();
  // Cafe, slot and selection are handed over before the window is pushed, so it opens for this
  // desk.
  choose->SetTargetCafeAndSlot(_cafeIndex, _slotIndex);
  choose->SetSelectedManager(ManagerIndex, true);
  UINavigation::Push(WindowName::ManagerChoose);
}

void ManagerPlacementCellContext::ExplainLock() {
  // With masteries unlocked, a manager mastery of level 1 or more opens its info window, and below
  // that a message names the condition. While masteries are locked, the message also tells when
  // they open.
  if (GameLogic::Content().IsContentUnlocked(ContentType::Mastery)) {
    if (Saved::Masteries()->GetMasteryLevel(MasteryId::Manager) >= 1)
      MasteryInfoWindowContext::Open(MasteryId::Manager);
    else
      ContextControl::ToastSystemMessage(ConditionText.Get());
    return;
  }
  auto when = WithOpening(ScriptLocalization::UI_Manager_Placement::Warning_MasteryUnlock(), ContentType::Mastery);
  ContextControl::ToastSystemMessage(ConditionText.Get() + "\n" + when);
}

// ---- a cafe

void ManagerPlacementWindowContext::SetManagerPlacement(int cafeIndex) {
  _cafeIndex = cafeIndex;
  DisposeAll(Managers);
  Name.Set(CafeNameOf(cafeIndex));
  IsLocked.Set(!Saved::Cafes()->CafeModelDict.Has(cafeIndex));
  // A cafe that the player does not have keeps its name but gets no desks.
  if (IsLocked.Get()) return;
  int open = Saved::Masteries()->GetMasteryValue(MasteryId::Manager);
  // The position in this list is the slot number, and an index without a saved manager stands for
  // a desk where nobody sits.
  for (int index : Saved::Managers()->GetPlacedManagers(cafeIndex)) {
    int slot = Managers.Count();
    auto manager = Saved::Managers()->ManagerModelDict.Find(index);
    // A seated manager wins over the mastery: with 3 open, slot 3 is locked if nobody sits there
    // but taken if someone does. An unoccupied slot 2 is free.
    Managers.Add(
        Make<ManagerPlacementCellContext>(manager, !manager && slot < open, !manager && slot >= open, cafeIndex, slot));
  }
}

void ManagerPlacementWindowContext::OnClickInPlacementList() {
  if (IsLocked.Get()) return;
  // This runs on a row of the list, while the window has its own context, so that one is given the
  // cafe before it is pushed.
  ContextOf<ManagerPlacementWindowContext>()->SetManagerPlacement(_cafeIndex);
  UINavigation::Push(WindowName::ManagerPlacement);
}

void ManagerPlacementWindowContext::OnClickSkillInfo() { UINavigation::Push(WindowName::ManagerSkillProbability); }

void ManagerPlacementWindowContext::Dispose() {
  DisposeAll(Managers);
  WindowContext::Dispose();
}

// ---- all cafes but the first, which has no desks

void ManagerPlacementListWindowContext::Refresh() {
  DisposeAll(Cells);
  for (auto& [index, row] : DataContainer::Instance()->CafeDict) {
    if (index == 0) continue;
    auto cafe = Make<ManagerPlacementWindowContext>();
    // Fills the row right away, so it is complete when it joins the list.
    cafe->SetManagerPlacement(index);
    Cells.Add(cafe);
  }
}

void ManagerPlacementListWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  // Managers fill the desks and the mastery opens them, so other changes do not rebuild the list.
  if (type == ChangeEventType::Manager || type == ChangeEventType::Mastery) Refresh();
}

void ManagerPlacementListWindowContext::Dispose() {
  DisposeAll(Cells);
  ManagerPageContext::Dispose();
}
