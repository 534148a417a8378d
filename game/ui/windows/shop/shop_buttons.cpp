// The entry points to the shop: its badge, its buttons on the home screen, and the spots that stories point at.
#include "game/app/start/initializer.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/ui/notification_context.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/shop/promotion_window_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"
#include "game/ui/windows/shop/shop_red_dots.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// The plain button to the shop. It keeps no state of its own; the "shop_button" entry below ties
// it to the shop content.
class ShopButtonContext : public HomePartContext {
 public:
  void OpenShop() { UINavigation::Push(WindowName::Shop); }
};
FIELDS(ShopButtonContext, OpenShop)

// Visible while offers run. Shows how many there are, and how long until the last one ends.
class PromotionButtonContext : public HomePartContext {
 public:
  Property<int> ShopPromotionCount;
  Property<bool> IsPromotionActive;
  Property<std::string> PromotionRemainTime;
  void ClickPromotionButton() { UINavigation::Push(WindowName::Promotion); }

  void Initialize() override {
    HomePartContext::Initialize();
    // New offers are announced once the game has finished starting. OpenIfUnwatched checks by
    // itself whether the moment is right, so its answer is not needed here.
    Listen(Initializer::Instance()->OnInitialized, [] { PromotionWindowContext::OpenIfUnwatched(); });
    // Offers begin and end with time, without any event here to tell of it, so the button looks
    // again each second, also while it is hidden.
    EverySecond([this] { Refresh(); });
  }

 private:
  void Refresh() override {
    // The count comes first because the visibility is derived from it.
    ShopPromotionCount.Set(static_cast<int>(GameLogic::Shop().GetShopFilteredPromotionIndices().size()));
    IsPromotionActive.Set(ShopPromotionCount.Get() > 0);
    // Without offers there is no end to count down to. The text keeps its last value, which does
    // not matter while the button is inactive.
    if (!IsPromotionActive.Get()) return;
    PromotionRemainTime.Set(DaysOrHoursOf(std::chrono::seconds(GameLogic::Shop().GetShopPromotionRemainTime())));
  }
};
FIELDS(PromotionButtonContext, ShopPromotionCount, IsPromotionActive, PromotionRemainTime, ClickPromotionButton)

// Visible while a barista is hired for a limited time.
class BaristaButtonContext : public HomePartContext {
 public:
  // Never means that no barista is hired for a limited time; IsBaristaHired is derived from that,
  // so both are set together.
  Property<DateTime> BaristaExpireTime;
  Property<bool> IsBaristaHired;
  void ClickBaristaPromotionButton() { UINavigation::Push(WindowName::BaristaPromotion); }

  void Initialize() override {
    HomePartContext::Initialize();
    EverySecond([this] { Refresh(); });  // baristas are hired for a limited time
  }

 private:
  void Refresh() override {
    BaristaExpireTime.Set(GameLogic::Shop().GetPeriodBaristaExpireTime());
    IsBaristaHired.Set(!BaristaExpireTime.Get().IsNever());
  }
};
FIELDS(BaristaButtonContext, BaristaExpireTime, IsBaristaHired, ClickBaristaPromotionButton)

namespace {

using ShopNotificationContext = RuleNotificationContext<ShopRedDotSO>;

// Closes whatever is open and builds the way anew, so that the shop lies over the home screen
// wherever the player was. It opens on the item tab.
void OpenGifts() {
  UINavigation::PopAll();
  UINavigation::OpenHome();
  ShopWindowContext::Open(ShopCategory::Item);
}

}  // namespace

ANNOUNCE(Badge::Of<ShopNotificationContext>(BadgeType::Shop));
// Tied to the shop content. The two buttons after it name no content, since IsPromotionActive and
// IsBaristaHired tell when they have something to show.
ANNOUNCE(HomePart{.Layout = "shop_button", .Place = HomePlace::RightTop, .Order = 10, .Content = ContentType::Shop});
ANNOUNCE(HomePart{.Layout = "promotion_button", .Place = HomePlace::Top, .Order = 20});
ANNOUNCE(HomePart{.Layout = "barista_button", .Place = HomePlace::Top, .Order = 30});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneShop, .Size = GuideSpot::Everywhere});
// A click on this spot runs OpenGifts in place of the button's own OpenShop, which would not
// choose a tab.
ANNOUNCE(GuideSpot{
    .Type = GuideType::HomeShop, .Path = "Home/ShopButton", .Click = OpenGifts, .ShowsStoryAgain = true});
// The cell is named by its type, so the spot does not depend on where the daily gift stands in the
// list.
ANNOUNCE(GuideSpot{.Type = GuideType::DailyGift, .Path = "Shop", .Cell = CellOf<DailyGiftShopCellContext>()});
// Here the click opens the storage window directly.
ANNOUNCE(GuideSpot{.Type = GuideType::ShopStorage,
                   .Path = "Shop/Contents/StorageButton",
                   .Click = ShopStorageWindowContext::Open,
                   .ShowsStoryAgain = true});
ANNOUNCE(StoryEvent{.Name = "ShopScrollDown", .ListMoves = {{"Shop/Contents/Scroll Views", 1300}}});
// The free gem is looked for under the currency tab, the free present of the next entry under the
// item tab. Both open the shop at that tab, so the player need not search for it.
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetFreeGem, .Content = ContentType::Shop, .Lead = [] {
                      ShopWindowContext::Open(ShopCategory::Currency);
                    }});
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetFreePresent, .Content = ContentType::Shop, .Lead = [] {
                      ShopWindowContext::Open(ShopCategory::Item);
                    }});
