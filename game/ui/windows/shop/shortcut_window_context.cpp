/*
 * Drives the sheet that offers ways out when coins or cheese run short, or when the player wants
 * to skip a wait. Open and OpenTimeSkip fill the cells first and push the window afterwards. Each
 * cell wraps one ShortCut and runs its action when tapped. For several tickets the action opens a
 * popup instead: SetContext stores the ticket and a callback, the slider sets the amount, and
 * PressUseButton closes the sheet and passes the amount on. The window also counts the sheets
 * filled in this session to decide when to add a promotion.
 */
#include "game/ui/windows/shop/shortcut_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/experiment_util.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/utilities.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/UI.h"

FIELDS(ShortCutCellContext, IconSprite, Title, Description, ButtonText, ButtonColor, IsAdButton, AdButton,
       OnClickButton)
FIELDS(ShortCutMultiCountUseContext, Title, AmountText, Description, AmountRatioText, Icon, MaxAmountValue, AmountValue,
       IncreaseAmount, DecreaseAmount, PressUseButton)
FIELDS(ShortCutWindowContext, Title, Description, HeaderImage, IsTitleActive, Cells, IsMultiCountUsePopupActive,
       ShortCutMultiCountUse, PressCancel)
FIELDS(AddableResourceItemTypeCellContext)

namespace {

constexpr int SheetsBeforePromotion = 2;

int CoinSheetsBeforePromotion() {
  // Group B gets the promotion with the first coin sheet, group C with the third, and any other
  // result falls back to the second.
  auto group = ExperimentUtil::TryGetExperimentGroupId(ExperimentUtil::ExperimentId::CoinTicketPromotion);
  if (group == "B") return 1;
  return group == "C" ? 3 : SheetsBeforePromotion;
}

std::string WhatTicketsBring(const Item& ticket, int amount) {
  if (ticket.ItemType == ItemType::TimeSkipTicket)
    return Localization::Fill(ScriptLocalization::UI_Shortcut_Time_UseTickets::Msg(),
                              {{LocalizeParams::Minute, std::to_string(ticket.Id * amount)}});
  bool isForCoins = ticket.ItemType == ItemType::CoinTicket;
  auto income = Sales::PerSecond(isForCoins ? ItemType::Coin : ItemType::MouseCoin);
  // The Id of a coin ticket is its length in hours. Three tickets of 2 hours cover 3600 * 2 * 3 =
  // 21600 seconds, which at 10 coins per second brings 216000. The leading 1.0 makes the whole
  // product a double, so large amounts cannot overflow an int.
  double seconds = 1.0 * DateTimeUtil::Constant::SecondsPerHour * ticket.Id * amount;
  return WithValue(isForCoins ? ScriptLocalization::UI_Shortcut_Coin_UseTickets::Msg()
                              : ScriptLocalization::UI_Shortcut_MouseCoin_UseTickets::Msg(),
                   (income * seconds).ToString());
}

}  // namespace

// ---- an option

ShortCutCellContext::ShortCutCellContext(ShortCut way)
    : IconSprite(way.Icon),
      Title(way.Title),
      Description(way.Description),
      ButtonText(way.ButtonText),
      ButtonColor(Utilities::ColorFromHex(way.ButtonColor)),
      IsAdButton(way.IsAdButton),
      _way(std::move(way)) {}

void ShortCutCellContext::Initialize() {
  if (!IsAdButton.Get()) return;
  // The ad button goes through OnClickButton too, so the check for a second tap and the event log
  // also apply to it.
  AdButton.Set(
      Make<AdButtonContext>(ScriptTerms::UI_Shortcut_Button::Ad, WindowName::ShortCut, [this] { OnClickButton(); }));
}

void ShortCutCellContext::Dispose() {
  DisposePart(AdButton);
  Context::Dispose();
}

void ShortCutCellContext::OnClickButton() {
  if (!UINavigation::IsCurrent(WindowName::ShortCut)) return;  // the first of two taps has closed it
  _way.OnClick();
  if (!_way.DesignEvent.empty()) CloudServicesManager::LogDesignEvent(_way.DesignEvent);
}

// ---- several tickets at once

void ShortCutMultiCountUseContext::Initialize() {
  Listen(AmountValue.OnChanged, &ShortCutMultiCountUseContext::RefreshTexts);
}

void ShortCutMultiCountUseContext::SetContext(ItemType ticketType, int size, std::function<void(int amount)> use) {
  _ticket = {ticketType, 1, size};
  // Stored before the amount is set, because RefreshTexts does nothing while there is no callback.
  _use = std::move(use);
  MaxAmountValue.Set(Item::GetRetainedAmount(ticketType, size));
  Title.Set(_ticket.GetItemName());
  Icon.Set(ObjectFactory::GetItemTypeSprite(ticketType, size));
  AmountText.Set(WithValue(ScriptLocalization::UI_Shortcut::TicketCount(), MaxAmountValue.Get()));
  AmountValue.Set(1);
  // Called directly as well, so the texts fit the new ticket even if the amount was already 1 and
  // setting it raises no change.
  RefreshTexts();
}

void ShortCutMultiCountUseContext::OnSliderChanged(float value) {
  // Rounds to whole tickets and stays between 1 and the number held: with 5 held, 3.6 becomes 4
  // and 6 becomes 5. The inner max keeps the upper bound at 1 or more, since std::clamp needs its
  // bounds in order.
  AmountValue.Set(std::clamp(static_cast<int>(std::nearbyint(value)), 1, std::max(1, MaxAmountValue.Get())));
}

void ShortCutMultiCountUseContext::RefreshTexts() {
  // The sheet's clock also calls this, possibly before a ticket was ever chosen or after the
  // choice was used up.
  if (!_use) return;
  Description.Set(WhatTicketsBring(_ticket, AmountValue.Get()));
  AmountRatioText.Set(fmt::format("{}/{}", AmountValue.Get(), MaxAmountValue.Get()));
}

void ShortCutMultiCountUseContext::PressUseButton() {
  // Taking the callback out leaves _use empty, so a second press returns on the next line and
  // cannot spend the tickets twice.
  auto use = std::exchange(_use, {});
  if (!use) return;
  UINavigation::Pop();
  use(AmountValue.Get());
}

// ---- the sheet; its options are in shortcut_window_context_ways.cpp

bool ShortCutWindowContext::Open(ShortCutType type, bool isTitleActive) {
  auto sheet = ContextOf<ShortCutWindowContext>();
  // The tests run from left to right: SetShortcut needs the sheet and fills its cells before the
  // window is pushed. A false result lets the caller do something else, as the plus of a counter
  // does below.
  if (!sheet || !sheet->SetShortcut(type, isTitleActive) || GameLogic::Cafe().CurrentCafeIndex() == 0) return false;
  UINavigation::Push(WindowName::ShortCut);
  return true;
}

void ShortCutWindowContext::OpenTimeSkip(SkippableContent content, const std::string& title, const Picture& headerImage,
                                         Action onTimeSkip) {
  ContextOf<ShortCutWindowContext>()->SetTimeSkipShortCut(content, title, headerImage, std::move(onTimeSkip));
  UINavigation::Push(WindowName::ShortCut);
}

void ShortCutWindowContext::Initialize() { ShortCutMultiCountUse.Set(Make<ShortCutMultiCountUseContext>()); }

void ShortCutWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Cells);
  DisposePart(ShortCutMultiCountUse);
}

bool ShortCutWindowContext::SetShortcut(ShortCutType type, bool isTitleActive) {
  if (type == ShortCutType::CoinNotEnough)
    FillCoinSheet();
  else
    FillMouseCoinSheet();
  IsTitleActive.Set(isTitleActive);
  CountTowardsPromotion(type);
  return Cells.Count() > 0;
}

// Players who run short again and again get an offer.
void ShortCutWindowContext::CountTowardsPromotion(ShortCutType type) {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::TipBox)) return;
  // The counter rises before it is compared, and only for its own type. With a limit of 2, the
  // first coin sheet makes it 1 and the second adds the promotion, as does each later one in the
  // session. Sheets filled before the tip box is unlocked do not count.
  if (type == ShortCutType::CoinNotEnough && ++_coinShortCutWatchedCountInSession >= CoinSheetsBeforePromotion())
    GameLogic::Shop().AddPromotion(ProductId::CoinPromotion);
  if (type == ShortCutType::MouseCoinNotEnough && ++_mouseCoinShortCutWatchedCountInSession >= SheetsBeforePromotion)
    GameLogic::Shop().AddPromotion(ProductId::CheesePromotion);
}

void ShortCutWindowContext::OnBackRequested() {
  // Going back from the popup returns to the options, and only the next step back closes the
  // sheet.
  if (IsMultiCountUsePopupActive.Get())
    IsMultiCountUsePopupActive.Set(false);
  else
    UINavigation::Pop();
}

void ShortCutWindowContext::PressCancel() {
  OnBackRequested();
  CloudServicesManager::LogDesignEvent("UI:Popup:NotEnoughCoin:Hide:0");
}

// ---- the plus of a counter

void AddableResourceItemTypeCellContext::OnClick(SceneObject& button) {
  if (TrackingItemType == ItemType::Coin && ShortCutWindowContext::Open(ShortCutType::CoinNotEnough, false)) return;
  if (TrackingItemType == ItemType::MouseCoin && ShortCutWindowContext::Open(ShortCutType::MouseCoinNotEnough, false))
    return;
  // Reached for other items, and also for coins and cheese when the sheet could not be opened.
  ResourceItemTypeCellContext::OnClick(button);
}
