#pragma once

#include "game/ui/windows/floor/focus_popup_context.h"
#include "game/ui/windows/looks/skin_cell_contexts.h"

ENUM(SkinWindowStatus, Main, Info)
ENUM(SkinButtonStatus, Equipped, Equip, Purchase, GoToShop, GoGetIt, Locked)

// Dresses the object in focus. A chosen skin is previewed at once, but only saved when the player confirms.
// skin_window_context.cpp         tabs and cells
// skin_window_context_action.cpp  the one button: what it offers for the chosen skin, and does
class SkinWindowContext : public FocusPopupContext {
 public:
  Property<::SkinWindowStatus> SkinWindowStatus;  // only a layout could change it from Main
  Collection<SkinTypeCellContext> SkinTypeCells;
  Collection<SkinWindowCellContext> SkinCells;
  Property<std::string> TitleText, ElementCountText;
  Property<bool> IsCategoryActive, IsActiveViewButtons;  // the tabs, and the arrows beside them
  Property<bool> IsCollapsed, IsMascotSalePromotionActive;
  Event<bool> CollapseTrigger;       // the panel slides down, or up again
  Event<int> SkinTypeScrollTrigger;  // to this tab
  Event<int> SkinScrollTrigger;      // to this skin

  // The chosen skin. The original look of a wall or table has no cell, so then nothing is chosen.
  Property<bool> HasSelection;
  Property<std::string> SkinName, UnlockInfoText, PurchaseCost;
  Property<Picture> SelectedObjectSprite;
  Property<SkinButtonStatus> SelectedObjectButtonStatus;

  void SetSkinWindow(SkinPreview& preview);  // the caller pushes the window
  void RefreshSkinCells();
  void Dispose() override;

  // Commands
  void SelectNextSkinTypeCell() { StepThroughTabs(1); }
  void SelectPreviousSkinTypeCell() { StepThroughTabs(-1); }
  void ToggleCollapsePanel();
  void Escape();

  // What the button can do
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
  const DataTable::Skin* SelectedRowWith(SkinButtonStatus face);  // none if the button now shows something else

  SkinTarget _target;
  int _selectedSkinIndex = 0;
};
