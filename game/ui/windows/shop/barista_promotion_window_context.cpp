/*
 * Offers a barista for a limited time and advertises the ones on sale. While the window shows, a
 * clock calls Refresh each second, which picks one of three states: hired, in break or in
 * promotion. Only the last lets a click on the ad button through, which leads to GrantReward
 * either at once, for the free hire, or after an earned ad. The saved timer and flag carry the
 * break and the used free hire over to later showings.
 */
#include "game/ui/windows/shop/barista_promotion_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/shop/shop_package_timeline.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/time_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"

FIELDS(BaristaPromotionWindowContext, BaristaPromotionState, RemainTime, BaristaHireTime, BaristaPackagePrice,
       IsShopOpen, AdButton, IsFreeAd, OnAdButtonClicked, PressGoToShop, PressCancel)

namespace {

using State = BaristaPromotionState;
namespace Texts = ScriptLocalization::UI_Barista_Promotion_Button;

constexpr auto LastHire = TimeDataModel::TimerKey::LastBaristaAdWatchedTime;
constexpr auto FreeHireUsed = UserDataModel::ConfigFlag::WatchedBaristaFreeAd;

// The shortest stay that is not bought yet, or else the permanent one.
int OfferedProduct() {
  for (int product : {ProductId::Barista1, ProductId::Barista2})
    if (GameLogic::Shop().GetIsSale(product) && !GameLogic::Shop().IsPurchased(product)) return product;
  // The fallback isn't checked for being on sale or already bought. RefreshPrice does its own
  // check before it shows a price.
  return ProductId::Barista3;
}

int MinutesOfHire() { return DataContainer::Instance()->Config.BaristaHirePromotionMinute; }

std::string ClockText(int seconds) {
  // Both limits are strict: exactly one day still uses hours, minutes and seconds, and so does
  // exactly one hour, while 3599 seconds drop the hours.
  if (seconds > DateTimeUtil::Constant::SecondsPerDay) return DateTimeUtil::ToFormattedTime_ddhhmmss(seconds, ":");
  if (seconds < DateTimeUtil::Constant::SecondsPerHour) return DateTimeUtil::ToFormattedTime_mmss(seconds, ":");
  return DateTimeUtil::ToFormattedTime_hhmmss(seconds, ":");
}

}  // namespace

int BaristaPromotionWindowContext::SecondsOfBreakLeft() {
  int passed = Saved::Times()->GetTimerPassedSeconds(LastHire);
  int minutes = DataContainer::Instance()->Config.BaristaHireIntervalMinute + MinutesOfHire();
  // The timer starts at the hire, so the hire's own minutes are added to the interval. With 10
  // minutes of work and an interval of 20, the sum is 1800 seconds, and 600 seconds after the hire
  // 1200 are left. A reading below 1 counts as no break.
  return passed < 1 ? 0 : std::max(0, minutes * DateTimeUtil::Constant::SecondsPerMinute - passed);
}

void BaristaPromotionWindowContext::Initialize() {
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI_Barista_Promotion_Button::HireTimer, WindowName::BaristaPromotion,
                                     [this] { OnAdButtonClicked(); }));
}

void BaristaPromotionWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposePart(AdButton);
}

void BaristaPromotionWindowContext::OnShowing() {
  // Stops a clock from an earlier showing, so that only one runs.
  StopRoutine(_clock);
  _clock = EverySecond([this] { Refresh(); });
  // The price is read once per showing and isn't part of the clock's work.
  RefreshPrice();
  ShowScene();
}

void BaristaPromotionWindowContext::OnHiding() {
  StopRoutine(_clock);
  if (_scene) _scene->Destroy();
  CameraManager::Instance()->SetActiveCamera(CameraType::Rendering, false);
}

void BaristaPromotionWindowContext::ShowScene() {
  if (_scene) _scene->Destroy();
  auto camera = CameraManager::Instance()->GetCamera(CameraType::Rendering);
  // Without the rendering camera the window appears with no scene, and the rest of it still works.
  if (!camera) return;
  CameraManager::Instance()->SetActiveCamera(CameraType::Rendering, true);
  auto stage = Scenes::FindObject("PackageRendering");  // not below the camera, which shares the light of the cafe
  _scene = ObjectFactory::CreateGamePrefab("BaristaPromotion_Rendering", stage);
  if (_scene) _scene->Get<ShopPackageTimeline>()->ShowIn(*Window(), *camera);
}

void BaristaPromotionWindowContext::Refresh() {
  auto& shop = GameLogic::Shop();
  // Checked before the break, because the break's time also runs during the work. The early return
  // leaves IsFreeAd and BaristaHireTime as they were.
  if (shop.HasBarista()) {
    RemainTime.Set(shop.HasPeriodBarista() ? ClockText(shop.GetPeriodBaristaRemainSecond())
                                           : ScriptLocalization::UI_Button::Permanent());
    BaristaPromotionState.Set(State::Hired);
    return;
  }
  IsFreeAd.Set(!Saved::User()->ContainsConfigFlag(FreeHireUsed));
  int rest = SecondsOfBreakLeft();
  RemainTime.Set(DateTimeUtil::ToFormattedTime_mmss(rest, ":"));
  BaristaHireTime.Set(WithValue(Texts::_10m(), MinutesOfHire()));
  BaristaPromotionState.Set(rest > 0 ? State::InBreak : State::InPromotion);
}

void BaristaPromotionWindowContext::RefreshPrice() {
  auto price = GameLogic::Shop().GetLocalizedPrice(OfferedProduct());
  // The text stays empty if the price is missing or the product isn't offered.
  bool isOffered = !price.empty() && GameLogic::Shop().IsOffered(OfferedProduct());
  BaristaPackagePrice.Set(isOffered ? Localization::Fill(Texts::ShowPrice(), {{LocalizeParams::Price, price}}) : "");
  IsShopOpen.Set(GameLogic::Shop().IsOpen());
}

void BaristaPromotionWindowContext::OnAdButtonClicked() {
  // The state on screen can be up to a second old, and IsFreeAd isn't renewed while a barista is
  // hired, so both are worked out again before they decide anything.
  Refresh();
  // _watchingAd keeps a second click from starting another ad.
  if (_watchingAd || BaristaPromotionState.Get() != State::InPromotion) return;
  if (IsFreeAd.Get())
    GrantReward();
  else
    _watchingAd = StartRoutine(HireAfterAd());
}

Task<> BaristaPromotionWindowContext::HireAfterAd() {
  if (co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::SeasonalEventMission)) GrantReward();
}

void BaristaPromotionWindowContext::GrantReward() {
  Item::AddItem({ItemType::BaristaM, 1, MinutesOfHire()});
  // Restarts the count that SecondsOfBreakLeft reads.
  Saved::Times()->SetTimerPassedSeconds(LastHire, 0);
  // IsFreeAd still holds the value this hire was based on, so the flag is added only by the free
  // one.
  if (IsFreeAd.Get()) Saved::User()->AddConfigFlag(FreeHireUsed);
  Refresh();
}

void BaristaPromotionWindowContext::PressGoToShop() {
  // This window is popped first, since a pop after opening the shop's window would no longer aim
  // at this one.
  UINavigation::Pop();
  ShopDetailWindowContext::Open(OfferedProduct());
}

void BaristaPromotionWindowContext::PressCancel() { UINavigation::Pop(); }
