/*
 * Lets the player compose a logo from a background colour, a symbol colour and a symbol, buy
 * missing pieces and confirm the result. Clicking an owned piece changes the shared logo as a
 * draft, and clicking one for sale opens the purchase popup, which pays, stores the piece and puts
 * it into the draft. Confirming writes the draft to the save, either free of charge or for gems
 * after a question. A story can open the window as well: it is paused meanwhile and resumes after
 * the change.
 */
#include "game/ui/windows/looks/logo_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/utilities.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/looks/sale_text.h"
#include "texts/UI.h"

using DataTable::LogoAcquisitionType;

FIELDS(LogoCellContext, IsSymbol, IsSelected, IsLocked, IsAcquired, SymbolSprite, Color, Price, OnClick)
FIELDS(LogoPurchaseContext, IsActive, PurchasingLogo, PressPurchaseButton, PressCancelButton)
FIELDS(LogoWindowContext, Logo, LogoPurchase, PanelType, BackColorCells, SymbolColorCells, SymbolCells,
       ResourceItemCells, LogoCount, LogoFreeChangeLimitText, ConfirmText, HasCancel, HasFreeChangeLimit, IsChangedLogo,
       PressColorButton, PressSymbolButton, PressConfirm, PressCancel)

namespace {
auto Editor() { return ContextOf<LogoWindowContext>(); }
// OpenForStory pauses the story before it pushes the window, so this already holds when the window
// first works out its price and buttons.
bool IsPartOfStory() { return StoryManager::Instance()->IsStoryPaused(); }  // then the change is free
Item ChangePrice() { return Item(ItemType::Gem, DataContainer::Instance()->Config.LogoChangeGemPrice); }

// Pieces without an acquisition type belong to everybody and need no entry in the save.
bool HasPiece(const DataTable::Logo& row) {
  return row.AcquisitionType == LogoAcquisitionType::None || Saved::Resources()->Logos.contains(row.Index);
}

bool Pay(const Item& price) { return ContextControl::TryPay(price, ItemChangeReason::Logo); }

void OpenForStory() {
  StoryManager::Instance()->PauseStory();
  UINavigation::Push(WindowName::Logo);
}
}  // namespace

ANNOUNCE(StoryEvent{"LogoOpen", OpenForStory});

// ---- a piece

LogoCellContext::LogoCellContext(const DataTable::Logo& row) : LogoData(row) { Refresh(); }

// This also clears the selection, so whoever refreshes cells must set the selection again
// afterwards, as the window's Refresh does.
void LogoCellContext::Refresh() {
  bool isForSale = LogoData.AcquisitionType == LogoAcquisitionType::Buy;
  IsSymbol.Set(IsLogoSymbol(LogoIndex()));
  if (IsSymbol.Get())
    SymbolSprite.Set(ObjectFactory::GetLogoSprite(LogoIndex()));
  else
    Color.Set(Utilities::ColorFromHex(LogoData.ColorCode));
  Price.Set(isForSale ? LogoData.PriceItem.ToWithIconString() : "");
  IsSelected.Set(false);
  IsAcquired.Set(HasPiece(LogoData));
  // A piece is in one of three states: acquired, for sale, or locked. One that is for sale is
  // never locked, since a click on it must lead to the popup and not to the tooltip.
  IsLocked.Set(!IsAcquired.Get() && !isForSale);
}

void LogoCellContext::OnClick(SceneObject& button) {
  if (IsLocked.Get())
    ContextControl::OpenTooltip(button, {HowToUnlock()});
  else if (IsAcquired.Get())
    Editor()->SetLogoData(LogoData);
  else
    Editor()->OpenPurchasePopup(std::static_pointer_cast<LogoCellContext>(shared_from_this()));
}

std::string LogoCellContext::HowToUnlock() const {
  int param = LogoData.AcquisitionTypeParam;
  auto textOf = [](const std::string& way) { return Localization::Text("UI/Logo/AcquisitionType/" + way); };
  if (LogoData.AcquisitionType == LogoAcquisitionType::Shop) {
    // An unmet sale condition is the more useful hint, so it goes first. The product's name is
    // given when nothing is missing.
    auto missing = WhatSaleWaitsFor(param);
    return missing.empty() ? WithValue(textOf("Shop"), ShopProductNameOf(param)) : missing;
  }
  if (LogoData.AcquisitionType == LogoAcquisitionType::MaxFame) return WithValue(textOf("MaxFame"), CafeNameOf(param));
  if (LogoData.AcquisitionType != LogoAcquisitionType::CafePass)
    return WithValue(textOf(EnumName(LogoData.AcquisitionType)), param);
  auto& pass = GameLogic::Pass();
  // Once the pass is unlocked and its special reward has no time left, the text points to the
  // package in the shop. Until then it names the pass itself.
  if (pass.IsCafePassUnlocked(param) && pass.GetRemainCafePassSpecialRewardTime(param) <= TimeSpan(0))
    return WithValue(textOf("PurchasePassBonus"),
                     ShopProductNameOf(ProductId::GetCafePassSpecialPackageShopIndex(param)));
  return WithValue(textOf("CafePassBonus"), WithCafe(ScriptLocalization::UI_Pass::Cafe(), param));
}

// ---- buying one

void LogoPurchaseContext::PressPurchaseButton() {
  // An inactive popup may have no piece set, so this check must come before the piece is read.
  if (!IsActive.Get()) return;
  auto& piece = PurchasingLogo.Get()->LogoData;
  // Payment is tried only if the piece is not owned yet, so nobody pays twice for it. If the
  // payment fails, the popup stays open and nothing is stored.
  if (!Saved::Resources()->Logos.contains(piece.Index) && !Pay(piece.PriceItem)) return;
  Saved::Resources()->AddLogo(piece.Index);
  Editor()->SetLogoData(piece);
  // Comes after the piece is stored: the cells then show it as acquired, the selection and the
  // count follow, and the popup closes.
  Editor()->Refresh();
}

void LogoPurchaseContext::PressCancelButton() { Editor()->ClosePurchasePopup(); }

void LogoWindowContext::OpenPurchasePopup(std::shared_ptr<LogoCellContext> cell) {
  LogoPurchase.Get()->PurchasingLogo.Set(std::move(cell));
  LogoPurchase.Get()->IsActive.Set(true);
  ShowGems();
}

void LogoWindowContext::ClosePurchasePopup() {
  LogoPurchase.Get()->IsActive.Set(false);
  DisposeAll(ResourceItemCells);
}

void LogoWindowContext::ShowGems() {
  // Emptied first, because the popup and the gem question both call this and the counters would
  // otherwise pile up.
  DisposeAll(ResourceItemCells);
  AddCounters(ResourceItemCells, WindowName::Logo, {ItemType::Gem});
}

// ---- the window

void LogoWindowContext::Initialize() {
  LogoPurchase.Set(Make<LogoPurchaseContext>());
  Logo.Set(LogoContext::Shared());
}

void LogoWindowContext::Dispose() {
  WindowContext::Dispose();
  for (auto cells : {&BackColorCells, &SymbolColorCells, &SymbolCells}) DisposeAll(*cells);
  DisposeAll(ResourceItemCells);
  DisposePart(LogoPurchase);
  Logo.Set({});  // other windows still use it
}

void LogoWindowContext::OnShowing() {
  // Set before the refresh, because the count shown depends on the panel.
  PanelType.Set(LogoPanelType::Color);
  AddPieces();
  Refresh();
}

// Pieces that the player has come first. A piece that is bought meanwhile keeps its place.
void LogoWindowContext::AddPieces() {
  for (auto cells : {&BackColorCells, &SymbolColorCells, &SymbolCells}) DisposeAll(*cells);
  // Two passes over the same table put owned pieces in front and keep the table's order within
  // each group. If 1 and 3 are owned and 2 is not, the list reads 1, 3, 2.
  for (bool isAcquired : {true, false})
    for (auto& [index, row] : DataContainer::Instance()->LogoDict) {
      if (HasPiece(row) != isAcquired) continue;
      if (IsLogoSymbol(index)) {
        SymbolCells.Add(Make<LogoCellContext>(row));
        continue;
      }
      // A colour gets two separate cells, since it can be selected for the background and not for
      // the symbol, or the other way round.
      BackColorCells.Add(Make<LogoCellContext>(row));
      SymbolColorCells.Add(Make<LogoCellContext>(row));
    }
}

// The order matters: refreshing a cell clears its selection and updates whether it is acquired,
// which the selection and the count below build on.
void LogoWindowContext::Refresh() {
  for (auto cells : {&BackColorCells, &SymbolColorCells, &SymbolCells})
    for (auto& cell : *cells) cell->Refresh();
  RefreshSelection();
  RefreshLogoCount();
  RefreshPrice();
  ClosePurchasePopup();
  HasCancel.Set(!StoryManager::Instance()->IsPlayingStory());
}

void LogoWindowContext::ShowPanel(LogoPanelType panel) {
  PanelType.Set(panel);
  RefreshLogoCount();
}

void LogoWindowContext::RefreshLogoCount() {
  // Both colour lists hold the same rows, so counting the background one is enough for the colour
  // panel.
  auto& cells = PanelType.Get() == LogoPanelType::Symbol ? SymbolCells : BackColorCells;
  auto acquired = std::ranges::count_if(cells, [](auto& cell) { return cell->IsAcquired.Get(); });
  LogoCount.Set(fmt::format("{} / {}", acquired, cells.Count()));
}

void LogoWindowContext::RefreshPrice() {
  int freeChanges = Saved::Resources()->LogoFreeChangeLimit;
  HasFreeChangeLimit.Set(freeChanges > 0);
  LogoFreeChangeLimitText.Set(IsPartOfStory() ? ""
                                              : WithValue(ScriptLocalization::UI_Logo::FreeChangeLimit(), freeChanges));
  // Must agree with the branches in PressConfirm, or the button would show a price for a free
  // change or hide one that is charged. With 2 free changes left there is no price, and with 0 the
  // gem price appears on a second line, unless a story is waiting.
  bool isFree = IsPartOfStory() || freeChanges > 0;
  ConfirmText.Set(ScriptLocalization::UI::Confirm() +
                  (isFree ? "" : "\n<size=70%>" + ChangePrice().ToWithIconString()));
}

// ---- the draft

void LogoWindowContext::SetLogoData(const DataTable::Logo& row) {
  if (IsLogoSymbol(row.Index))
    Logo.Get()->SetSprite(row.Index);
  else if (PanelType.Get() == LogoPanelType::Symbol)
    Logo.Get()->SetSymbolColor(row.Index);
  else
    Logo.Get()->SetBackColor(row.Index);
  RefreshSelection();
}

void LogoWindowContext::RefreshSelection() {
  auto& draft = *Logo.Get();
  for (auto& cell : BackColorCells) cell->IsSelected.Set(cell->LogoIndex() == draft.BackColorIndex);
  for (auto& cell : SymbolColorCells) cell->IsSelected.Set(cell->LogoIndex() == draft.SymbolColorIndex);
  for (auto& cell : SymbolCells) cell->IsSelected.Set(cell->LogoIndex() == draft.SymbolIndex);
  RefreshIsChangedLogo();
}

// A story waits for a confirmation, even if the signboard is unchanged.
void LogoWindowContext::RefreshIsChangedLogo() {
  auto piecesOf = [](auto& logo) { return std::tuple(logo.BackColorIndex, logo.SymbolColorIndex, logo.SymbolIndex); };
  // A fresh context loaded from the save serves as the comparison, because the shared one holds
  // the draft. Going back to the stored pieces by hand therefore counts as unchanged.
  auto stored = Make<LogoContext>();
  stored->Refresh();
  IsChangedLogo.Set(IsPartOfStory() || piecesOf(*Logo.Get()) != piecesOf(*stored));
}

// ---- confirming it

void LogoWindowContext::PressConfirm() {
  RefreshIsChangedLogo();
  // While the gem question is open, a further press must not start a second one. The window must
  // also be the current one.
  if (!IsChangedLogo.Get() || _asking || !UINavigation::IsCurrent(WindowName::Logo)) return;
  if (IsPartOfStory()) {
    Change();
  } else if (Saved::Resources()->LogoFreeChangeLimit > 0) {
    Saved::Resources()->AddLogoFreeChangeLimit(-1);
    Change();
  } else {
    // The routine is kept so that the check above can tell that a question is still open.
    _asking = StartRoutine(ChangeForGems());
  }
}

Task<> LogoWindowContext::ChangeForGems() {
  ShowGems();
  bool isConfirmed = co_await ContextControl::OpenConfirmPopup(
      {.Title = ScriptLocalization::UI_Logo_FreeChangeLimit_Warn::Title(),
       .Text =
           WithValue(ScriptLocalization::UI_Logo_FreeChangeLimit_Warn::Description(), ChangePrice().ToWithIconString()),
       .Cancel = ScriptLocalization::UI::Cancel()});
  DisposeAll(ResourceItemCells);
  // The draft is compared again after the wait, as the earlier result may be out of date by then.
  RefreshIsChangedLogo();
  // Payment stands last in the condition, so gems are taken only for a confirmed and real change.
  // If it fails, the draft stays and the window remains open.
  if (isConfirmed && IsChangedLogo.Get() && Pay(ChangePrice())) Change();
}

void LogoWindowContext::Change() {
  auto& draft = *Logo.Get();
  // Must be saved before the window is popped: hiding reloads the shared logo from the save, which
  // would replace the draft with the old logo.
  Saved::User()->SetLogo(draft.BackColorIndex, draft.SymbolColorIndex, draft.SymbolIndex);
  UINavigation::PopWhile(WindowName::Logo);
  // The story is still paused here, so the check still holds. It resumes after the window has been
  // popped.
  if (IsPartOfStory()) StoryManager::Instance()->ResumeStory(true, false);
}

void LogoWindowContext::PressCancel() {
  if (HasCancel.Get() && UINavigation::IsCurrent(WindowName::Logo)) UINavigation::Pop();
}

// The back button closes an open popup first, and only the next press tries to leave the window.
// Leaving is refused while cancelling is not offered.
void LogoWindowContext::OnBackRequested() {
  if (LogoPurchase.Get()->IsActive.Get())
    ClosePurchasePopup();
  else
    PressCancel();
}
