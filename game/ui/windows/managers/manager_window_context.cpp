/*
 * Runs the managers' app: a base window with tabs, the pages stacked over it and the list of all
 * managers. A tab click goes through OpenPage, which marks the tab and swaps the page above the
 * base window. The list makes a cell for each row of the manager table, owned or not, and builds
 * them anew when the managers change, or when the language changes while it is visible. A cell
 * opens the info window and carries out the level-up, then refreshes that window and itself.
 */
#include "game/ui/windows/managers/manager_window_context.h"

#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/scroll_into_sight.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/manager_info_window_context.h"

FIELDS(ManagerWindowContext, IsManagementActive, IsPlacementActive, IsCollectionActive, OnClickManagement,
       OnClickPlacement, OnClickCollection)
FIELDS(ManagerListCellContext, IsLocked, OnClickInManagerList)
FIELDS(ManagerListWindowContext, Cells, ManagerCount)

// ---- the tabs

void ManagerWindowContext::OpenManagerPlacement() {
  PhoneApp::OpenWithPhone(AppType::Manager);
  // OpenPage does nothing unless the Manager window is in the stack, so the app has to be opened
  // first.
  ContextOf<ManagerWindowContext>()->OnClickPlacement();
}

void ManagerWindowContext::OnClickManagement() {
  // Without this check, a click on the open tab would close its page and open it again.
  if (!UINavigation::IsCurrent(WindowName::ManagerList)) OpenPage(WindowName::ManagerList);
}

void ManagerWindowContext::OnClickPlacement() {
  if (!UINavigation::IsCurrent(WindowName::ManagerPlacementList)) OpenPage(WindowName::ManagerPlacementList);
}

void ManagerWindowContext::OpenPage(WindowName page) {
  if (!UINavigation::ContainsWindow(WindowName::Manager)) return;
  IsManagementActive.Set(page == WindowName::ManagerList);
  IsPlacementActive.Set(page == WindowName::ManagerPlacementList);
  IsCollectionActive.Set(page == WindowName::ManagerCollection);
  // Drops the page of the tab before, so that pages replace each other instead of piling up over
  // the base window.
  UINavigation::PopUntil(WindowName::Manager);
  UINavigation::Push(page, {.KeepsBeforeInteractable = true});
}

void ManagerPageContext::OnBack() {
  UINavigation::Pop();
  // The window below the page holds nothing but tabs, so it goes too. The check keeps any other
  // window that has come to the top.
  if (UINavigation::IsCurrent(WindowName::Manager)) UINavigation::Pop();
}

void ManagerPageContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Manager) RefreshAsset();
}

// ---- a manager in the list

ManagerListCellContext::ManagerListCellContext(const DataTable::Manager& row)
    : ManagerCellContext(row), FlavorText(ManagerView::Text(row.Index, "FlavorText")) {
  Refresh();
}

void ManagerListCellContext::Refresh() {
  auto manager = ManagerModel();
  // A manager that is missing from the save counts as locked, and its cell keeps what the
  // constructor took from the table row.
  IsLocked.Set(!manager);
  if (manager) SetManager(*manager);
}

void ManagerListCellContext::OnClickInManagerList() {
  UINavigation::Push(WindowName::ManagerInfo);
  ContextOf<ManagerInfoWindowContext>()->SetManager(
      std::static_pointer_cast<ManagerListCellContext>(shared_from_this()));
}

void ManagerListCellContext::OnClickLevelUp(int selectedLevelInfoCellIndex) {
  auto manager = ManagerModel();
  if (!manager || !manager->IsLevelUpAvailable()) return;
  manager->LevelUp();
  // Filled after LevelUp, so the window gets the manager with its new level.
  ContextOf<LevelUpWindowContext>()->SetManagerData(*manager);
  UINavigation::Push(WindowName::LevelUp);
  auto info = ContextOf<ManagerInfoWindowContext>();
  info->Refresh();
  // The selection follows the refresh, so it acts on the level info that belongs to the new level.
  info->ManagerLevelInfo.Get()->SelectCell(selectedLevelInfoCellIndex);
  Refresh();
}

// ---- the list

bool ManagerListWindowContext::HasNotification() {
  return std::ranges::any_of(Saved::Managers()->ManagerModelDict,
                             [](auto& manager) { return manager.IsLevelUpAvailable(); });
}

void ManagerListWindowContext::Initialize() {
  Listen(Localization::OnChanged, [this] {
    if (IsWindowVisible()) Refresh();
  });
}

void ManagerListWindowContext::Dispose() {
  DisposeAll(Cells);
  ManagerPageContext::Dispose();
}

// The rarest managers come first, but players get them last, so the list opens at the player's own managers.
void ManagerListWindowContext::OnShowing() {
  ManagerPageContext::OnShowing();
  After(NextFrame(2), [this] {  // the list is laid out
    // The window may have gone in the two frames since the call.
    if (!Window()) return;
    auto& window = Window()->Object();
    constexpr auto list = "Scroll View/Layout";
    // A manager ready for promotion wins over one that is merely owned. With cells 40, 30, 20 and
    // 10, where 20 and 10 are owned and 10 can be promoted, the list opens at 10.
    if (!ScrollToFirst(window, list, Cells, &ManagerListCellContext::IsPromotable))
      ScrollToFirst(window, list, Cells, &ManagerListCellContext::IsOwned);
  });
}

void ManagerListWindowContext::Refresh() {
  // Cells are replaced, not updated, so a cell kept from before a refresh has been disposed.
  // CellOf finds the current one.
  DisposeAll(Cells);
  for (auto& [index, row] : DataContainer::Instance()->ManagerDict) Cells.Add(Make<ManagerListCellContext>(row));
  Sort(Cells, [](auto& a, auto& b) { return a->ManagerIndex > b->ManagerIndex; });
  // Counted from the cells' own lock flags, so they must be built by now. With 12 of 40 managers
  // owned the text is 12/40.
  auto owned = std::ranges::count_if(Cells, [](auto& cell) { return !cell->IsLocked.Get(); });
  ManagerCount.Set(fmt::format("{}/{}", owned, Cells.Count()));
}

void ManagerListWindowContext::RefreshNotification() {
  for (auto& cell : Cells) cell->RefreshNotification();
}

std::shared_ptr<ManagerListCellContext> ManagerListWindowContext::CellOf(int managerIndex) const {
  for (auto& cell : Cells)
    if (cell->ManagerIndex == managerIndex) return cell;
  return nullptr;
}
