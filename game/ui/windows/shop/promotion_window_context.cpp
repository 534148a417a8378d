/*
 * Shows the running offers one by one, each with its title, discount and countdown. ShowOffers
 * rebuilds the cells and page dots and raises ShopCellIndexTrigger with a position in that list;
 * turning a page raises the same event, so Refresh is the one place where an offer is put on
 * display. Refresh also starts a clock for that offer. When the clock finds that the offer has
 * ended, the list is built anew, or the window closes if nothing is left.
 */
#include "game/ui/windows/shop/promotion_window_context.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"

FIELDS(PromotionWindowContext, NavigationDots, HasSeveralOffers, ShopCellIndexTrigger, CurrentShopCell, Title,
       DiscountDescription, PromotionRemainTime, IsDiscountPromotion, PressNextPromotion, PressPreviousPromotion,
       PressGoToShop, PressCancel)

namespace {

// The latest offer that the player has not seen; else the one that ends first, if that is soon; else a random one.
int FirstToShow(const std::vector<int>& offers) {
  constexpr int Soon = 600;
  auto& shop = GameLogic::Shop();
  if (auto unwatched = shop.GetFilteredAndUnwatchedPromotionIndices(); !unwatched.empty())
    return static_cast<int>(std::ranges::find(offers, unwatched.back()) - offers.begin());
  auto secondsLeft = [&](int index) { return shop.GetShopPromotionRemainTime(index); };
  // The list must not be empty, because the result is dereferenced. With 900, 400 and 2000 seconds
  // left, the second offer has no more than 600 and position 1 is returned; with 900, 700 and 2000
  // the choice is random.
  auto soonest = std::ranges::min_element(offers, {}, secondsLeft);
  if (secondsLeft(*soonest) <= Soon) return static_cast<int>(soonest - offers.begin());
  return Random::Int(0, static_cast<int>(offers.size()));
}

}  // namespace

// Returns true only if it has opened the window, so a caller can tell whether something now covers
// the home screen.
bool PromotionWindowContext::OpenIfUnwatched() {
  if (!HomeWindowContext::IsAtLeisure() || !GameLogic::Shop().IsKnown()) return false;
  if (GameLogic::Shop().GetFilteredAndUnwatchedPromotionIndices().empty()) return false;
  UINavigation::Push(WindowName::Promotion);
  return true;
}

void PromotionWindowContext::Initialize() {
  Listen(ShopCellIndexTrigger, &PromotionWindowContext::Refresh);
  Listen(GameLogic::Content().OnContentUnlocked, &PromotionWindowContext::OnContentUnlocked);
}

void PromotionWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ShopCells);
  DisposeAll(NavigationDots);
}

// No offer starts before the shop opens, so the offer for the tip box is started then.
void PromotionWindowContext::OnContentUnlocked(ContentType content) {
  GameLogic::Shop().OnContentUnlocked(content);
  if (content != ContentType::Shop) return;
  // The wait may outlast this call, so neither function captures the window. The tip box is
  // reported again only if it is unlocked by then.
  After(Until([] { return GameLogic::Shop().IsOpen(); }), [] {
    if (GameLogic::Content().IsContentUnlocked(ContentType::TipBox))
      GameLogic::Shop().OnContentUnlocked(ContentType::TipBox);
  });
}

void PromotionWindowContext::OnShowing() { ShowOffers(); }

void PromotionWindowContext::ShowOffers() {
  // Cleared before the cells are disposed of, so that the window does not go on showing one of
  // them. It stays empty when there are no offers, which PressGoToShop checks for.
  CurrentShopCell.Set({});
  DisposeAll(ShopCells);
  auto offers = GameLogic::Shop().GetShopFilteredPromotionIndices();
  for (int index : offers) ShopCells.Add(Make<ShopCellContext>(DataContainer::Instance()->ShopDict.at(index)));
  MakePageDots(NavigationDots, ShopCells.Count());
  HasSeveralOffers.Set(offers.size() > 1);
  if (!offers.empty()) ShopCellIndexTrigger.Raise(FirstToShow(offers));
}

void PromotionWindowContext::Turn(int step) {
  // Adding the count keeps the remainder from going negative: with 3 offers, one step back from
  // position 0 gives (0 - 1 + 3) % 3 = 2. Without offers nothing happens.
  if (int count = ShopCells.Count()) ShopCellIndexTrigger.Raise((_shopCellIndex + step + count) % count);
}

void PromotionWindowContext::Refresh(int listIndex) {
  _shopCellIndex = listIndex;
  CurrentShopCell.Set(ShopCells[listIndex]);
  LightPageDot(NavigationDots, listIndex);

  int shopIndex = ShopCells[listIndex]->ShopData->Index;
  auto& promotion = DataContainer::Instance()->ShopPromotionDict.at(shopIndex);
  // An offer with no earlier product, index 0, is sold at its usual price and gets the normal
  // title.
  IsDiscountPromotion.Set(promotion.BeforeDiscountedProductIndex != 0);
  Title.Set(IsDiscountPromotion.Get() ? ScriptLocalization::UI_IAPPromotion_Title::Discount()
                                      : ScriptLocalization::UI_IAPPromotion_Title::Normal());
  DiscountDescription.Set(
      WithValue(ScriptLocalization::UI_IAPPromotion::DiscountMsg(), promotion.DiscountedPercentage));
  // The old clock holds the index of the previous offer and would keep writing that offer's time.
  StopRoutine(_clock);
  _clock = EverySecond([this, shopIndex] { RefreshRemainTime(shopIndex); });
  Saved::Shop()->SetPromotionWatchedOnce(shopIndex);
}

void PromotionWindowContext::RefreshRemainTime(int shopIndex) {
  if (!GameLogic::Shop().IsInPromotion(shopIndex)) {  // it has ended while the window was open
    // Leaving waits for the next frame because it can rebuild the cells and stop the very clock
    // that is making this call.
    After(NextFrame(), [this] { LeaveEndedOffer(); });
    return;
  }
  int seconds = GameLogic::Shop().GetShopPromotionRemainTime(shopIndex);
  PromotionRemainTime.Set(DateTimeUtil::ToFormattedTime_ddhhmmss(seconds, ":"));
  CurrentShopCell.Get()->RefreshPrice();
}

void PromotionWindowContext::LeaveEndedOffer() {
  if (!GameLogic::Shop().GetShopFilteredPromotionIndices().empty())
    ShowOffers();
  else if (UINavigation::IsCurrent(WindowName::Promotion))
    UINavigation::Pop();
}

void PromotionWindowContext::PressGoToShop() {
  // The shared pointer keeps the cell, whose index is needed after the window has closed.
  auto offer = CurrentShopCell.Get();
  if (!offer) return;
  UINavigation::Pop();
  ShopDetailWindowContext::Open(offer->ShopData->Index);
}

void PromotionWindowContext::PressCancel() { UINavigation::Pop(); }
