/*
 * Runs the window in which the player dresses the cafe's interior and its workers. SetSkinWindow
 * takes the thing to edit, builds the tabs for it and fills the skin list. Selecting a tab changes
 * the target, rebuilds the list and, for objects, moves the focus on the next frame, which can
 * call SetSkinWindow again. Selecting a skin puts it on the preview and updates the details. When
 * the window leaves the queue, the previews are initialized again and the red dots of the shown
 * skins are cleared.
 */
#include "game/ui/windows/looks/skin_window_context.h"

#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/looks/skin_red_dots.h"

FIELDS(SkinWindowContext, SkinTypeCells, SkinCells, TitleText, ElementCountText, IsCategoryActive, IsActiveViewButtons,
       IsCollapsed, IsMascotSalePromotionActive, CollapseTrigger, SkinTypeScrollTrigger, SkinScrollTrigger,
       HasSelection, SkinName, UnlockInfoText, PurchaseCost, SelectedObjectSprite, SelectedObjectButtonStatus,
       SelectNextSkinTypeCell, SelectPreviousSkinTypeCell, ToggleCollapsePanel, Escape, EquipSkin, PurchaseSkinWithGem,
       GoToShop, GoGetIt, ClickMascotSalePromotionButton, SkinWindowStatus)

namespace {
// Of the current cafe, built or not.
std::vector<const DataTable::BuildOrder*> TowersToBuild(const std::set<TowerType>& kinds) {
  std::vector<const DataTable::BuildOrder*> orders;
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
    if (order.CafeId() == GameLogic::Cafe().CurrentCafeIndex() && kinds.contains(KindOfTower(order.TowerIndex)))
      orders.push_back(&order);
  return orders;
}

// Whether the thing has an original look that is not one of the skins.
bool HasFirstLook(const SkinTarget& target) {
  auto spot = dynamic_cast<SpotSkinPreview*>(target.Preview.Get());
  return !spot || spot->DefaultSkinIndex == 0;
}

std::vector<int> SkinsFor(const SkinTarget& target) {
  std::vector<int> skins;
  if (HasFirstLook(target)) skins.push_back(0);
  for (auto& [index, skin] : DataContainer::Instance()->SkinDict)
    if (skin.Type == target.Type) skins.push_back(index);
  // Sorts by locked or not and then by index, with the original look always among the unlocked.
  // With 7 owned and 3 locked, the pairs (false, 0), (false, 7), (true, 3) give the order 0, 7, 3.
  std::ranges::sort(skins, {}, [](int skin) { return std::pair(skin != 0 && !GameLogic::Skin().HasSkin(skin), skin); });
  return skins;
}

UIWindow* FloorWindow() {
  return UINavigation::ContainsWindow(WindowName::InGame) ? UIWindow::Get(WindowName::InGame) : nullptr;
}
}  // namespace

// ---- opening and closing

void SkinWindowContext::SetSkinWindow(SkinPreview& preview) {
  _target = SkinTarget::Of(preview);
  TitleText.Set(_target.Title());
  IsActiveViewButtons.Set(_target.Type != SkinType::Worker);
  if (_target.Type == SkinType::Worker)
    SetUpWorkerTabs(preview);
  else
    SetUpInteriorTabs(preview);
  // Needed even after the tabs are set up: a tab that is already selected raises no event, and the
  // workers may have no open tab at all.
  RefreshSkinCells();
  BringIntoSight();
}

void SkinWindowContext::OnShowing() {
  if (IsCollapsed.Get()) ToggleCollapsePanel();
  if (auto floor = FloorWindow()) floor->HideImmediate(false);
}

// The tabs hold the previews, so these are initialized again before the tabs are disposed. The
// current target is handled on its own as well, since it may have no tab, and for a crew its seat
// must be given.
void SkinWindowContext::OnDequeueing() {
  for (auto& tab : SkinTypeCells)
    if (tab->Target.Preview) tab->Target.Preview->InitializeSkin();
  if (_target.Preview) _target.Preview->InitializeSkin(_target.TypeIndex);
  Wardrobe::Instance()->SetSkinEditMode(false);
  ClearRedDots();
  DisposeAll(SkinTypeCells);
  if (auto floor = FloorWindow()) floor->ShowImmediate();
}

void SkinWindowContext::ToggleCollapsePanel() {
  // The trigger gets the new state, as the property changes only on the next line.
  CollapseTrigger.Raise(!IsCollapsed.Get());
  IsCollapsed.Set(!IsCollapsed.Get());
}

void SkinWindowContext::Escape() { UINavigation::PopWhile(WindowName::FocusMode); }

void SkinWindowContext::Dispose() {
  FocusPopupContext::Dispose();
  DisposeAll(SkinTypeCells);
  DisposeAll(SkinCells);
}

// ---- tabs

// One for each menu tower. Before the first renovation they are hidden, and all mice are dressed alike.
void SkinWindowContext::SetUpWorkerTabs(SkinPreview& fittingRoom) {
  DisposeAll(SkinTypeCells);
  for (auto order : TowersToBuild({TowerType::Menu})) {
    if (auto tower = Tower::GetTower(order->TowerIndex, order->TowerSubIndex))
      AddTab(SkinTarget::Of(fittingRoom, tower->Model()->Seat));
    else
      AddTab({.Category = SkinCategory::Character, .Type = SkinType::Worker, .TypeIndex = order->TowerIndex});
  }
  auto first = std::ranges::find_if(SkinTypeCells, [](auto& tab) { return !tab->IsLocked.Get(); });
  // If no tab is open, the tabs are hidden and the target stays the fitting room with type index
  // 0.
  IsCategoryActive.Set(first != SkinTypeCells.end());
  if (IsCategoryActive.Get()) (*first)->PressSelect(true);
  GameLogic::Skin().ClearPrestigeNews(SkinPlace::FittingRoom);
}

void SkinWindowContext::SetUpInteriorTabs(SkinPreview& edited) {
  // Pressing a tab changes the focus, which leads here again. The bar must keep its scroll position.
  auto isEdited = [&](const auto& tab) { return tab->Target.Preview.Get() == &edited; };
  // The tabs are rebuilt only if none of them belongs to the edited thing.
  if (std::ranges::none_of(SkinTypeCells, isEdited)) {
    DisposeAll(SkinTypeCells);
    for (auto order : TowersToBuild({TowerType::Menu, TowerType::Drip})) {
      auto tower = Tower::GetTower(order->TowerIndex, order->TowerSubIndex);
      auto preview = tower ? tower->Object().Get<SkinPreview>() : nullptr;
      auto type = DataContainer::Instance()->GetTowerData(order->TowerIndex)->SkinType;
      // A tower that is not built still gets a tab, so that the player can see what is to come. It
      // has no preview and is therefore locked.
      AddTab(preview ? SkinTarget::Of(*preview) : SkinTarget{{}, SkinCategory::Tower, type, order->TowerIndex});
    }
    // Towers have been added above, so they are left out here to avoid a second tab.
    for (auto preview : Wardrobe::GetCurrentSceneSkinPreviews())
      if (preview->Category() != SkinCategory::Tower) AddTab(SkinTarget::Of(*preview));
    // Moves open tabs to the front and keeps their order. With A and C locked and B and D open, A
    // B C D becomes B A C D and then B D A C.
    for (int tab = 0, unlocked = 0; tab < SkinTypeCells.Count(); tab++)
      if (!SkinTypeCells[tab]->IsLocked.Get()) SkinTypeCells.Move(tab, unlocked++);
    // Raised on the next frame, with the position that the tab has after the sorting.
    for (int tab = 0; tab < SkinTypeCells.Count(); tab++)
      if (isEdited(SkinTypeCells[tab])) After(NextFrame(), [=, this] { SkinTypeScrollTrigger.Raise(tab); });
  }
  IsCategoryActive.Set(true);
  // This ends the circle between tab and focus: if the tab is selected already, the press returns
  // without an event.
  if (auto tab = std::ranges::find_if(SkinTypeCells, isEdited); tab != SkinTypeCells.end()) (*tab)->PressSelect(true);
  GameLogic::Skin().ClearPrestigeNews(SkinPlace::Interior);
}

void SkinWindowContext::AddTab(const SkinTarget& target) {
  auto tab = Make<SkinTypeCellContext>(target);
  Listen(tab->OnSelected, &SkinWindowContext::OnTabSelected);
  SkinTypeCells.Add(tab);
}

void SkinWindowContext::StepThroughTabs(int step) {
  // With no tab selected, a step of 1 starts at -1 and lands on the first tab, and a step of -1
  // starts at 0 and lands on the last.
  int count = SkinTypeCells.Count(), place = step > 0 ? -1 : 0;
  for (int tab = 0; tab < count; tab++)
    if (SkinTypeCells[tab]->IsSelected.Get()) place = tab;
  for (int tries = 0; tries < count; tries++) {
    // Adding the count keeps the result from going negative: from tab 0 of 5, a step of -1 gives
    // 4. At most one full round is made, so the loop ends even if all tabs are locked.
    place = (place + step + count) % count;
    if (SkinTypeCells[place]->IsLocked.Get()) continue;
    SkinTypeCells[place]->PressSelect(false);
    SkinTypeScrollTrigger.Raise(place);
    return;
  }
}

void SkinWindowContext::OnTabSelected(SkinTypeCellContext* tab, bool isInitialize) {
  // Must run before the list is rebuilt, because it marks the skins that are still in it.
  if (!isInitialize) ClearRedDots();
  _target = tab->Target;
  TitleText.Set(_target.Title());
  for (auto& other : SkinTypeCells) other->IsSelected.Set(other.get() == tab);
  // The preview can be used without a check, since a tab without one is locked and a locked tab
  // never raises this event.
  if (_target.Category == SkinCategory::Character)
    _target.Preview->InitializeSkin(_target.TypeIndex);  // the mannequin shows what this crew wears
  else
    After(NextFrame(), [this] { FocusTarget(); });
  RefreshSkinCells();
  BringIntoSight();
}

void SkinWindowContext::FocusTarget() {
  auto target = _target.Preview ? _target.Preview->Focusable() : nullptr;
  // A frame has passed, so the window may be closed by now. A target that already has the focus is
  // left alone, which keeps this from going round in circles.
  if (!target || target->IsFocused || !UINavigation::ContainsWindow(WindowName::Skin)) return;
  // The old focus is taken away before the new one is given.
  for (auto preview : Wardrobe::GetCurrentSceneSkinPreviews())
    if (auto other = preview->Focusable(); other && other->IsFocused) other->Focus(false);
  target->Focus(true);
}

// ---- skins

void SkinWindowContext::RefreshSkinCells() {
  DisposeAll(SkinCells);
  HasSelection.Set(false);
  // A target without a preview leaves an empty list and no selection.
  if (!_target.Preview) return;
  int owned = 0;
  for (int skin : SkinsFor(_target)) {
    auto cell = Make<SkinWindowCellContext>(_target, skin);
    Listen(cell->OnSelected, &SkinWindowContext::OnCellSelected);
    // The event keeps its own reference to the preview and not to the target, which may change
    // later. It is checked on use, as the object may be gone.
    Listen(cell->OnSkinChanged, [preview = _target.Preview](int skinIndex) {
      if (preview) preview->EquipSkin(skinIndex);
    });
    SkinCells.Add(cell);
    if (!cell->IsLocked.Get()) owned++;
    // Called after the cell was added, because the selection is set by walking through the list.
    if (skin == _target.Preview->GetEquippedSkinIndex()) OnCellSelected(cell.get());
  }
  // The original look counts as owned. With it, two owned skins and seven locked ones, the text
  // reads 3 / 10.
  ElementCountText.Set(fmt::format("<color=#179C60>{}</color> / {}", owned, SkinCells.Count()));
  IsMascotSalePromotionActive.Set(_target.Type == SkinType::Worker && GameLogic::Shop().IsOffered(ProductId::Mascot));
}

void SkinWindowContext::OnCellSelected(SkinWindowCellContext* selected) {
  _selectedSkinIndex = selected->SkinIndex.Get();
  for (auto& cell : SkinCells) {
    // Refreshed as well as selected, so the marks for worn and locked skins are current before the
    // action button is worked out.
    cell->Refresh();
    cell->SetSelected(cell.get() == selected);
  }
  HasSelection.Set(true);
  SelectedObjectSprite.Set(_target.SpriteOf(_selectedSkinIndex));
  SkinName.Set(_target.NameOf(_selectedSkinIndex));
  RefreshActionButton();
}

// The list opens at a skin that the player has not looked at yet, or else at the current one.
void SkinWindowContext::BringIntoSight() {
  auto& cells = SkinCells.All();
  auto cell =
      std::ranges::find_if(cells, [](auto& one) { return IsRedDotLit<SkinCellRedDotSO>(one->SkinIndex.Get()); });
  if (cell == cells.end()) cell = std::ranges::find_if(cells, [](auto& one) { return one->IsSelected.Get(); });
  if (cell == cells.end()) return;
  // The cell at position 4 scrolls to 3, and the first one stays at 0.
  int neighbour = std::max(0, static_cast<int>(cell - cells.begin()) - 1);  // shows that there are more before it
  After(NextFrame(), [=, this] { SkinScrollTrigger.Raise(neighbour); });
}

// Marks the whole list as seen, not just the skins that were pressed. It must therefore be called
// while the cells still exist.
void SkinWindowContext::ClearRedDots() {
  std::vector<int> shown;
  for (auto& cell : SkinCells) shown.push_back(cell->SkinIndex.Get());
  GameLogic::Skin().MarkAsSeen(shown);
}
