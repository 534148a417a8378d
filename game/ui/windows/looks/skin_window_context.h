#pragma once

#include "game/ui/windows/floor/focus_popup_context.h"
#include "game/ui/windows/looks/skin_cell_contexts.h"

ENUM(SkinWindowStatus, Main, Info)
ENUM(SkinButtonStatus, Equipped, Equip, Purchase, GoToShop, GoGetIt, Locked)

// Dresses the thing in focus. A chosen skin shows on it at once, and is stored only when the player says so.
// skin_window_context.cpp         tabs and cells
// skin_window_context_action.cpp  the one button: what it offers for the chosen skin, and does
class SkinWindowContext : public FocusPopupContext {
 public:
  Property<::SkinWindowStatus> SkinWindowStatus;  // only a layout would leave Main
  Collection<SkinTypeCellContext> SkinTypeCells;
  Collection<SkinWindowCellContext> SkinCells;
  Property<std::string> TitleText, ElementCountText;
  Property<bool> IsCategoryActive, IsActiveViewButtons;  // the tabs, and the arrows beside them
  Property<bool> IsCollapsed, IsMascotSalePromotionActive;
  Event<bool> CollapseTrigger;       // the panel slides down, or up again
  Event<int> SkinTypeScrollTrigger;  // to this tab
  Event<int> SkinScrollTrigger;      // to this skin

  // The chosen skin. A wall or table as it came has no cell: then nothing is chosen.
  Property<bool> HasSelection;
  Property<std::string> SkinName, UnlockInfoText, PurchaseCost;
  Property<Picture> SelectedObjectSprite;
  Property<SkinButtonStatus> SelectedObjectButtonStatus;

  void SetSkinWindow(SkinPreview& preview);  // who calls it pushes the window
  void RefreshSkinCells();
  void Dispose() override;

  // Commands
  void SelectNextSkinTypeCell() { StepThroughTabs(1); }
  void SelectPreviousSkinTypeCell() { StepThroughTabs(-1); }
  void ToggleCollapsePanel();
  void Escape();

  // The faces of the button
  void EquipSkin();
  void PurchaseSkinWithGem();
  void GoToShop();
  void GoGetIt();
  void ClickMascotSalePromotionButton();

 protected:
  void OnShowing() override;
  void OnDequeueing() override;

 private:
  void SetUpWorkerTabs(SkinPreview& fittingRoom);
  void SetUpInteriorTabs(SkinPreview& edited);
  void AddTab(const SkinTarget& target);
  void StepThroughTabs(int step);
  void OnTabSelected(SkinTypeCellContext* tab, bool isInitialize);
  void FocusTarget();
  void OnCellSelected(SkinWindowCellContext* selected);
  void BringIntoSight();
  void ClearRedDots();

  void RefreshActionButton();
  const DataTable::Skin* SelectedRowWith(SkinButtonStatus face);  // none unless the button has that face now

  SkinTarget _target;
  int _selectedSkinIndex = 0;
};
