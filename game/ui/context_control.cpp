/*
 * Gathers what features say to the player: toasts, questions, shortage popups, tooltips and
 * highlight rings, and also handles the Escape key. A payment goes from TryPay to CheckEnough and,
 * if the player has too little, to OpenNotEnoughPopup, which reacts by item type. The shared state
 * keeps the counters, the rings and the key routine between calls. Keys are handled only after
 * InitiateBackButtonChecker has started that routine.
 */
#include "game/ui/context_control.h"

#include "engine/canvas/fingers.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/coroutine_helper.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/opening_text.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/screen_places.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/offline_reward_button_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "game/ui/windows/system/confirm_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "game/ui/windows/system/tooltip_window_context.h"
#include "texts/Item.h"
#include "texts/UI.h"

// Empty if the bound view-model does not implement the interface, so test the result before use.
std::shared_ptr<ICustomBackButton> ICustomBackButton::Of(const UIWindow& window) {
  return std::dynamic_pointer_cast<ICustomBackButton>(window.BoundContext());
}

namespace ContextControl {
namespace {
// Counters are weak, so being listed here does not keep a closed cell alive.
struct State {
  std::vector<std::weak_ptr<ResourceItemTypeCellContext>> Counters;
  Routine BackButton;
  std::vector<Ref<SceneObject>> Guides;
};
Static<State> s_state;

// Windows below a cover are waiting for something, and must still be open when it arrives.
bool IsCovered(const UIWindow& top) {
  // The confirm window is exempt, so the back key still works on it while a cover is up.
  if (top.WindowName == WindowName::Confirm) return false;
  return ConnectionCover::IsShown() || (SceneControl::IsSceneMoving() && SceneLoader::IsSceneLoading());
}

// Runs each frame and lets one press do one thing at most: leave a text field, call a custom
// handler, or go back. Each branch returns so that the press does not reach the next one.
void HandleBackButton() {
  if (!Input::WentDown("Escape")) return;
  if (auto selected = Canvas::Selected(); selected && selected->IsActive() && selected->Get<TextField>()) {
    Fingers::Select(nullptr);  // the first press only closes the keyboard, as on any phone
    return;
  }
  auto top = UINavigation::Current();
  if (!top || !top->Escapable || IsCovered(*top)) return;
  // This comes before the story check, because a custom handler must also work while a story is
  // open, when an ordinary back does nothing.
  if (auto custom = ICustomBackButton::Of(*top)) {
    custom->OnBackRequested();
    return;
  }
  if (UINavigation::ContainsWindow(WindowName::Story)) return;
  // A window with a WindowContext decides for itself what going back means; others are simply
  // popped.
  if (auto context = std::dynamic_pointer_cast<WindowContext>(top->BoundContext()))
    context->OnBack();
  else
    UINavigation::Pop();
}

Task<> OfferShop() {
  // The coroutine rests here until the player answers, and false leaves everything as it is.
  bool isConfirmed = co_await OpenConfirmPopup({.Title = ScriptLocalization::UI::NotEnough(),
                                                .Text = ScriptLocalization::UI::NotEnoughGem_Exp(),
                                                .Confirm = ScriptLocalization::UI::GoToShop(),
                                                .HasCancel = true});
  if (isConfirmed) ShopWindowContext::Open(ShopCategory::Currency);
}

// Price and purse may both read 19a although a little is missing.
void TellHowLittleLacks(const Item& cost) {
  auto lacking = Item::NeedItem(cost);
  if (!lacking || !lacking->GetBigNumber().HasValue()) return;  // less than one coin
  auto price = cost.GetBigNumber();
  // Price minus the lack is what the player owns. If both read the same, the price display cannot
  // explain the refusal, so the missing amount is named.
  if (price.ToString() == (price - lacking->GetBigNumber()).ToString())
    ToastSystemMessage(WithValue(ScriptLocalization::Item::Lacking(), lacking->ToString()));
}

void LackCoin() {
  // Open tells whether the shortcut window came up. Only then is the event logged; otherwise a
  // toast takes its place.
  if (ShortCutWindowContext::Open(ShortCutType::CoinNotEnough))
    CloudServicesManager::LogDesignEvent("UI:Popup:NotEnoughCoin:Show");
  else
    ToastSystemMessageAsTerm(ScriptTerms::UI::NotEnoughGold_PopUp);
}

void LackMouseCoin() {
  if (ShortCutWindowContext::Open(ShortCutType::MouseCoinNotEnough))
    CloudServicesManager::LogDesignEvent("UI:Popup:NotEnoughMouseCoin:Show");
  else
    ToastSystemMessageAsTerm(ScriptTerms::UI::NotEnoughMouseCoin);
}

void LackGem() {
  // CheckShopOpen shows a toast of its own, so a closed shop needs no further message here.
  if (!CheckShopOpen()) return;
  GameLogic::Shop().AddPromotion(ProductId::DailyPack);
  // While a story is paused the player gets only a toast, so that no way into the shop opens from
  // there.
  if (StoryManager::Instance()->IsStoryPaused())
    ToastSystemMessageAsTerm(ScriptTerms::UI::NotEnoughGem);
  else
    Begin(OfferShop());
}

}  // namespace

void InitiateBackButtonChecker() {
  auto routines = CoroutineHelper::Instance();
  // Without this, a second call would leave two routines running, and one press would be handled
  // twice.
  routines->CancelRoutine(s_state->BackButton);
  s_state->BackButton = routines->InvokeEveryFrame(HandleBackButton);
}

void ToastSystemMessage(const std::string& text) {
  // The message is dropped if the toast window has no view-model.
  if (auto toasts = ContextOf<SystemMessageWindowContext>()) toasts->ToastMessage(text);
}
void ToastSystemMessageAsTerm(const std::string& term) { ToastSystemMessage(Localization::Text(term)); }

void ToastPhoneMessage(const PhoneToast& toast) {
  // An action given by the caller wins; the defaults below are only for toasts without one.
  auto onClick = toast.OnClick;
  if (!onClick && toast.App == AppType::OfflineReward)
    onClick = [] { HomePartOf<OfflineRewardButtonContext>()->OpenOfflineReward(); };
  if (!onClick && toast.App == AppType::CatBook) onClick = HomeWindowContext::OpenCatBook;
  // The picture's name is built from the enum, so a new AppType needs a picture to match: CatBook
  // looks for App_CatBook.
  ToastPhoneMessage(Assets::Get<Picture>("App_" + EnumName(toast.App)), Localization::Text(toast.TitleTerm),
                    Localization::Fill(Localization::Text(toast.MessageTerm), toast.Parameters), onClick, toast.IsNews);
}
void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick,
                       std::function<bool()> isNews) {
  PhoneToastContext::Shared()->ToastPhoneMessage(picture, title, message, std::move(onClick), std::move(isNews));
}

Answer<bool> OpenConfirmPopup(const ConfirmPopup& popup) {
  if (auto confirm = ContextOf<ConfirmWindowContext>()) return confirm->Open(popup);
  Log::Error("[ContextControl] Nobody can answer: {} {}", popup.Title, popup.Text);
  return {};
}

void OpenNotEnoughPopup(const Item& cost) {
  // While the shortcut window is in the stack, a further shortage adds neither a window nor a
  // toast.
  if (UINavigation::ContainsWindow(WindowName::ShortCut)) return;
  switch (cost.ItemType) {
    case ItemType::Coin:
      LackCoin();
      TellHowLittleLacks(cost);
      break;
    case ItemType::MouseCoin:
      LackMouseCoin();
      TellHowLittleLacks(cost);
      break;
    case ItemType::Cash:
      // The daily pack is not promoted beside Monthly1; the toast comes in either case.
      if (!GameLogic::Shop().IsInPromotion(ProductId::Monthly1)) GameLogic::Shop().AddPromotion(ProductId::DailyPack);
      ToastSystemMessageAsTerm(ScriptTerms::UI::NotEnoughCash);
      break;
    case ItemType::Gem:
      LackGem();
      break;
    case ItemType::PrestigeToken:
      ToastSystemMessageAsTerm(ScriptTerms::UI_Gacha_Warning::NotEnoughPrestigeToken);
      break;
    default:
      ToastSystemMessageAsTerm(ScriptTerms::UI::NotEnough);
      break;
  }
}

bool CheckEnough(const Item& price) {
  if (Item::HasEnough(price)) return true;
  // A failed check speaks to the player, so call this when they try to buy something, not to find
  // out how a price should look.
  OpenNotEnoughPopup(price);
  return false;
}

bool TryPay(const Item& price, ItemChangeReason reason) {
  // Nothing is taken unless the whole price can be paid, so callers must hand over the goods only
  // on true.
  if (!CheckEnough(price)) return false;
  Item::SubtractItem(price, reason);
  return true;
}

bool CheckShopOpen() {
  if (GameLogic::Shop().IsOpen()) return true;
  ToastSystemMessage(WithOpening(ScriptLocalization::UI_Logo_Notice::UnlockShop(), ContentType::Shop));
  return false;
}

void OpenTooltip(SceneObject& target, const std::vector<std::string>& texts, std::optional<Rgba> color) {
  auto tooltip = ContextOf<TooltipWindowContext>();
  if (!tooltip) return;
  // Target and texts are set before the push, so that the window opens with its new contents.
  tooltip->SetToolTip(target, texts, color);
  UINavigation::Push(WindowName::Tooltip);
}

void OpenTooltipWithTerm(SceneObject& target, const std::vector<std::string>& terms, std::optional<Rgba> color) {
  std::vector<std::string> texts;
  for (auto& term : terms) texts.push_back(TooltipWindowContext::TextOf(term));
  OpenTooltip(target, texts, color);
}

void AddTrackingResourceItemType(ResourceItemTypeCellContext& counter) {
  // Removing it first keeps a counter from being listed twice, and moves one that is shown again
  // to the end, where the search for a target begins.
  RemoveTrackingResourceItemType(counter);
  // shared_from_this needs an object that a shared_ptr already owns, so a counter cannot register
  // from its own constructor.
  s_state->Counters.push_back(std::static_pointer_cast<ResourceItemTypeCellContext>(counter.shared_from_this()));
}

void RemoveTrackingResourceItemType(ResourceItemTypeCellContext& counter) {
  // Entries whose cell is gone leave in the same sweep, which keeps the list short.
  std::erase_if(s_state->Counters, [&](auto& one) { return one.expired() || one.lock().get() == &counter; });
}

// Searches from the newest counter to the oldest: of two that track coins, the one added later
// wins. If none tracks the type, the result is the zero vector.
vec3 GetTrackingResourceIconPosition(ItemType type) {
  for (auto& shown : std::views::reverse(s_state->Counters))
    if (auto counter = shown.lock(); counter && counter->TrackingItemType == type) return counter->ImagePosition.Get();
  return vec3(0);
}

// Rings in the cafe get no parent, the others hang below the overlay window if there is one. The
// result is null if the effect could not be created, and such a ring is not listed.
SceneObject* CreateHighlightGuide(vec3 place, GuideCanvas canvas, double seconds) {
  auto overlay = UIWindow::Get(WindowName::Overlay);
  auto guide =
      canvas == GuideCanvas::InGame
          ? ObjectFactory::CreateEffect("HighlightGuide_World", nullptr, place)
          : ObjectFactory::CreateEffect("HighlightGuide_Screen", overlay ? &overlay->Object() : nullptr, place);
  if (!guide) return nullptr;
  s_state->Guides.emplace_back(guide);
  // With 0 seconds no timer is set, and the ring stays until something destroys it.
  if (seconds > 0) guide->Destroy(seconds);
  return guide;
}

SceneObject* PointAt(SceneObject& element, double seconds) {
  // An element that is not active gets no ring, so callers must expect null.
  auto guide = element.IsActive() ? CreateHighlightGuide(element.Position(), GuideCanvas::Master, seconds) : nullptr;
  if (guide) guide->Add<ElementPointer>().Element = &element;
  return guide;
}

void DestroyAllHighlightGuide() {
  // The list is emptied before the first ring is destroyed, so the loop runs over its own copy.
  for (auto& guide : std::exchange(s_state->Guides, {}))
    if (guide) guide->Destroy();
}

int HighlightGuideCount() {
  // Rings that ended by their timer leave empty references behind, which must go before the count
  // is taken.
  std::erase_if(s_state->Guides, [](auto& guide) { return !guide; });
  return static_cast<int>(s_state->Guides.size());
}

}  // namespace ContextControl
