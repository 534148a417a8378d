#include "game/app/services/iap_controller.h"

#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/cafe/shop/promotion_behaviour.h"
#include "game/cafe/shop/shop_package_timeline.h"
#include "game/foundation/server_clock.h"
#include "game/logic/cafe_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/shop/promotion_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/on_screen.h"
#include "tests/seasons/season_steps.h"
#include "tests/shop/shop_game.h"
#include "tests/wealth.h"
#include "texts/UI.h"

using namespace std::chrono_literals;

namespace {

class OffersTest : public testing::Test {
 protected:
  static int ShownOffer() { return ContextOf<PromotionWindowContext>()->CurrentShopCell.Get()->ShopData->Index; }
  static int ShownProduct() { return ContextOf<ShopDetailWindowContext>()->Product.Get()->ShopData->Index; }
  static int SecondsOf(int offer) { return Tables()->ShopPromotionDict.at(offer).PromotionDuration * 3600; }
  static std::vector<int> Suggested() {
    std::vector<int> products;
    for (auto& cell : ContextOf<ShopDetailWindowContext>()->RecommendProducts)
      products.push_back(cell->ShopData->Index);
    return products;
  }
  static bool IsAtHome() { return UINavigation::IsCurrent(WindowName::Home); }
  static size_t BaristaScenes() { return Scenes::FindAll<BaristaPromotionPackageTimeline>(true).size(); }

  void TouchOnFloor(Component& prop) {
    CameraManager::Instance()->Move(vec3(prop.Object().Position().x * 0.7f, 40, -119), 0.1f);
    Game.RunSeconds(1);
    Game.Shot("prop");
    PlayScript::Touch(CameraManager::Instance()->ScreenPointOf(prop.Object().Position() + vec3(0, 3, 0)));
    Game.RunSeconds(1.5);
  }

  static void ExpectDaylight(const Camera& camera) {
    auto figures = [&] { return camera.Shoot(100, 100).Pixels(); };
    auto before = figures();
    auto cafe = Scenes::FindFirst<ColorController>()->Object().InScene();
    for (auto light : Scenes::FindAll<Light>())
      if (light->Object().InScene() == cafe) light->Sun = {0, 0, 0, 1};
    EXPECT_TRUE(figures() == before) << "the figures take on the colours of the weather";
  }

  void TapWay(const std::string& title, const std::string& button = "Go") {
    for (auto& cell : ContextOf<ShortCutWindowContext>()->Cells) {
      if (!cell->Title.Get().starts_with(title)) continue;
      Game.TapIn(*cell, button);
      return;
    }
    FAIL() << "the sheet does not offer " << title;
  }
  void TapCoinCounter() { Game.TapIn(*ContextOf<HomeWindowContext>()->ResourceItemCells[1], "Button"); }

  ShopGame Game;
};

TEST_F(OffersTest, TheShopOpensWithItsStoryAndADiscount) {
  Game.Begin({.Fame = FameFor(ContentType::Shop) - 50, .UnseenStories = {StoryId::StoredProduct}});
  EXPECT_FALSE(Game.IsShown("Home/ShopButton"));
  Game.Tap("Home/Fame/Button");
  Item::AddItem({ItemType::Fame, 60});
  Game.PressBack();
  Game.RunUntil([] { return !GameLogic::Shop().GetShopPromotionIndices().empty() && !IsAtHome(); }, 5);
  EXPECT_TRUE(StoryManager::Instance()->IsPlaying(StoryId::Shop)) << "the story of the shop comes before its offers";
  Game.ReachHome();
  Game.RunSeconds(1);
  Game.Shot("home");
  EXPECT_TRUE(Game.IsShown("Home/ShopButton"));
  EXPECT_TRUE(GameLogic::Shop().GetFilteredAndUnwatchedPromotionIndices().empty());  // its popup has already opened

  Game.Tap("Home/PromotionButton/Button");
  EXPECT_EQ(ShownOffer(), ProductId::Growth3);
  Game.Tap("Promotion/GoToShop");
  Game.Expect("ShopDetail/Price/Now", ShopLogic::GetStorePrice("cafe.200002.sale"));
  Game.Tap("ShopDetail/Refund");
  Game.Shot("refund");
  Game.PressBack();  // closes only that
  Game.Tap("ShopDetail/Contents/Buy");
  EXPECT_TRUE(Game.IsShown("Card"));
  Game.Tap("Card/Buy");
  Game.Shot("stored");
  Game.Tap("ReceiveItem/Confirm");
  Game.RunUntil([] { return UINavigation::ContainsWindow(WindowName::Story); }, 3);
  Game.ReachHome();
  EXPECT_FALSE(Game.IsShown("Home/PromotionButton"));
}

TEST_F(OffersTest, TheStoreroomIsExplainedEvenIfTheGameWasClosedAtThePurchase) {
  Game.Begin({.Fame = FameFor(ContentType::Shop), .UnseenStories = {StoryId::StoredProduct}});
  Saved::Shop()->AddStorageProduct(ProductId::Growth3);
  auto open = [&] {
    Game.Tap("Home/ShopButton/Button");
    Game.Tap("Shop/StorageButton");
    Game.RunSeconds(1);
    return StoryManager::Instance()->IsPlaying(StoryId::StoredProduct);
  };
  EXPECT_TRUE(open());
  Game.Shot("storeroom_hint");
  Game.ReachHome();
  EXPECT_FALSE(open());
}

TEST_F(OffersTest, ThePageShowsTheUsualPriceAfterTheOffer) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  GameLogic::Shop().AddPromotion(ProductId::Growth3);
  auto asked = [&] {
    Game.Tap("ShopDetail/Contents/Buy");
    auto question = OnScreen("Card/Paper").GetAll<Label>().at(1)->Shown();
    Game.Tap("Card/Cancel");
    return question.substr(question.find('$'), 5);
  };
  ShopDetailWindowContext::Open(ProductId::Growth3);
  Game.RunSeconds(1);
  Game.Expect("ShopDetail/Price/Now", "$6.99");
  EXPECT_EQ(asked(), "$6.99");

  Saved::Shop()->PromotionModelDict.Find(ProductId::Growth3)->SkipTime(SecondsOf(ProductId::Growth3));
  Game.RunSeconds(3);
  Game.Expect("ShopDetail/Price/Now", "$9.99");
  EXPECT_FALSE(Game.IsShown("ShopDetail/Price/Before"));
  EXPECT_EQ(asked(), "$9.99");
}

TEST_F(OffersTest, ThePageOfABoughtOfferSaysSoldOut) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  GameLogic::Shop().AddPromotion(ProductId::CoinPromotion);
  ShopDetailWindowContext::Open(ProductId::CoinPromotion);
  Game.RunSeconds(1);
  Game.Tap("ShopDetail/Contents/Buy");
  Game.Tap("Card/Buy");
  Game.Tap("ReceiveItem/Confirm");
  Game.UnpackAll();
  ContextOf<ShopDetailWindowContext>()->SetProductData(Tables()->ShopDict.at(ProductId::CoinPromotion));
  UINavigation::Push(WindowName::ShopDetail);
  Game.RunSeconds(1);
  Game.Shot("bought_offer");
  Game.Expect("ShopDetail/Contents/Buy/Label", "Sold out");
  EXPECT_FALSE(Game.IsShown("ShopDetail/Price"));
}

TEST_F(OffersTest, ThePageOfABoughtSeasonPassShowsNoPrice) {
  constexpr int pass = ProductId::GetSeasonalPackageShopIndex(SeasonSteps::Blossom);
  SeasonSteps::WaitFor(SeasonSteps::Blossom, Game);
  Game.Begin({.Fame = SeasonSteps::OpeningFame});
  Game.PayAtStore(pass);
  Game.UnpackAll();
  ShopDetailWindowContext::Open(pass);
  Game.RunSeconds(1);
  Game.Shot("bought_pass");
  Game.Expect("ShopDetail/Contents/Buy/Label", "Sold out");
  EXPECT_FALSE(Game.IsShown("ShopDetail/Price"));
}

TEST_F(OffersTest, PlayersWhoRemovedAdsAreNotSuggestedAWeekWithoutAds) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  for (int product : {ProductId::DailyPack, ProductId::Growth2, ProductId::Growth1, ProductId::Growth3})
    ShopDetailWindowContext::Open(product);
  EXPECT_EQ(Suggested(), (std::vector{ProductId::Growth1, ProductId::Growth2, ProductId::DailyPack}));
  Game.RunSeconds(1);
  Game.Tap("ShopDetail/Contents/Buy");
  Game.Tap("Card/Buy");
  for (int useless : {ProductId::Growth1, ProductId::Growth2}) EXPECT_EQ(std::ranges::count(Suggested(), useless), 0);
}

TEST_F(OffersTest, AProductLeavesTheOpenShopWhenItsTimeIsUp) {
  Game.Begin({.Fame = FameFor(ContentType::Skin)});
  auto& dates = GameLogic::Shop().ShopSellByDateDict;
  int product =
      std::ranges::find_if(dates, [](auto& entry) { return GameLogic::Shop().GetIsSale(entry.first); })->first;
  auto& cell = Game.Browse(product);
  auto left = cell.SaleEndTime.Get();
  Clock::Set(Clock::UtcNow() + GameLogic::Shop().GetRemainSellByDate(product) - 3s, {});
  Game.RunSeconds(1.5);
  EXPECT_NE(cell.SaleEndTime.Get(), left);
  EXPECT_TRUE(cell.IsActive.Get());
  Game.RunSeconds(3);
  EXPECT_FALSE(cell.IsActive.Get());
}

TEST_F(OffersTest, NothingLeadsToTheShopBeforeItOpens) {
  Game.Begin({.Fame = 150});
  PaidCheeseTower::Get()->OnClickObject();
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home));
  Game.Tap("Home/AttendanceButton/Button");
  Game.Tap("Attendance/Heads/Buy");
  Game.Shot("shop_not_open");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Attendance));
  Game.PressBack();
  Scenes::FindFirst<BaristaPromotionBehaviour>()->OnClickBubble();
  Game.RunSeconds(1.5);
  Game.Shot("barista_before_the_shop");
  EXPECT_TRUE(Game.IsShown("BaristaPromotion/Free"));
  EXPECT_FALSE(Game.IsShown("BaristaPromotion/GoToShop"));
  Game.ReachHome();
  Tower::GetAnyTower(TowerId::Dutch)->OnClickObject();
  Game.RunSeconds(2);
  EXPECT_TRUE(Game.IsShown("OfflineReward/Slider"));
  EXPECT_FALSE(Game.IsShown("OfflineReward/OfferGems"));
}

TEST_F(OffersTest, TheMissingAmountIsShownIfTheBalanceLooksLikeThePrice) {
  constexpr int millions = 2;
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto message = [] { return OnScreen("SystemMessage/Label").Get<Label>()->Shown(); };
  Saved::CurrentCafe()->MouseCoin = {1, 1};
  EXPECT_FALSE(ContextControl::CheckEnough({ItemType::MouseCoin, 1.0004, 1}));
  Game.RunSeconds(0.5);
  EXPECT_FALSE(message().starts_with("Only")) << message() << ": less than one coin is missing";
  Game.ReachHome();
  Item::AddItem({ItemType::MouseCoin, 19.2, millions});
  EXPECT_FALSE(ContextControl::CheckEnough({ItemType::MouseCoin, 19.95, millions}));
  Game.RunSeconds(0.5);
  EXPECT_TRUE(message().starts_with("Only 7")) << message();
}

TEST_F(OffersTest, NothingThatPaysByTheIncomeIsOfferedWithoutIncome) {
  Game.Begin({.Fame = FameFor(ContentType::Shop), .Towers = 0});
  Item::AddItem({ItemType::CoinTicket, 1, 12});
  TapCoinCounter();
  EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::ShortCut));
  Game.ReachHome();
  for (auto type : {ItemType::Coin, ItemType::MouseCoin}) {
    ContextControl::OpenNotEnoughPopup({type, 1, 20});
    Game.RunSeconds(0.5);
    EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::ShortCut)) << EnumName(type);
  }
  constexpr int coinHours = 300003, cheeseHours = 300103;
  for (int ticket : {coinHours, cheeseHours}) EXPECT_FALSE(Game.Browse(ticket).IsActive.Get()) << ticket;
  Item::SubtractItem({ItemType::CoinTicket, 1, 12});
  EXPECT_EQ(Saved::Resources()->GetCoinTicketAmount(12), 1);
}

TEST_F(OffersTest, ThePopupStartsWithAnOfferThatIsNewOrEndsSoon) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  for (int offer : {ProductId::Growth3, ProductId::DailyPack, ProductId::Monthly1})
    GameLogic::Shop().AddPromotion(offer);
  for (int seen : {ProductId::Growth3, ProductId::Monthly1}) Saved::Shop()->SetPromotionWatchedOnce(seen);
  Game.Tap("Home/ShopButton/Button");
  Game.Tap("Shop/Close");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Promotion));
  EXPECT_EQ(ShownOffer(), ProductId::DailyPack);
  Game.Tap("Promotion/Next");
  Game.Tap("Promotion/Next");
  EXPECT_EQ(ShownOffer(), ProductId::Growth3);
  Game.Tap("Promotion/Close");

  Saved::Shop()->PromotionModelDict.Find(ProductId::Monthly1)->SkipTime(SecondsOf(ProductId::Monthly1) - 300);
  Game.Tap("Home/PromotionButton/Button");
  EXPECT_EQ(ShownOffer(), ProductId::Monthly1);

  Game.Restart(std::chrono::seconds(SecondsOf(ProductId::DailyPack)) + 1h);
  EXPECT_FALSE(Game.IsShown("Home/PromotionButton"));
  UINavigation::Push(WindowName::Promotion);
  Game.RunSeconds(1);
  Game.Tap("Promotion/GoToShop");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Promotion));
}

TEST_F(OffersTest, TheBaristaIsFreeOnceThenTakesABreakAndCostsAnAd) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto& config = Tables()->Config;
  std::chrono::minutes work(config.BaristaHirePromotionMinute), rest(config.BaristaHireIntervalMinute);
  auto prop = [] { return Scenes::FindFirst<BaristaPromotionBehaviour>(); };
  EXPECT_TRUE(prop()->IsInPromotion);
  TouchOnFloor(*prop());
  Game.Shot("barista");
  ExpectDaylight(*CameraManager::Instance()->GetCamera(CameraType::Rendering));
  Game.Tap("BaristaPromotion/Free");
  EXPECT_NEAR(GameLogic::Shop().GetPeriodBaristaRemainSecond(), std::chrono::seconds(work).count(), 2);
  EXPECT_FALSE(prop()->Object().Child(0)->IsActive());
  Game.Tap("BaristaPromotion/Close");
  Game.Tap("Home/BaristaButton/Button");
  EXPECT_TRUE(Game.IsShown("BaristaPromotion/Hired"));
  EXPECT_EQ(BaristaScenes(), 1u);

  Game.Restart(work + 1min);
  EXPECT_FALSE(Game.IsShown("Home/BaristaButton"));
  EXPECT_FALSE(prop()->IsInPromotion) << "the barista is on a break";
  TouchOnFloor(*prop());
  EXPECT_TRUE(Game.IsShown("BaristaPromotion/Break"));
  Game.Shot("barista_break");

  Game.Restart(rest);
  EXPECT_TRUE(prop()->IsInPromotion);
  TouchOnFloor(*prop());
  Game.Tap("BaristaPromotion/AdButton/Button");
  EXPECT_FALSE(GameLogic::Shop().HasBarista());
  Game.WatchAd();
  EXPECT_TRUE(GameLogic::Shop().HasBarista());
  Game.Expect("BaristaPromotion/Price", "Stays longer for $0.99");
  Game.Tap("BaristaPromotion/GoToShop");
  Game.Expect("ShopDetail/Price/Now", "$0.99");
  Game.Shot("barista_product");
  Game.Tap("ShopDetail/Close");
  EXPECT_EQ(BaristaScenes(), 0u);
}

TEST_F(OffersTest, TheCameraReturnsWhenAnOfferIsClosed) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto view = [] { return CameraManager::Instance()->GetCamera(CameraType::Main)->Object().Position(); };
  auto before = view();
  Scenes::FindFirst<BaristaPromotionBehaviour>()->OnClickBubble();
  Game.RunSeconds(1.5);
  EXPECT_GT(glm::distance(view(), before), 5);
  Game.Tap("BaristaPromotion/Close");
  Game.RunSeconds(1);
  EXPECT_LT(glm::distance(view(), before), 0.1f);
}

TEST_F(OffersTest, TheStandLeadsToTheScarves) {
  Game.Begin({.Fame = 10000});
  TouchOnFloor(*Scenes::FindFirst<WorkerSkinPromotionBehaviour>());
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::ShopDetail));
  EXPECT_EQ(ShownProduct(), ProductId::Mascot);
  Game.Shot("scarves");
  ExpectDaylight(*Scenes::FindObject("PackageCamera")->Get<Camera>());

  // After looking at three others, the player is reminded of them.
  for (int product : {ProductId::Growth1, ProductId::DailyPack, ProductId::Barista1})
    ShopDetailWindowContext::Open(product);
  EXPECT_EQ(Suggested(), (std::vector{ProductId::DailyPack, ProductId::Growth1, ProductId::Mascot}));

  // A product that is missing in the store has no price, and cannot be bought.
  IAPController::Instance()->Products.clear();
  EXPECT_EQ(GameLogic::Shop().GetLocalizedPrice(ProductId::Barista1), "");
}

TEST_F(OffersTest, TabsScrollToTheirProductsAndBannersTakeTurns) {
  Game.Begin({.Fame = 10000});
  Game.Browse(ProductId::DailyGift);
  auto shop = ContextOf<ShopWindowContext>();
  Game.TapIn(*shop->SubCategories[shop->SubCategories.Count() - 1], "Button");
  Game.RunSeconds(0.5);
  EXPECT_NEAR(OnScreen("Shop/Scroll Views").GetBelow<Scroll>()->Position.Get().y, 0, 0.01);

  auto banners = OnScreen("Shop/Strip").GetBelow<Pages>();
  int page = banners->Page.Get();
  Game.RunUntil([&] { return banners->Page.Get() != page; }, 6);
  Game.RunSeconds(1);
  auto banner = shop->FeaturedPromotionContext.Get()->FeaturedBanners[banners->Page.Get()];
  Game.TapIn(*banner, "Button");
  Game.Expect("ShopDetail/Contents/Name", banner->BannerText.Get());

  Game.TapIn(*shop->MainCategories[1], "Button");  // beside the popup
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Shop));
  EXPECT_EQ(shop->SelectedMainCategory.Get(), ShopCategory::Currency);
}

TEST_F(OffersTest, APlayerWithoutEnoughCoinsIsShownWaysToGetThem) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto coins = [] { return Saved::CurrentCafe()->Coin; };
  auto income = GameLogic::Cafe().YieldPerSecond(ItemType::Coin);
  auto before = coins();
  TapCoinCounter();
  TapWay(ScriptLocalization::UI_Shortcut_Coin_Ad::Title(), "AdButton/Button");
  Game.WatchAd();
  EXPECT_GE(coins(), before + income * (Tables()->Config.ShortCutAdBonus - 1));
  EXPECT_EQ(Saved::Resources()->CoinShortcutAdWatchedCount, 1);
  EXPECT_FALSE(GameLogic::Shop().IsInPromotion(ProductId::CoinPromotion));

  ContextControl::OpenNotEnoughPopup({ItemType::Coin, 1, 20});
  Game.Shot("shortcut");
  EXPECT_TRUE(GameLogic::Shop().IsInPromotion(ProductId::CoinPromotion));
  TapWay(ScriptLocalization::UI_Shortcut_Coin_Purchase::Title());
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Shop));
  EXPECT_EQ(ContextOf<ShopWindowContext>()->SelectedMainCategory.Get(), ShopCategory::Item);

  Game.ReachHome();
  Item ticket(ItemType::CoinTicket, 5, 3);
  Item::AddItem(ticket);
  TapCoinCounter();
  TapWay(ticket.GetItemName());
  Game.Tap("ShortCut/More");
  Game.Shot("tickets");
  Game.Expect("ShortCut/Ratio", "2/5");
  Game.Tap("ShortCut/Use");
  EXPECT_EQ(Saved::Resources()->GetCoinTicketAmount(3), 3);

  Game.Restart(1h);
  Tower::GetAnyTower(TowerId::ShotMachine)->Focus(true);
  Game.RunSeconds(1);
  GameLogic::Shop().AddPromotion(ProductId::CheesePromotion);  // its popup waits for the home screen
  ContextControl::OpenNotEnoughPopup({ItemType::Coin, 1, 20});
  Game.RunSeconds(0.5);
  TapWay(ScriptLocalization::UI_Shortcut_Coin_Tipbox::Title());
  Game.RunSeconds(2, 1. / 15);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::TipBox));
}

TEST_F(OffersTest, AHeldUpgradeButtonReportsMissingCoinsOnce) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto& tower = *Tower::GetAnyTower(TowerId::ShotMachine);
  tower.Model()->Level = 80;  // costs more than the cafe earns meanwhile
  tower.Focus(true);
  Game.RunSeconds(1);
  auto cafe = Saved::CurrentCafe();
  cafe->SubtractCoin(cafe->Coin);
  cafe->AddCoin(tower.Cost() * 1.5f);
  int level = tower.Model()->Level, sheets = 0;
  Listener counter;
  counter.Listen(UINavigation::OnCurrentWindowChanged,
                 [&](WindowName window) { sheets += window == WindowName::ShortCut; });
  auto hold = [&] {
    Touch finger{0, TouchPhase::Began, vec2(OnScreen("FocusMode/LevelUp").Position())};
    Input::Feed(finger);
    Game.RunSeconds(3);
    finger.Phase = TouchPhase::Ended;
    Input::Feed(finger);
    Game.RunSeconds(1);
  };
  hold();
  EXPECT_EQ(tower.Model()->Level, level + 1);
  EXPECT_EQ(sheets, 0) << "the first upgrade was affordable";
  hold();
  EXPECT_EQ(sheets, 1);
}

TEST_F(OffersTest, AWaitCanBeSkippedOnlyWhileItLasts) {
  constexpr auto Packaging = SkippableContent::BeanPackaging;
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto now = ServerClock::DateTimeUtcNow();
  const std::chrono::seconds skipped(Tables()->Config.ShortCutAdSkippedSecond);
  Saved::Times()->AddCountDownTimer(TimeDataModel::TimerKey::BeanPackagingTime, now, now + skipped + 20min);
  int price = TimeManager::ConvertRemainTimeToGem(19);
  auto timer = TimeManager::GetCountDownTimeModelBySkippableContent(Packaging);
  int refreshes = 0;
  auto open = [&] {
    ShortCutWindowContext::OpenTimeSkip(Packaging, "Beans", {}, [&] { refreshes++; });
    Game.RunSeconds(0.5);
  };
  Item::AddItem({ItemType::Gem, 100});
  int gems = Gems();

  open();
  Game.Shot("time");
  TapWay(ScriptLocalization::UI_Shortcut_Time_Ad::Title(), "AdButton/Button");
  Game.WatchAd();
  EXPECT_NEAR(timer->GetRemainSeconds(), 20 * 60, 15);
  EXPECT_EQ(refreshes, 1);

  auto& watched = Saved::Resources()->TimeSkipShortcutAdWatchedCount;
  EXPECT_EQ(watched, 1);
  auto isAdOffered = [&] {
    ContextOf<ShortCutWindowContext>()->SetTimeSkipShortCut(Packaging, "Beans", {});
    return std::ranges::any_of(ContextOf<ShortCutWindowContext>()->Cells,
                               [](auto& cell) { return cell->IsAdButton.Get(); });
  };
  EXPECT_TRUE(isAdOffered());
  watched = Tables()->Config.CoinShortCutDailyAdWatchableCount;
  EXPECT_FALSE(isAdOffered()) << "the daily limit is reached";

  Item tooLong(ItemType::TimeSkipTicket, 1, 720);
  Item::AddItem(tooLong);
  open();
  TapWay(tooLong.GetItemName());
  Game.Tap("Confirm/Close");
  EXPECT_EQ(refreshes, 1);

  open();
  TapWay(ScriptLocalization::UI_Shortcut_Time_Gem::Title());
  EXPECT_TRUE(timer->IsTimeUp());
  EXPECT_EQ(Gems(), gems - price);
  EXPECT_EQ(refreshes, 2);

  for (auto way : {ScriptLocalization::UI_Shortcut_Time_Gem::Title(), tooLong.GetItemName()}) {
    now = ServerClock::DateTimeUtcNow();
    Saved::Times()->RemoveCountDownTimer(TimeDataModel::TimerKey::BeanPackagingTime);
    Saved::Times()->AddCountDownTimer(TimeDataModel::TimerKey::BeanPackagingTime, now, now + 2s);
    open();
    Game.RunSeconds(3);
    TapWay(way);
    EXPECT_EQ(Gems(), gems - price);
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home)) << way;
  }
}

}  // namespace
