// The options on the sheets, and what each of them does.
#include "game/app/assets/pictures.h"
#include "game/app/services/ad_manager.h"
#include "game/cafe/boxes/floor_box.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/items/known_items.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "texts/UI.h"

namespace {

// The sheet for skipping a wait also reports its events as `MouseCoinSheet`.
const std::string CoinSheet = "UI:Popup:NotEnoughCoin:Hide:", MouseCoinSheet = "UI:Popup:NotEnoughMouseCoin:Hide:";

// The name of the currency is part of the term, so Coin with the key "Title" looks up
// UI/Shortcut/Coin/Title. Both currencies therefore need the same set of keys.
std::string TextOf(ItemType currency, const std::string& key) {
  return Localization::Text(fmt::format("UI/Shortcut/{}/{}", EnumName(currency), key));
}

Task<> TapAtRest(Ref<FocusableObject> thing) {
  if (!QuestGuide::IsCameraAtRest()) co_await Until(QuestGuide::IsCameraAtRest);
  // Both conditions are tested after the wait, because the thing may have gone and another window
  // may have opened while the camera was still moving.
  if (thing && UINavigation::IsCurrent(WindowName::Home)) thing->OnClickObject();  // otherwise the player has moved on
}

DutchTowerLogic& DutchTowerHere() { return GameLogic::GetDutchTowerLogic(GameLogic::Cafe().CurrentCafeIndex()); }

std::string HowFullTheDutchTowerIs() {
  namespace Texts = ScriptLocalization::UI_Shortcut_Coin_Dutch;
  auto& dutch = DutchTowerHere();
  if (dutch.IsElapsedMinuteReachedMax()) return Texts::Msg_Complete();
  return Localization::Fill(Texts::Msg_Charge(), {{LocalizeParams::Minute, std::to_string(dutch.ElapsedMinute())}});
}

std::string WhatAnAdSkips() {
  std::chrono::seconds skipped(DataContainer::Instance()->Config.ShortCutAdSkippedSecond);
  // Rounded down to full minutes, so the text does not promise more than the ad skips: 1799
  // seconds are shown as 29 minutes.
  return WithValue(ScriptLocalization::UI_Shortcut_Time_Ad::Msg1(),
                   std::chrono::floor<std::chrono::minutes>(skipped).count());
}

// None if the wait is over or never began.
std::optional<Item> PriceOfNotWaiting(SkippableContent content) {
  auto timer = TimeManager::GetCountDownTimeModelBySkippableContent(content);
  if (!timer || timer->IsTimeUp()) return {};
  // The division drops a started minute: 150 seconds are priced as 2 minutes. During the last
  // minute the conversion is asked for the price of 0 minutes.
  int minutes = timer->GetRemainSeconds() / DateTimeUtil::Constant::SecondsPerMinute;
  return Item(ItemType::Gem, TimeManager::ConvertRemainTimeToGem(minutes));
}

void SkipTimeWithGems(SkippableContent content, const Action& onTimeSkip) {
  UINavigation::Pop();
  // The price is worked out again at the tap, as the wait went on while the sheet was open. It can
  // differ from the one on the button, and nothing is paid if the wait has ended by now.
  auto price = PriceOfNotWaiting(content);
  if (!price) return;
  if (!ContextControl::TryPay(*price, ItemChangeReason::ShortCut)) return;
  // Comes after the payment, so a player who cannot pay keeps the running timer and onTimeSkip is
  // not called.
  TimeManager::CompleteTimer(content);
  if (onTimeSkip) onTimeSkip();
}

}  // namespace

// ---- the three sheets

void ShortCutWindowContext::BeginSheet(const std::string& title, const std::string& description,
                                       const Picture& headerImage) {
  Title.Set(title);
  Description.Set(description);
  HeaderImage.Set(headerImage);
  // The same window serves all the sheets, so the options of the last one have to go before new
  // ones are added.
  DisposeAll(Cells);
  // The popup may still be marked as open from the last time, and would then cover the new
  // options.
  IsMultiCountUsePopupActive.Set(false);
}

void ShortCutWindowContext::FillCoinSheet() {
  constexpr auto Coin = ItemType::Coin;
  BeginSheet(TextOf(Coin, "Title"), TextOf(Coin, "Msg"), ObjectFactory::GetItemTypeSprite(Coin));
  // With no cells SetShortcut returns false, and Open does not show the window.
  if (!GameLogic::Cafe().HasIncome(Coin)) return;
  AddDutchTower(CoinSheet);
  AddBox(ContentType::TipBox, "UI_TipBox", "UI/Shortcut/Coin/Tipbox/", CoinSheet + "2");
  AddBox(ContentType::SpeedBoostBox, "UI_SpeedBoostBox", "UI/Shortcut/Coin/SpeedBoostBox/", CoinSheet + "6");
  AddIncomeAd(Coin, CoinSheet);
  AddIncomeTicketsOrShop(Coin, CoinSheet);
  // The order of the calls is the order of the cells. Within this list the order is a preference:
  // if Growth1 is already bought and Growth2 is on sale, only Growth2 is offered.
  AddOffer(Coin, {ProductId::Growth1, ProductId::Growth2, ProductId::Growth3}, CoinSheet);
}

void ShortCutWindowContext::FillMouseCoinSheet() {
  constexpr auto MouseCoin = ItemType::MouseCoin;
  BeginSheet(TextOf(MouseCoin, "Title"), TextOf(MouseCoin, "Msg"), ObjectFactory::GetItemTypeSprite(MouseCoin));
  if (!GameLogic::Cafe().HasIncome(MouseCoin)) return;
  AddDutchTower(MouseCoinSheet);
  AddBox(ContentType::Cheese, "UI_Cheese", "UI/Shortcut/MouseCoin/CheeseBox/", MouseCoinSheet + "2");
  AddIncomeAd(MouseCoin, MouseCoinSheet);
  AddIncomeTicketsOrShop(MouseCoin, MouseCoinSheet);
  AddOffer(MouseCoin,
           {ProductId::GetCafePassPackageShopIndex(GameLogic::Cafe().CurrentCafeIndex()), ProductId::SocialPack,
            ProductId::DailyPack},
           MouseCoinSheet);
}

void ShortCutWindowContext::SetTimeSkipShortCut(SkippableContent content, const std::string& title,
                                                const Picture& headerImage, Action onTimeSkip) {
  // The caller's title takes the place of the description, and the title itself stays empty and
  // hidden.
  BeginSheet("", title, headerImage);
  IsTitleActive.Set(false);
  auto price = PriceOfNotWaiting(content);
  // Without a running wait there is nothing to skip, so no option is added.
  if (!price) return;
  Add({.Icon = ObjectFactory::GetItemTypeSprite(ItemType::Gem),
       .Title = ScriptLocalization::UI_Shortcut_Time_Gem::Title(),
       .Description = ScriptLocalization::UI_Shortcut_Time_Gem::Msg(),
       .ButtonText = price->ToWithIconString(true),
       .OnClick = [=] { SkipTimeWithGems(content, onTimeSkip); }});

  // The actions copy what they use, since they run long after this method has returned.
  auto watch = [=, this] { StartRoutine(SkipTimeAfterAd(content, onTimeSkip)); };
  AddAd(ScriptLocalization::UI_Shortcut_Time_Ad::Title(), WhatAnAdSkips(),
        Saved::Resources()->TimeSkipShortcutAdWatchedCount, watch, MouseCoinSheet);

  // AddTickets passes the size first and the amount second. The size of a time ticket is its
  // length in minutes.
  auto use = [=, this](int minutes, int amount) {
    StartRoutine(SkipTimeWithTickets(content, minutes, amount, onTimeSkip));
  };
  AddTickets(ItemType::TimeSkipTicket, TimeSkipTicketMinutes, use, MouseCoinSheet);
}

void ShortCutWindowContext::Add(ShortCut way) { Cells.Add(Make<ShortCutCellContext>(std::move(way))); }

// ---- rewards on the floor

void ShortCutWindowContext::AddDutchTower(const std::string& sheet) {
  // The tower is checked first, so the logic of the current cafe is not asked about a tower that
  // does not exist.
  if (!Tower::GetAnyTower(TowerId::Dutch) || !DutchTowerHere().IsCollectable()) return;
  Add({.Icon = ObjectFactory::GetAppTypeSprite(AppType::OfflineReward),
       .Title = ScriptLocalization::UI_Shortcut_Coin_Dutch::Title(),
       .Description = HowFullTheDutchTowerIs(),
       .OnClick = [this] { TapOnFloor(Tower::GetAnyTower(TowerId::Dutch)); },
       .DesignEvent = sheet + "1"});
  // A weak pointer, so that the clock in OnShowing finds nothing to update once the cells have
  // been disposed of and released.
  _dutchTower = Cells.All().back();
}

// What tickets bring changes with each boost.
void ShortCutWindowContext::OnShowing() {
  // These are the values that the texts refreshed below are made from: how full the tower is, and
  // the income of each currency.
  auto look = [] {
    return std::tuple(HowFullTheDutchTowerIs(), Sales::PerSecond(ItemType::Coin),
                      Sales::PerSecond(ItemType::MouseCoin));
  };
  // Kept in _clock so that OnHiding can stop this routine alone. An ad or ticket routine started
  // from the sheet has to run on after the sheet has closed.
  _clock = RenewByClock(*this, look, [this] {
    if (auto cell = _dutchTower.lock()) cell->Description.Set(HowFullTheDutchTowerIs());
    ShortCutMultiCountUse.Get()->RefreshTexts();
  });
}

void ShortCutWindowContext::AddBox(ContentType box, const std::string& sprite, const std::string& terms,
                                   const std::string& designEvent) {
  if (auto thing = FloorBox::Of(box); !thing || !thing->IsFull) return;
  Add({.Icon = ObjectFactory::GetGameSprite(sprite),
       .Title = Localization::Text(terms + "Title"),
       .Description = Localization::Text(terms + "Msg"),
       .OnClick = [this, box] { TapOnFloor(FloorBox::Of(box)); },
       .DesignEvent = designEvent});
}

void ShortCutWindowContext::TapOnFloor(FocusableObject* thing) {
  UINavigation::ClosePhone();
  if (UINavigation::ContainsWindow(WindowName::Home)) UINavigation::PopUntil(WindowName::Home);
  // When Home is on the stack, PopUntil has already closed the sheet. This covers the case in
  // which it is not, where the sheet would otherwise stay open.
  if (UINavigation::IsCurrent(WindowName::ShortCut)) UINavigation::Pop();
  StartRoutine("TapOnFloor", TapAtRest(Ref(thing)));
}

// ---- ads

void ShortCutWindowContext::AddAd(const std::string& title, const std::string& text, int watched, Action watch,
                                  const std::string& sheet) {
  int limit = DataContainer::Instance()->Config.CoinShortCutDailyAdWatchableCount;
  // At the limit the option is left out. Below it the title shows what remains: with a limit of 5
  // and 2 ads watched it ends in (3/5).
  if (watched >= limit) return;
  auto closeAndWatch = [watch] {
    // Closing the sheet first means that a second tap fails the check in OnClickButton, so the ad
    // is started only once.
    UINavigation::Pop();
    watch();
  };
  Add({.Icon = ObjectFactory::GetGameSprite("UI_Ad"),
       .Title = fmt::format("{} ({}/{})", title, limit - watched, limit),
       .Description = text,
       .ButtonText = ScriptLocalization::UI_Shortcut_Button::Ad(),
       .ButtonColor = ShortCut::White,
       .IsAdButton = true,
       .OnClick = closeAndWatch,
       .DesignEvent = sheet + "3"});
}

void ShortCutWindowContext::AddIncomeAd(ItemType currency, const std::string& sheet) {
  // Coins, cheese and time skips each have a count of their own, but AddAd compares all of them
  // with the same limit.
  int watched = currency == ItemType::Coin ? Saved::Resources()->CoinShortcutAdWatchedCount
                                           : Saved::Resources()->MouseCoinShortcutAdWatchedCount;
  auto watch = [=, this] { StartRoutine(GrantIncomeAfterAd(currency)); };
  AddAd(TextOf(currency, "Ad/Title"), TextOf(currency, "Ad/Msg"), watched, watch, sheet);
}

Task<> ShortCutWindowContext::GrantIncomeAfterAd(ItemType currency) {
  bool isCoin = currency == ItemType::Coin;
  auto place = isCoin ? AdEntryPoint::ShortCutCoin : AdEntryPoint::ShortCutCheese;
  // Without a reported success there is no reward, and the ad does not count towards the limit.
  if (!co_await AdManager::Instance()->ShowRewardAd(place)) co_return;
  auto income = GameLogic::Cafe().YieldPerSecond(currency);
  // The bonus is a number of seconds of income: at 50 per second, a bonus of 600 gives 30000. The
  // income is read after the ad, so the reward follows what the cafe yields at that moment.
  Item reward(currency, income * DataContainer::Instance()->Config.ShortCutAdBonus);
  Item::AddItem(reward, ItemChangeReason::ShortCut);
  if (isCoin)
    Saved::Resources()->AddCoinShortcutAdWatchedCount(1);
  else
    Saved::Resources()->AddMouseCoinShortcutAdWatchedCount(1);
  CollectEffect::ExecuteEffect(reward);
}

Task<> ShortCutWindowContext::SkipTimeAfterAd(SkippableContent content, Action onTimeSkip) {
  // Asked before the ad, so that the player does not watch one for a wait that ended in the
  // meantime.
  if (!PriceOfNotWaiting(content)) co_return;
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::ShortCutTime)) co_return;
  TimeManager::SkipTimer(content, DataContainer::Instance()->Config.ShortCutAdSkippedSecond);
  Saved::Resources()->AddTimeSkipShortcutAdWatchedCount(1);
  if (onTimeSkip) onTimeSkip();
}

// ---- tickets

// A single ticket is used at once. With several, the player chooses how many. False: the player has none.
bool ShortCutWindowContext::AddTickets(ItemType type, std::span<const int> sizes,
                                       const std::function<void(int size, int amount)>& use, const std::string& sheet) {
  // The sheet can already hold other options, so the result compares with this number instead of
  // testing for an empty list.
  int cellsBefore = Cells.Count();
  for (int size : sizes) {
    int held = Item::GetRetainedAmount(type, size);
    if (held < 1) continue;
    auto choose = [=, this] {
      // Counts again at the tap, as the number held may have changed since the cell was made. The
      // description keeps the number from that time.
      if (Item::GetRetainedAmount(type, size) < 2) {
        UINavigation::Pop();
        use(size, 1);
        return;
      }
      // The size is bound here, so the popup only has to supply the amount: with size 30 and a
      // choice of 2 it ends in use(30, 2). The sheet stays open underneath until PressUseButton
      // closes it.
      ShortCutMultiCountUse.Get()->SetContext(type, size, std::bind_front(use, size));
      IsMultiCountUsePopupActive.Set(true);
    };
    Add({.Icon = ObjectFactory::GetItemTypeSprite(type, size),
         .Title = Item(type, 1, size).GetItemName(),
         .Description = WithValue(ScriptLocalization::UI_Shortcut::TicketCount(), held),
         .ButtonText = ScriptLocalization::UI_Shortcut_Button::Use(),
         .ButtonColor = ShortCut::Blue,
         .OnClick = choose,
         .DesignEvent = sheet + "4"});
  }
  return Cells.Count() > cellsBefore;
}

void ShortCutWindowContext::AddIncomeTicketsOrShop(ItemType currency, const std::string& sheet) {
  if (!Sales::PerSecond(currency).HasValue()) return;  // they would pay nothing
  auto ticket = currency == ItemType::Coin ? ItemType::CoinTicket : ItemType::MouseCoinTicket;
  auto cash = [ticket](int hours, int amount) {
    // The callback gets the size first, while Item takes the amount first. Two tickets of 4 hours
    // arrive as (4, 2) and are subtracted as Item(ticket, 2, 4).
    Item::SubtractItem(Item(ticket, amount, hours), ItemChangeReason::ShortCut);
  };
  // AddTickets runs first and adds a cell for each size the player holds. Only a player without
  // tickets, and with the shop open, goes on to the option below.
  if (AddTickets(ticket, CoinTicketHours, cash, sheet) || !GameLogic::Shop().IsOpen()) return;
  auto go = [] {
    // The sheet closes before the shop opens, so that leaving the shop does not lead back to it.
    UINavigation::Pop();
    ShopWindowContext::Open(ShopCategory::Item);
  };
  Add({.Icon = ObjectFactory::GetItemTypeSprite(ticket),
       .Title = TextOf(currency, "Purchase/Title"),
       .Description = TextOf(currency, "Purchase/Msg"),
       .OnClick = go,
       .DesignEvent = sheet + "5"});
}

Task<> ShortCutWindowContext::SkipTimeWithTickets(SkippableContent content, int minutes, int amount,
                                                  Action onTimeSkip) {
  // The parameters are copies held by the coroutine, so they are still valid when it resumes after
  // the wait, even if the cell that started it is gone.
  bool isSkipped = co_await Saved::Resources()->UseTimeSkipTicket(content, minutes, amount);
  if (isSkipped && onTimeSkip) onTimeSkip();
}

// ---- the first of these products that can still be had

void ShortCutWindowContext::AddOffer(ItemType currency, const std::vector<int>& products, const std::string& sheet) {
  auto offer = std::ranges::find_if(
      products, [](int index) { return GameLogic::Shop().GetIsSale(index) && !GameLogic::Shop().IsPurchased(index); });
  if (offer == products.end() || !GameLogic::Shop().IsOpen()) return;
  // Copies the index itself, because the iterator points into a list that the caller made only for
  // this call.
  auto go = [index = *offer] {
    UINavigation::Pop();
    ShopDetailWindowContext::Open(index);
  };
  Add({.Icon = ObjectFactory::GetShopProductIconSprite(*offer),
       .Title = DataContainer::Instance()->ShopDict.at(*offer).GetName(),
       .Description = TextOf(currency, "IAP/Msg"),
       .OnClick = go,
       .DesignEvent = sheet + "6"});
}
