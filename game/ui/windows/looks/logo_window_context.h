#pragma once

#include "game/data/tables/logo.h"
#include "game/ui/context_control.h"
#include "game/ui/logo_context.h"
#include "game/ui/resource_item_type_cell_context.h"

// A symbol or a colour for the signboard.
class LogoCellContext : public Context {
 public:
  const DataTable::Logo& LogoData;
  Property<bool> IsSymbol, IsSelected, IsLocked, IsAcquired;
  Property<Picture> SymbolSprite;
  Property<Rgba> Color;
  Property<std::string> Price;  // empty unless it is for sale

  explicit LogoCellContext(const DataTable::Logo& row);
  int LogoIndex() const { return LogoData.Index; }
  void Refresh();
  void OnClick(SceneObject& button);

 private:
  std::string HowToUnlock() const;
};

// Asks whether to buy a piece.
class LogoPurchaseContext : public Context {
 public:
  Property<bool> IsActive;
  Property<std::shared_ptr<LogoCellContext>> PurchasingLogo;

  void PressPurchaseButton();
  void PressCancelButton();
};

ENUM(LogoPanelType, Color, Symbol)

// The sign painter. It edits the signboard that all windows share, so each of them shows the draft. Closing the window
// discards changes that were not confirmed.
class LogoWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<std::shared_ptr<LogoContext>> Logo;
  Property<std::shared_ptr<LogoPurchaseContext>> LogoPurchase;
  Property<LogoPanelType> PanelType{LogoPanelType::Symbol};
  Collection<LogoCellContext> BackColorCells, SymbolColorCells, SymbolCells;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;  // the gems, while a payment is offered
  Property<std::string> LogoCount, LogoFreeChangeLimitText, ConfirmText;
  Property<bool> HasCancel, HasFreeChangeLimit, IsChangedLogo;

  void Initialize() override;
  void Dispose() override;

  // Commands
  void PressColorButton() { ShowPanel(LogoPanelType::Color); }
  void PressSymbolButton() { ShowPanel(LogoPanelType::Symbol); }
  void PressConfirm();
  void PressCancel();
  void OnBackRequested() override;

  // For the cells and the popup
  void SetLogoData(const DataTable::Logo& row);
  void OpenPurchasePopup(std::shared_ptr<LogoCellContext> cell);
  void ClosePurchasePopup();
  void Refresh();

 protected:
  void OnShowing() override;
  void OnHiding() override { Logo.Get()->Refresh(); }

 private:
  void AddPieces();
  void ShowPanel(LogoPanelType panel);
  void RefreshLogoCount();
  void RefreshSelection();
  void RefreshIsChangedLogo();
  void RefreshPrice();
  void ShowGems();
  Task<> ChangeForGems();
  void Change();

  Routine _asking;
};
