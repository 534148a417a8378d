/*
 * Buys the shop's products through the game's own windows and compares what was granted, counted
 * and saved. Products with a SKU are paid at the store and wait in the storage until they are
 * unpacked; the others are granted as soon as they are ordered and, where they have a price,
 * confirmed. Deliveries records the real grants, GoodsOf works out the expected ones from the
 * tables, and Names makes the two comparable. Limits, offers and visitors depend on the date, so
 * tests restart the game later or set the clock while it runs.
 */
#include "game/data/names.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/pass_logic.h"
#include "game/server/backend_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/system/confirm_window_context.h"
#include "services/game_server_store.h"
#include "services/store.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/full_disk.h"
#include "tests/shop/shop_game.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"
#include "texts/Backend.h"
#include "texts/UI.h"

using namespace std::chrono_literals;

namespace {

constexpr int SmallGems = 400101, WeeklyTicket = 510001, CoinHour = 300000, ThirdCafe = 2;

// Records the items that are granted during its lifetime.
struct Deliveries : Listener {
  std::vector<Item> Items;
  // One listener per item type puts all grants into a single list, in the order in which they
  // happen.
  Deliveries() {
    for (auto type : EnumValues<ItemType>())
      if (type != ItemType::Coin && type != ItemType::MouseCoin)  // the cafe earns these all the time
        Listen(Item::OnItemAdded(type), [this](const Item& item) { Items.push_back(item); });
  }
};

// The order of grants does not matter, but their number does: two grants of 5 gems are two entries
// and do not equal one grant of 10.
std::multiset<std::string> Names(const std::vector<Item>& items) {
  std::multiset<std::string> names;
  for (auto& item : items) names.insert(fmt::format("{} {} #{}", EnumName(item.ItemType), item.Amount, item.Id));
  return names;
}

// Lists the grants to expect from the table. A pack with three rewards counts as four entries
// without a SKU, the pack and its contents, and as three with one.
std::vector<Item> GoodsOf(const DataTable::Shop& product) {
  std::vector<Item> goods;
  for (auto item : product.RewardItems) {
    // Gems paid for at the store are reported with this Id, whatever the table has. The item is a
    // copy, so the table keeps its own.
    if (item.ItemType == ItemType::Gem && product.HasSKU()) item.Id = 1;
    bool isPack = item.ItemType == ItemType::ItemPack;
    if (!isPack || !product.HasSKU()) goods.push_back(item);  // the storage reports only the contents of packs
    if (!isPack) continue;
    for (const Item& packed : DataContainer::Instance()->ItemPackDict.at(item.Id).RewardItems) goods.push_back(packed);
  }
  return goods;
}

// Counts the posts of all days that are still saved, so a new day's post adds to the earlier ones.
int DailyGemPosts() {
  return static_cast<int>(
      std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return post->Id.starts_with("DAILY_GEM"); }));
}

class BuyingTest : public testing::Test {
 protected:
  // Buys one product from start to end. The player gets the price first, so a purchase cannot fail
  // for lack of it, and the product must not have been bought before in the current period, since
  // the count has to be 1 afterwards.
  void BuyAndCheck(const DataTable::Shop& product) {
    SCOPED_TRACE(product.Index);
    if (product.PriceItem) Item::AddItem(*product.PriceItem);
    int gems = Gems();
    // What is missing for one more purchase, measured before paying. Paying must raise it by the
    // whole price: 0 before and a price of 50 mean 50 afterwards.
    auto lacking = product.PriceItem ? Item::NeedItem(*product.PriceItem) : std::nullopt;
    // Begins after the price was added, which would otherwise count among the goods.
    Deliveries deliveries;
    if (product.HasSKU()) {
      Game.PayAtStore(product.Index);
      // Payment alone grants nothing. The gems and the received state may change only when the
      // storage is unpacked.
      EXPECT_EQ(Gems(), gems);
      EXPECT_FALSE(GameLogic::Shop().IsPurchasedAndReceived(product.Index));
      Game.UnpackAll();
    } else {
      Game.Order(product.Index);
      // A free product has no question to confirm and goes straight to the window with the goods.
      if (product.PriceItem) Game.Tap("Confirm/Buttons/Confirm");
      Game.Tap("ReceiveItem/Confirm");
    }
    if (lacking) EXPECT_EQ(Item::NeedItem(*product.PriceItem)->Amount, lacking->Amount + product.PriceAmount);
    EXPECT_EQ(Names(deliveries.Items), Names(GoodsOf(product)));
    EXPECT_EQ(Game.Bought(product.Index), 1);
    EXPECT_TRUE(GameLogic::Shop().IsPurchasedAndReceived(product.Index));
  }

  ShopGame Game;
};

TEST_F(BuyingTest, EveryProductTakesItsPriceAndGivesItsGoodsOnce) {
  Game.Begin({.Fame = 10000});
  Item::AddItem({ItemType::Skin, 1, SkinId::HardHats});
  Saved::CurrentCafe()->PrestigeCount = 1;

  // Tickets first, as a player who has one would use it; last those that end the sale of others. Two have own tests.
  auto& products = DataContainer::Instance()->ShopDict;
  std::vector<int> indices;
  for (auto& [index, product] : products)
    if (product.Category != ShopCategory::Gacha && index != ProductId::DailyGift && index != ProductId::ManagerVisit)
      indices.push_back(index);
  // The keys are 0 without a SKU, 1 with one, and one more for Growth3 and Barista3. A stable sort
  // keeps the table's order among equal keys.
  std::ranges::stable_sort(indices, {}, [&](int index) {
    return products.at(index).HasSKU() + (index == ProductId::Growth3 || index == ProductId::Barista3);
  });

  auto buyWhatIsOnSale = [&] {
    for (int offer : {ProductId::CoinPromotion, ProductId::CheesePromotion, ProductId::AdditionalParts})
      GameLogic::Shop().AddPromotion(offer);
    // The predicate does the buying. What is on sale is bought and leaves the list, and the rest
    // waits for the next call, so no product is bought twice.
    std::erase_if(indices, [&](int index) {
      if (!GameLogic::Shop().GetIsSale(index)) return false;
      BuyAndCheck(DataContainer::Instance()->ShopDict.at(index));
      return true;
    });
  };
  buyWhatIsOnSale();
  constexpr int weeksOfARound = 4;  // then seasons and offers repeat
  // The purchases above were week zero, so three restarts complete the four weeks.
  for (int week = 1; week < weeksOfARound; week++) {
    Game.Restart(7 * 24h);
    buyWhatIsOnSale();
  }

  // Counts up to the first number without a cafe, so the numbers must have no gap.
  for (int cafe = ThirdCafe; DataContainer::Instance()->CafeDict.contains(cafe); cafe++) {
    Saved::Cafes()->PurchaseCafe(cafe);
    GameLogic::Pass().AddCafePass(cafe);
  }
  Game.ComeBack((Tables()->CafeDict.at(1).CafePassDayDuration + 1) *
                24h);  // a pass's special reward is for sale once it can no longer be earned
  Saved::Mentoring()->RegisterMentorCount = 1;
  Item::AddItem({ItemType::Skin, 1, SkinId::HardHats});
  // Seats start at 2000 and go up by one for each tower that is added, so no two of these towers
  // share a seat.
  for (int seat = ThirdCafe * 1000; auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
    if (order.CafeId() == ThirdCafe &&
        (order.TowerIndex == TowerId::Drip || order.TowerIndex == ProductId::TipBox0Tower))
      Saved::Towers()->AddTower(seat++, order);
  Game.ReachHome();
  buyWhatIsOnSale();
  // The remaining indices are printed on failure, which names the products that no step has put on
  // sale.
  EXPECT_EQ(indices, std::vector<int>()) << "these are never on sale";
  EXPECT_TRUE(GameLogic::Shop().HasPermanentBarista());
  EXPECT_TRUE(GameLogic::Buff().IsBuffActivatedPermanently(BuffType::RemoveAd));
}

TEST_F(BuyingTest, TokensBuyDifferentFurnitureEachWeek) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  Saved::CurrentCafe()->PrestigeCount = 1;
  Item::AddItem({ItemType::InteriorToken, 99});
  // Asks again on every call, so products already bought or out of their week are missing. If two
  // products contain the same skin, emplace keeps the first.
  auto offers = [] {
    std::map<int, int> products;  // by the skin that they contain
    for (auto& [index, product] : DataContainer::Instance()->ShopDict)
      if (product.PriceType == ItemType::InteriorToken && product.RewardType_0 == ItemType::Skin && product.GetIsSale())
        products.emplace(product.RewardIndex_0, index);
    return products;
  };
  // Lives through all four weeks, so a skin that is offered a second time fails the insert below.
  std::set<int> bought;
  for (int week = 1; week <= 4; week++) {
    SCOPED_TRACE(week);
    auto pieces = offers();
    EXPECT_GE(pieces.size(), 3u);
    // The cell's text must also be on the screen, so some label has to show exactly the same
    // words.
    auto& timeLeft = Game.Browse(pieces.begin()->second).SaleEndTime.Get();
    EXPECT_TRUE(std::ranges::count(Scenes::FindAll<Label>(), timeLeft, &Label::Text));
    for (auto [skin, product] : pieces) {
      Game.Order(product);
      if (week == 1 && bought.empty()) Game.Shot("furniture_for_tokens");
      Game.Tap("Confirm/Buttons/Confirm");
      Game.Tap("ReceiveItem/Confirm");
      EXPECT_TRUE(bought.insert(skin).second) << skin;
    }
    // With all pieces bought, nothing is left until the restart a week later brings the next ones.
    EXPECT_TRUE(offers().empty());
    Game.Restart(7 * 24h);
  }
}

TEST_F(BuyingTest, PurchaseLimitsResetOnTheirDay) {
  Game.Begin({.Fame = 1300});  // on Monday, the second of March
  // Pays for the weekly ticket, which is ordered below.
  Item::AddItem(*Tables()->ShopDict.at(WeeklyTicket).PriceItem);
  Game.Order(ProductId::FreeGem);
  Game.Tap("ReceiveItem/Confirm");
  Game.Order(WeeklyTicket);
  Game.Tap("Confirm/Buttons/Confirm");
  Game.Tap("ReceiveItem/Confirm");
  Game.Shot("events");
  Game.PayAtStore(ProductId::Monthly1);
  Game.PayAtStore(ProductId::DailyGem);
  Game.UnpackAll();
  Game.Shot("gems");
  EXPECT_EQ(DailyGemPosts(), 1);

  // Number counts days from the first one, and Posts is the total so far. SoldOut must follow the
  // order of the list that is filtered below, because vectors are compared place by place.
  struct Day {
    int Number;
    std::vector<int> SoldOut;
    int Posts;
  };
  using namespace ProductId;
  int today = 0;
  // Day 5 is a Saturday and day 6 a Sunday, when the weekly ticket is back. Day 29 is 31 March,
  // still in the month of the purchase; by day 31, 2 April, the monthly product and the thirty
  // days are over too. Posts come with the starts of the game, not for skipped days: days 5, 6 and
  // 29 add one each.
  for (auto& day : std::vector<Day>{{0, {FreeGem, WeeklyTicket, Monthly1, DailyGem}, 1},
                                    {5, {WeeklyTicket, Monthly1, DailyGem}, 2},
                                    {6, {Monthly1, DailyGem}, 3},
                                    {29, {Monthly1, DailyGem}, 4},
                                    {31, {}, 4}}) {
    // Restart takes the time since the last visit, so the day numbers become steps of 0, 5, 1, 23
    // and 2 days.
    Game.Restart((day.Number - std::exchange(today, day.Number)) * 24h);
    std::vector<int> soldOut = {FreeGem, WeeklyTicket, Monthly1, DailyGem};
    std::erase_if(soldOut, [](int product) { return !GameLogic::Shop().GetIsSoldOut(product); });
    EXPECT_EQ(soldOut, day.SoldOut) << "day " << day.Number;
    EXPECT_EQ(DailyGemPosts(), day.Posts) << "day " << day.Number;
  }
}

TEST_F(BuyingTest, TheMonthOfDailyGemsBeginsWhenTheyAreUnpacked) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  Game.Browse(ProductId::DailyGem);
  Game.TapIn(Game.Browse(ProductId::DailyGem), "Buy");
  Game.Shot("daily_gems");
  EXPECT_FALSE(Game.IsShown("Card")) << "its page opens first";
  Game.Tap("ShopDetail/Close");

  Game.PayAtStore(ProductId::DailyGem);
  // Paid but not unpacked: 41 days pass in two steps without a single post.
  for (int day : {1, 40}) {
    Game.Restart(day * 24h);
    EXPECT_EQ(DailyGemPosts(), 0);
  }
  Game.Browse(SmallGems);
  Game.UnpackAll();
  EXPECT_EQ(DailyGemPosts(), 1);
  Game.Restart(24h);
  EXPECT_EQ(DailyGemPosts(), 2);
  EXPECT_NE(Saved::Posts()->Posts.back()->Title.find("2"), std::string::npos) << "the second day";
  // The day of unpacking is the first. One day and then 28 more lead to the thirtieth, which
  // brings the third post, and 23 hours later there is no fourth.
  for (auto [hours, posts] : {std::pair(28 * 24h, 3), {23h, 3}}) {
    Game.Restart(hours);
    EXPECT_EQ(DailyGemPosts(), posts) << "a month has thirty";
  }
}

TEST_F(BuyingTest, AStorePurchaseIsGrantedOnceWheneverTheGameIsClosed) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  int gems = Gems();
  Game.Order(SmallGems);
  // Nothing has been confirmed yet, so closing the game here must leave no purchase behind.
  Game.Restart();  // while the store asks
  EXPECT_EQ(Game.Bought(SmallGems), 0);
  Faults::Fail("Device.IsOnline");
  Game.TapIn(Game.Browse(SmallGems), "Buy");
  Game.Expect("SystemMessage", ScriptLocalization::Backend::Internet_Connection());
  Faults::Clear();
  // With the server's answer lost, the cover shows that the game asks the server before it turns
  // to the store. The fault is cleared once the cover has gone.
  Faults::Lose("GameServer.State");
  Game.TapIn(Game.Browse(SmallGems), "Buy");
  EXPECT_TRUE(ConnectionCover::IsShown()) << "the server is asked first";
  Game.RunUntil(std::not_fn(ConnectionCover::IsShown));
  Faults::Clear();

  int paid = 0;
  // Closes the game between 0 and 0.18 seconds after the press, to hit different stages of the
  // payment.
  for (int frames : {0, 1, 2, 3, 6}) {
    SCOPED_TRACE(frames);
    Game.Order(SmallGems);
    PlayScript::Press("Card/Buy");
    for (int i = 0; i < frames; i++) Program::Step(0.03);
    // The payment went through if the store still has it unconfirmed or the game has already
    // counted it. Checking both finds it on either side of the confirmation, and a pass adds at
    // most one.
    if (!Store::Unconfirmed().empty() || Game.Bought(SmallGems) > paid) paid++;
    Game.Boot();
    Game.RunUntil([] {
      Preferences::Save().Wait();  // the start waits for the disk, which is slower than these frames
      return Store::Unconfirmed().empty();
    });
    Game.ReachHome();
    // Fewer would mean a lost payment, more a payment granted twice.
    EXPECT_EQ(Game.Bought(SmallGems), paid);
  }
  // If most passes were closed before paying, the loop would have shown little about interrupted
  // purchases.
  ASSERT_GE(paid, 3);
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Shop));

  Game.Browse(SmallGems);
  Game.Tap("Shop/StorageButton");
  Game.Press("ShopStorage/ReceiveAll");
  // Restarts right after the press, so the gems must have been saved by then, and the storage must
  // not offer them again.
  Game.Restart();
  int bought = paid * Tables()->ShopDict.at(SmallGems).RewardAmount_0;
  EXPECT_EQ(Gems(), gems + bought);
  // Gems from the store are also kept in a count of their own, which has to grow by the same
  // amount.
  EXPECT_EQ(Saved::Resources()->ChargedGem, bought);
  EXPECT_TRUE(GameLogic::Shop().GetStorageProducts().empty());
}

TEST_F(BuyingTest, AFullDiskIsToldToWhoeverConfirmsAPurchaseAndNothingIsPaid) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  std::vector<std::string> answers;
  bool isToldAgain = false;
  Game.Order(SmallGems);
  {
    // The disk is full until the end of this block, and the purchase after it must work again.
    FullDisk disk;
    for (int time = 0; time < 2; time++) {
      Game.Tap("Card/Buy");
      // Read before the answer, while the window still holds this question.
      answers.push_back(ContextOf<ConfirmWindowContext>()->Contents.Get());
      Game.Tap("Confirm/Buttons/Confirm");
      Game.RunSeconds(10);  // the game itself cannot be saved, either
      // Collected over both tries: a second message after the confirmation would show up here.
      isToldAgain |= Game.IsShown("Confirm/Buttons/Confirm");
      Game.Order(SmallGems);
    }
  }
  EXPECT_EQ(answers, std::vector(2, ScriptLocalization::Backend::Device_Full_Exp()));
  EXPECT_FALSE(isToldAgain);
  EXPECT_TRUE(Store::Unconfirmed().empty());
  Game.PayAtStore(SmallGems);
  // A count of 1 also proves that the two failed tries were not counted.
  EXPECT_EQ(Game.Bought(SmallGems), 1);
}

TEST_F(BuyingTest, WhatIsUnpackedWhileTheGameLoadsIsShownOnceAtHome) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  // Prepares a guest account on the server whose shop data has the product paid for and already
  // taken out of the storage. Giving the guest up in favour of the current player lets the game
  // find this at its next start, with nothing left to unpack.
  ShopDataModel shopOfGuest;
  shopOfGuest.AddPaidProduct("payment", ProductId::Growth3);
  shopOfGuest.RemoveStorageProduct(ProductId::Growth3);
  GameServerStore server(GameServer::Folder());
  auto guest = server.AddAccount().InDate;
  server.Insert("ShopData", guest, SaveFields::Write(shopOfGuest));
  server.GiveUp(guest, GameServer::UserRow());
  // The first start must show the goods, the second must not, though the product counts as
  // received in both.
  for (bool isNew : {true, false}) {
    Game.Boot(1min);
    // Touches the screen until home appears, since the start can stop at places that wait for the
    // player.
    while (!UINavigation::ContainsWindow(WindowName::Home)) {
      Game.TouchAnywhere();
      Game.RunSeconds(0.5);
    }
    Game.RunSeconds(0.5);
    if (UINavigation::IsCurrent(WindowName::Notice)) UINavigation::Pop();  // the news come first
    Game.Shot(isNew ? "unpacked_at_home" : "nothing_unpacked");
    EXPECT_EQ(UINavigation::IsCurrent(WindowName::ReceiveItem), isNew);
    EXPECT_TRUE(GameLogic::Shop().IsPurchasedAndReceived(ProductId::Growth3));
    if (isNew) Game.Tap("ReceiveItem/Confirm");
  }
}

TEST_F(BuyingTest, TheStorageGivesEachTimedGiftAndKeepsUnknownProducts) {
  constexpr int Unknown = 999;
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto shop = Saved::Shop();
  // Barista1 is in the storage twice, so its days have to add up. Unknown stands for a product
  // that this game has no entry for.
  for (int product : {ProductId::Barista1, Unknown, ProductId::Barista1, ProductId::DailyGem}) {
    shop->AddPurchaseCount(product);
    shop->AddStorageProduct(product);
  }
  auto& coldBrew = GameLogic::GetDutchTowerLogic(1);
  int capacity = coldBrew.MaxMinute();
  coldBrew.InitializeTimer();
  // A million seconds are over 16,000 minutes, meant to fill the tower to its limit before the
  // gift raises that limit.
  coldBrew.AddTimerPassedSeconds(1'000'000);

  Game.Browse(SmallGems);
  Game.UnpackAll();
  int days = Tables()->ShopDict.at(ProductId::Barista1).RewardIndex_0;
  // The tolerance of ten seconds covers the time that runs while the gifts are unpacked.
  EXPECT_NEAR(GameLogic::Shop().GetPeriodBaristaRemainSecond(), 2 * days * 86400, 10);
  EXPECT_EQ(shop->StorageProducts, std::vector{Unknown});
  EXPECT_EQ(coldBrew.MaxMinute(), capacity + Tables()->ShopCoreRewardDict.at(CoreRewardId::DutchMinutes).Param);
  // The time that had passed stays capped at the old limit. The added minutes are room for the
  // future, not filled at once.
  EXPECT_EQ(coldBrew.ElapsedMinute(), capacity);
  // The unknown product stays in the storage but must not call for attention, as the player can do
  // nothing about it.
  EXPECT_FALSE(Game.IsShown("Shop/StorageButton/Badge"));
}

TEST_F(BuyingTest, DaysOfAPermanentBaristaBecomeGemsWithANote) {
  Game.Begin({.Fame = 10000});
  int gems = Gems();
  // Both wait in the storage and are unpacked together, so the days meet the permanent barista in
  // the same step.
  for (int product : {ProductId::Barista1, ProductId::Barista3}) Game.PayAtStore(product);
  Game.Tap("Shop/StorageButton");
  Game.Tap("ShopStorage/ReceiveAll");
  Game.Shot("unpacked_days");
  Game.Expect("ReceiveItem/Note", ScriptLocalization::UI_ReceiveItem::Owned());
  EXPECT_GT(Gems(), gems);
}

TEST_F(BuyingTest, NothingIsTakenUnlessThePlayerAgreesAndHasEnough) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  // Starts from zero gems, so the amounts below are exact.
  Saved::Resources()->SubtractGem(Gems(), ItemChangeReason::DebugTool, "");
  Game.Order(CoinHour);
  Game.Tap("Confirm/Buttons/Confirm");  // leads to the gems
  EXPECT_EQ(ContextOf<ShopWindowContext>()->SelectedMainCategory.Get(), ShopCategory::Currency);

  int price = Tables()->ShopDict.at(CoinHour).PriceAmount;
  Item::AddItem({ItemType::Gem, static_cast<double>(price)});
  Game.Order(CoinHour);
  Game.PressBack();
  EXPECT_EQ(Gems(), price);

  Game.RunSeconds(1);
  Game.Order(CoinHour);
  // The player had enough when the question opened and has one gem too few when answering. The
  // amount must be checked again at the answer, and nothing may be taken.
  Item::SubtractItem({ItemType::Gem, 1});  // while the question is open
  Game.Tap("Confirm/Buttons/Confirm");
  EXPECT_EQ(Gems(), price - 1);
  EXPECT_EQ(Game.Bought(CoinHour), 0);

  // A player with a ticket uses it instead of gems.
  Item::AddItem({ItemType::CoinTicket, 1, 1});
  // Taken before the purchase as the base for the hour of sales.
  auto coins = Saved::CurrentCafe()->Coin;
  Game.Order(CoinHour);
  Game.Tap("Confirm/Buttons/Confirm");
  EXPECT_EQ(Saved::Resources()->GetCoinTicketAmount(1), 0);
  EXPECT_EQ(Gems(), price - 1);
  auto cafe = Saved::CurrentCafe();
  // An hour has 3600 seconds; one less leaves room for rounding. The cafe goes on earning
  // meanwhile, so this is a lower limit.
  EXPECT_GE(cafe->Coin, coins + Sales::PerSecond(ItemType::Coin) * 3599);
}

TEST_F(BuyingTest, DailyGiftsAfterTheFirstComeOnlyAfterTheirAd) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  // Listens from before the first gift, so that the whole day's gifts can be compared at the end.
  Deliveries deliveries;
  EXPECT_FALSE(Game.Browse(ProductId::ManagerVisit).IsActive.Get()) << "the player knows no managers yet";
  Game.Browse(ProductId::DailyGift);
  Game.Shot("items");
  Game.Order(ProductId::DailyGift);
  Game.Tap("ReceiveItem/Confirm");

  Game.Order(ProductId::DailyGift, "AdButton/Button");
  // Leaving the ad early gives nothing and uses up none of the day's gifts.
  Game.Tap("Card/Leave without reward");
  EXPECT_EQ(Game.Bought(ProductId::DailyGift), 1);

  for (int gift = 2; gift <= Tables()->ShopDict.at(ProductId::DailyGift).BuyLimit; gift++) {
    Game.Order(ProductId::DailyGift, "AdButton/Button");
    // Starting the ad does not count yet: before the second gift the count is still 1.
    EXPECT_EQ(Game.Bought(ProductId::DailyGift), gift - 1);
    Game.WatchAd();
    Game.Tap("ReceiveItem/Confirm");
  }
  // AdPoint items are not in the list of gifts, so they are dropped before the comparison.
  std::erase_if(deliveries.Items, [](auto& item) { return item.ItemType == ItemType::AdPoint; });
  EXPECT_EQ(Names(deliveries.Items), Names(DataContainer::Instance()->GetShopDailyGiftRewards("Reward_")));
  EXPECT_TRUE(Game.Browse(ProductId::DailyGift).IsSoldOut.Get());
  Game.Shot("gifts_taken");
}

TEST_F(BuyingTest, TheVisitorIsHiredForCashOrReplacedForAnAd) {
  Game.Begin({.Fame = 1300});
  auto visits = Saved::Shop();
  int first = visits->ManagerVisitIndex;
  // Swapping the visitor needs a confirmation and then an ad, and the next visitor must be a
  // different one.
  Game.Order(ProductId::ManagerVisit, "Next");
  Game.Tap("Confirm/Buttons/Confirm");
  Game.WatchAd();
  Game.Shot("visitor");
  int visitor = visits->ManagerVisitIndex;
  EXPECT_NE(visitor, first);
  EXPECT_TRUE(Game.IsShown("Shop/ManagerVisitCell/Waiting"));

  // Read before the price is added, so an equal amount after hiring means that exactly the price
  // was taken.
  int cash = Saved::Resources()->Cash;
  // The price is asked for after the swap, as it has to be that of the visitor who is there now.
  auto price = visits->GetManagerVisitPrice();
  Item::AddItem(price);
  Game.Order(ProductId::ManagerVisit);
  Game.Expect("Confirm/Text", fmt::format("{} for  {}: is it a deal?", ManagerNameOf(visitor), price.Amount));
  Game.Shot("visitor_question");
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_EQ(Saved::Resources()->Cash, cash);
  EXPECT_TRUE(Saved::Managers()->ManagerModelDict.Has(visitor));
  // The hired manager is already saved at this point; the simulated player goes through the reveal
  // up to its result.
  SimulatedPlayer(Game, {"RevealHabit"}).PlayUntil([] {
    return UINavigation::IsCurrent(WindowName::RandomPickResult);
  });
}

TEST_F(BuyingTest, ADailyGiftWhoseAdEndsAfterMidnightDoesNotCountForTheNewDay) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  // Sets the clock to the coming midnight in UTC without running the game, so the game has not yet
  // noticed the new day.
  auto passMidnight = [] { Clock::Set(Clock::UtcNow().Midnight() + 24h, TimeSpan(0)); };
  Game.Order(ProductId::DailyGift);
  Game.Tap("ReceiveItem/Confirm");
  Game.Order(ProductId::DailyGift, "AdButton/Button");
  passMidnight();
  int cash = Saved::Resources()->Cash;
  Game.WatchAd();
  // The ad began as the second gift of the old day and still pays that gift, but the new day's
  // count stays at zero.
  EXPECT_EQ(Saved::Resources()->Cash, cash + Tables()->ShopDailyGiftRewardDict.at("Reward_2").RewardAmount);
  EXPECT_EQ(Game.Bought(ProductId::DailyGift), 0);
  Game.Tap("ReceiveItem/Confirm");

  // Without ads a click gives the gift at once. The 48 hours reach beyond the next midnight.
  GameLogic::Buff().ActivateBuff(BuffType::RemoveAd, 48 * 3600);
  auto& gift = Game.Browse(ProductId::DailyGift);
  for (int gifts : {1, 2}) {
    // Clicks on the product's own context instead of browsing to it again, which leaves the game
    // less time to notice a change of day.
    gift.OnClick();
    Game.Tap("ReceiveItem/Confirm");
    EXPECT_EQ(Game.Bought(ProductId::DailyGift), gifts);
  }
  passMidnight();
  gift.OnClick();  // before the game has noticed the new day
  Game.Tap("ReceiveItem/Confirm");
  EXPECT_EQ(Game.Bought(ProductId::DailyGift), 0);
}

TEST_F(BuyingTest, AVisitorWhoComesAtMidnightLeavesOnlyIfThePlayerAgrees) {
  Game.Begin({.Fame = 1300});
  auto visits = Saved::Shop();
  // A new day can draw the same visitor again, so days pass until the index differs. The 1.1
  // seconds after each jump let the game notice the date.
  auto passMidnight = [&] {
    for (int before = visits->ManagerVisitIndex; visits->ManagerVisitIndex == before; Game.RunSeconds(1.1))
      Clock::Set(Clock::UtcNow().Midnight() + 24h, TimeSpan(0));
    return visits->ManagerVisitIndex;
  };
  auto beginAd = [&] {
    Game.Order(ProductId::ManagerVisit, "Next");
    Game.Tap("Confirm/Buttons/Confirm");
  };

  // The question was about the visitor before midnight. Confirming it must neither start an ad nor
  // send the new one away.
  Game.Order(ProductId::ManagerVisit, "Next");
  int visitor = passMidnight();
  Game.Tap("Confirm/Buttons/Confirm");
  EXPECT_FALSE(Game.IsShown("Card/Leave without reward")) << "an ad for somebody who has gone";
  EXPECT_EQ(visits->ManagerVisitIndex, visitor);

  beginAd();
  visitor = passMidnight();
  Game.WatchAd();
  // When midnight falls into the ad, the game asks once more and names the visitor who is there
  // now. Cancel keeps this visitor.
  Game.Expect("Confirm/Text", ManagerNameOf(visitor) + " leaves, and somebody else comes in. All right?");
  Game.Tap("Confirm/Buttons/Cancel");
  EXPECT_EQ(visits->ManagerVisitIndex, visitor);

  beginAd();
  visitor = passMidnight();
  Game.WatchAd();
  Game.Tap("Confirm/Buttons/Confirm");
  // With the player's agreement the ad that was already watched is enough for the change.
  EXPECT_NE(visits->ManagerVisitIndex, visitor) << "the ad was watched for nothing";
}

TEST_F(BuyingTest, RemovingAdsDoesNotSpeedUpTheCashOffer) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  int cash = Saved::Resources()->Cash, offer = Tables()->ShopDailyGiftRewardDict.at("CashOffer").RewardAmount;
  Game.Browse(SmallGems);
  Game.Tap("Shop/CashOffer");
  Game.Tap("TempShop/Watch");
  Game.WatchAd();
  Game.Expect("TempShop/Owned", std::to_string(cash + offer));
  Game.Tap("TempShop/Close");

  // Once this is unpacked, Watch pays without an ad, as the missing WatchAd below shows.
  Game.PayAtStore(ProductId::Growth1);
  Game.UnpackAll();
  Game.Browse(SmallGems);
  Game.Tap("Shop/CashOffer");
  Game.Shot("cash_without_ads");
  // Read again, because unpacking may have brought cash of its own.
  cash = Saved::Resources()->Cash;
  Game.Tap("TempShop/Watch");
  Game.Shot("cash_pause");
  // The first press has paid, and the button is gone for a pause. After 30 seconds it works again,
  // which makes two offers in all.
  EXPECT_FALSE(Game.IsShown("TempShop/Watch"));
  EXPECT_EQ(Saved::Resources()->Cash, cash + offer);
  Game.RunSeconds(30);
  Game.Tap("TempShop/Watch");
  EXPECT_EQ(Saved::Resources()->Cash, cash + 2 * offer);
}

TEST_F(BuyingTest, ASoldOutProductCountsDownToMidnightAndIsBack) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  Game.PayAtStore(ProductId::DailyPack);
  Game.Shot("limited");
  Game.Order(ProductId::DailyPack);
  EXPECT_FALSE(Game.IsShown("Card"));
  // Reads as days, hours and minutes: no days and 14 hours 50-odd minutes to midnight, as it is
  // shortly after nine.
  EXPECT_TRUE(ContextOf<ShopDetailWindowContext>()->PurchaseButtonText.Get().starts_with("00:14:5"));

  // Two seconds before midnight; the five seconds that follow cross it with the window still open,
  // so the button has to change by itself.
  Clock::Set(Clock::UtcNow().Midnight() + 24h - 2s, TimeSpan(0));
  Game.RunSeconds(5);
  Game.Expect("ShopDetail/Contents/Buy/Label", "Buy (1/1)");
}

TEST_F(BuyingTest, AProductOfThirtyDaysIsBackAtTheHourWhenTheyEnd) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  Game.PayAtStore(ProductId::DailyGem);
  Game.UnpackAll();
  // Moves the grant back so that its thirty days end ten seconds from now. Opening the page uses
  // up some of that, which leaves a single digit of seconds below.
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = Clock::UtcNow() - 30 * 24h + 10s;
  Game.Browse(ProductId::DailyGem);
  Game.TapIn(Game.Browse(ProductId::DailyGem), "Buy");
  EXPECT_TRUE(ContextOf<ShopDetailWindowContext>()->PurchaseButtonText.Get().starts_with("00:00:00:0"));
  // Twelve seconds go past the end of the ten, while the page stays open.
  Game.RunSeconds(12);
  Game.Expect("ShopDetail/Contents/Buy/Label", "Buy (1/1)");
}

TEST_F(BuyingTest, TheSimulatedPlayerTakesThePresentsAndLeavesNoBadge) {
  Game.Begin({.Fame = FameFor(ContentType::Shop)});
  EXPECT_TRUE(Game.IsShown("Home/ShopButton/Badge"));
  SimulatedPlayer player(Game, {"ShopHabit", "PopupHabit"});
  // Bought gives a count, so this goes on until both presents have been taken at least once.
  player.PlayUntil([] { return ShopGame::Bought(ProductId::FreeGem) && ShopGame::Bought(ProductId::DailyGift); });
  // The badge is on the home screen, so the player has to return there before it can be judged.
  player.PlayToHome();
  EXPECT_FALSE(Game.IsShown("Home/ShopButton/Badge"));
  // Midnight passes while the game is running, without a restart, and the badge must still come
  // back.
  Clock::Set(Clock::UtcNow().Midnight() + 24h - 2s, TimeSpan(0));
  Game.RunSeconds(5);
  EXPECT_TRUE(Game.IsShown("Home/ShopButton/Badge")) << "there are new ones at midnight";
}

}  // namespace
