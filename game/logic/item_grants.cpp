// Adds items to the player's save, and takes them out.
#include "game/logic/item_grants.h"

#include "game/data/data_container.h"
#include "game/data/items/known_items.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/buff_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/managers/manager_pick.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/unknown_gifts.h"

namespace {
using Resources = ResourceDataModel;

// Items that are simply counted.
struct Counter {
  // CountOwned reads the amount through this pointer, without a switch over the types.
  int Resources::* Owned;
  // SubtractItem calls this with a negative amount, so a function entered here must accept both
  // signs.
  void (Resources::*Add)(int amount);
};
// A type entered here can be granted and subtracted without a case of its own, and can be a cost
// unless CountOwned excludes it. The switches come first: a type with its own case there does not
// reach this table.
const std::map<ItemType, Counter> Counters{
    {ItemType::RoasteryTicket, {&Resources::RoasteryTicket, &Resources::AddRoasteryTicket}},
    {ItemType::NormalGachaTicket, {&Resources::NormalGachaTicket, &Resources::AddNormalGachaTicket}},
    {ItemType::SpecialGachaTicket, {&Resources::SpecialGachaTicket, &Resources::AddSpecialGachaTicket}},
    {ItemType::ManagerToken, {&Resources::ManagerToken, &Resources::AddManagerToken}},
    {ItemType::AdPoint, {&Resources::AdPoint, &Resources::AddAdPoint}},
    {ItemType::BeanPackPoint, {&Resources::BeanPackPoint, &Resources::AddBeanPackPoint}},
    {ItemType::CoinDiscountTicket, {&Resources::CoinDiscountTicket, &Resources::AddCoinDiscountTicket}},
    {ItemType::PrestigeToken, {&Resources::PrestigeToken, &Resources::AddPrestigeToken}},
    {ItemType::InteriorToken, {&Resources::InteriorToken, &Resources::AddInteriorToken}},
};

void LogUnfit(const char* operation, ItemType type) {
  Log::Error("{} cannot be used with type {}", operation, EnumName(type));
}

void ActivateBuff(BuffType type, int seconds) {
  // The values are captured by copy because the action may run long after this function has
  // returned. Gifts can arrive before the services exist.
  GameLogic::WhenReady([=] { GameLogic::Buff().ActivateBuff(type, seconds); });
}

// These are granted one at a time, because a grant ignores their amount: times, draws and packages.
bool IsGrantedOneByOne(ItemType type) {
  using enum ItemType;
  // For these types AddItem reads only the id. Three boosts of 30 minutes have to become three
  // grants of 30 minutes, or two of them would be lost.
  return type == Boost || type == RemoveAd || type == BaristaM || type == BaristaD || type == RandomManager ||
         type == ShopPackage || type == ItemPack;
}

// A barista who still works stays longer.
void HireBarista(std::chrono::seconds time) {
  // An item with no time in it leaves the timer alone.
  if (time.count()) Saved::Times()->ExtendCountDownTimer(TimeDataModel::TimerKey::Barista, time);
}

// A pack may contain packs, but one that contains itself would never end.
void OpenItemPack(int index, Item::ChangeReason reason, const std::string& detail) {
  constexpr int MaxDepth = 8;
  // Shared by all nested calls, since a pack inside a pack comes back here through AddItem. Eight
  // packs may be open at once; the ninth is logged and skipped.
  static int s_depth = 0;
  // The destructor lowers the count on every way out, including the early return and exceptions.
  // Otherwise the count would creep up until no pack opened.
  struct Opening {
    Opening() { ++s_depth; }
    ~Opening() { --s_depth; }
  } opening;
  if (s_depth > MaxDepth) {
    Log::Error("Item pack {} holds itself", index);
    return;
  }
  // Contents go through AddItem like other gifts, so a skin the player already owns is replaced
  // here too.
  for (const Item& reward : DataContainer::Instance()->ItemPackDict.at(index).RewardItems)
    Item::AddItem(reward, reason, detail);
}

// The shop's price for a piece of furniture of the player's choice.
int TokensForAPiece() {
  // The first match in the shop table sets the price. Without a match the price is 0, and so is
  // the number of tokens for a duplicate.
  for (auto& [index, product] : DataContainer::Instance()->ShopDict)
    if (product.PriceType == ItemType::InteriorToken && product.RewardType_0 == ItemType::Skin)
      return product.PriceAmount;
  return 0;
}

// The shop's price for that much of a barista's time.
Item PriceOfHelp(double minutes) {
  auto& product = DataContainer::Instance()->ShopDict.at(ProductId::HelpingPaw);
  // At a price of 20 for 60 minutes, 90 minutes are worth 30, and 50 minutes are worth 16 because
  // the fraction is dropped. The product's minutes must not be 0, as they are the divisor.
  return {product.PriceType, std::trunc(product.PriceAmount * minutes / product.RewardIndex_0)};
}

// Benefits sold for real money are replaced with about as many gems as the same money buys.
struct PaidTime {
  int GemsADay, GemsForGood;
};
constexpr PaidTime OfABarista{30, 1000}, WithoutAds{5, 500};

// The id is read as days, so only items counted in days may come here. Seven days of a barista
// give 7 * 30 = 210 gems, and two such items 420; one for good gives 1000.
Item GemsFor(const Item& item, const PaidTime& time) {
  return {ItemType::Gem, item.Amount * (item.IsForGood() ? time.GemsForGood : item.Id * time.GemsADay)};
}

// Keeps as many of the items as fit, and replaces the others.
std::vector<Item> Split(const Item& items, int fitting, const std::function<Item(const Item&)>& inPlaceOf) {
  // With 10 cards and room for 4, the result is 4 cards and the replacement for the other 6; with
  // no room it is the replacement alone. The replacement must stay last, because AddItem looks at
  // the last entry to see whether anything was replaced.
  if (items.Amount <= fitting) return {items};
  Item kept = items, others = items;
  kept.Amount = fitting;
  others.Amount -= fitting;
  return fitting > 0 ? std::vector{kept, inPlaceOf(others)} : std::vector{inPlaceOf(others)};
}

// What an item turns into with the save as it stands now. It changes nothing itself, but its
// answer can differ once the item has been granted.
std::vector<Item> WorthOfOne(const Item& item) {
  auto tokens = [](const Item& looks) { return Item(ItemType::InteriorToken, TokensForAPiece() * looks.Amount); };
  auto resources = Saved::Resources();
  auto has = [](int product) { return Saved::Shop()->IsPurchasedAndReceived(product); };
  switch (item.ItemType) {
    case ItemType::Manager:
      return Split(item, Saved::Managers()->CardsMissing(item.Id), RandomPickManager::TokensForCards);
    case ItemType::Skin:
      // A skin fits once. Three of a new one become one skin and the tokens for two.
      return Split(item, resources->SkinDict.contains(item.Id) ? 0 : 1, tokens);
    case ItemType::Logo:
      return Split(item, resources->Logos.contains(item.Id) ? 0 : 1, tokens);
    case ItemType::BaristaM:
      // The minutes of all copies are added up before the price is worked out, so the fraction is
      // dropped only once.
      return {has(ProductId::Barista3) ? PriceOfHelp(item.Amount * item.Id) : item};
    case ItemType::BaristaD:
      return {has(ProductId::Barista3) ? GemsFor(item, OfABarista) : item};
    case ItemType::RemoveAd:
      return {has(ProductId::Growth3) ? GemsFor(item, WithoutAds) : item};
    default:
      return {item};
  }
}
}  // namespace

// Changes nothing in the save, so it can be used to show a reward before it is granted.
std::vector<Item> WorthOf(const std::vector<Item>& items) {
  std::vector<Item> worth;
  for (auto& item : items) std::ranges::copy(WorthOfOne(item), std::back_inserter(worth));
  return worth;
}

std::vector<Item> GrantItems(const std::vector<Item>& items, ItemChangeReason reason) {
  std::vector<Item> granted;
  for (auto& item : items) {
    // This must come before AddItem. Afterwards a new skin would already be owned, and the result
    // would list tokens instead of the skin. Because items are handled in turn, a second copy
    // later in the list does turn into tokens.
    std::ranges::copy(WorthOfOne(item), std::back_inserter(granted));
    Item::AddItem(item, reason);
  }
  return granted;
}

Event<Item>& Item::OnItemAdded(Type type) {
  static const Static<std::map<Type, Event<Item>>> s_onItemAdded;
  // The index operator creates the event on first use, so one can subscribe before any such item
  // has been added.
  return (*s_onItemAdded)[type];
}

void Item::AddItem(const Item& item, ChangeReason reason, const std::string& detail) {
  // Checked first, so that an item this program does not know goes to the mail instead of reaching
  // the switch. No event is raised for it.
  if (!IsKnown(item)) {
    UnknownGifts::KeepInMail(RewardPayload::ConvertToRewardPayload({item}).front());
    return;
  }
  // A different type at the end means that some or all of the item was replaced. Each part is then
  // added by its own call, which ends the recursion because the kept part now fits: of 10 cards
  // with room for 4, the 4 come back unchanged. A replacement must therefore have another type
  // than the item.
  if (auto worth = WorthOfOne(item); worth.back().ItemType != item.ItemType) {
    for (auto& part : worth) AddItem(part, reason, detail);
    return;
  }
  int amount = item.Amount, id = item.Id;
  // Comes after the replacement, which needs the full amount. Each copy raises its own event.
  if (amount > 1 && IsGrantedOneByOne(item.ItemType)) {
    for (int i = 0; i < amount; i++) AddItem({item.ItemType, 1, id}, reason, detail);
    return;
  }
  switch (item.ItemType) {
    case Type::Coin:
      // Coins outgrow an int, so they are read as a BigNumber. They go to the cafe that is open
      // now.
      Saved::CurrentCafe()->AddCoin(item.GetBigNumber());
      break;
    case Type::MouseCoin:
      Saved::CurrentCafe()->AddMouseCoin(item.GetBigNumber(), true);
      break;
    case Type::Fame:
      Saved::CurrentCafe()->AddFame(amount);
      break;
    case Type::Cash:
      Saved::Resources()->AddCash(amount, reason, detail);
      break;
    case Type::Gem:
      Saved::Resources()->AddGem(id, amount, reason, detail);
      break;
    case Type::CoinTicket:
      Saved::Resources()->AddCoinTicket(id, amount, reason, detail);
      break;
    case Type::MouseCoinTicket:
      Saved::Resources()->AddMouseCoinTicket(id, amount, reason, detail);
      break;
    case Type::TimeSkipTicket:
      Saved::Resources()->AddTimeSkipTicket(id, amount);
      break;
    case Type::Logo:
      Saved::Resources()->AddLogo(id);
      break;
    case Type::Skin:
      Saved::Resources()->AddSkin(id, amount);
      break;
    case Type::Trophy:
      Saved::Resources()->AddTrophy(id);
      break;
    case Type::Manager:
      Saved::Managers()->AddManager(id, amount);
      break;
    case Type::RandomManager:
      // AddRandomManager asks the content service, which may not exist yet.
      GameLogic::WhenReady([=] { AddRandomManager(id); });
      break;
    case Type::BeanCard:
      Saved::BeanCards()->AddBeanCard(id, amount);
      break;
    case Type::CafePassExp:
      Saved::Passes()->AddCafePassExp(id, amount);
      // The experience is saved at once; only the part that needs the pass service waits.
      GameLogic::WhenReady([=] { GameLogic::Pass().EarnSpecialPackage(id); });
      break;
    case Type::SeasonalTicket:
      Saved::Seasons()->AddSeasonalTicket(id, amount);
      break;
    case Type::RemoveAd:
      // For good means no timer, so no buff is started, though the event below is still raised.
      // Otherwise the id is in days: 7 becomes 604800 seconds.
      if (!item.IsForGood()) ActivateBuff(BuffType::RemoveAd, id * DateTimeUtil::Constant::SecondsPerDay);
      break;
    case Type::Boost:
      ActivateBuff(BuffType::Boost, id * DateTimeUtil::Constant::SecondsPerMinute);
      break;
    case Type::BaristaM:
      HireBarista(std::chrono::minutes(id));
      break;
    case Type::BaristaD:
      HireBarista(std::chrono::days(id));
      break;
    case Type::ShopPackage:
      GameLogic::WhenReady([=] { GameLogic::Shop().GrantShopProduct(id); });
      break;
    case Type::ItemPack:
      OpenItemPack(id, reason, detail);
      break;
    default:
      auto counter = Counters.find(item.ItemType);
      // Returns before the event, so listeners do not hear of an item that was not added.
      if (counter == Counters.end()) {
        LogUnfit("AddItem", item.ItemType);
        return;
      }
      (*Saved::Resources().Get().*counter->second.Add)(amount);
  }
  // Listeners run after the direct changes to the save. Work handed to WhenReady may still be
  // waiting at this point.
  OnItemAdded(item.ItemType).Raise(item);
}

// Does not compare the cost with what the player has, and raises no event. HasEnough answers that
// question.
void Item::SubtractItem(const Item& item, ChangeReason reason, const std::string& detail) {
  int amount = item.Amount, id = item.Id;
  switch (item.ItemType) {
    case Type::Coin:
      Saved::CurrentCafe()->SubtractCoin(item.GetBigNumber());
      break;
    case Type::MouseCoin:
      Saved::CurrentCafe()->SubtractMouseCoin(item.GetBigNumber());
      break;
    case Type::Cash:
      Saved::Resources()->AddCash(-amount, reason, detail);
      break;
    case Type::Gem:
      Saved::Resources()->SubtractGem(amount, reason, detail);
      break;
    case Type::CoinTicket:
      Saved::Resources()->UseCoinTicket(id, amount, reason, detail);
      break;
    case Type::MouseCoinTicket:
      Saved::Resources()->UseMouseCoinTicket(id, amount, reason, detail);
      break;
    case Type::TimeSkipTicket:
      Saved::Resources()->AddTimeSkipTicket(id, -amount);
      break;
    case Type::CafePassExp:
      Saved::Passes()->AddCafePassExp(id, -amount);
      break;
    case Type::Boost:
      // Ends the boost whatever the amount and id are. It uses the service directly, so unlike
      // granting a boost it throws before Initialize.
      GameLogic::Buff().RemoveBuffData(BuffType::Boost);
      GameLogic::Buff().DeactivateBuff(BuffType::Boost);
      break;
    default:
      auto counter = Counters.find(item.ItemType);
      if (counter == Counters.end()) {
        LogUnfit("SubtractItem", item.ItemType);
        return;
      }
      (*Saved::Resources().Get().*counter->second.Add)(-amount);
  }
}

namespace {
// How much of a cost the player has; empty if the type cannot be a cost.
std::optional<int> CountOwned(const Item& cost) {
  // An empty result differs from 0: the player may own none of a valid currency, while an empty
  // one makes the callers log an error.
  auto resources = Saved::Resources();
  if (cost.ItemType == ItemType::Cash) return resources->Cash;
  if (cost.ItemType == ItemType::Gem) return resources->Gem();
  if (cost.ItemType == ItemType::BeanCard) return Saved::BeanCards()->GetBeanCardAmount(cost.Id);
  auto counter = Counters.find(cost.ItemType);
  // The discount ticket is in the table so that it can be granted and used up, but it is refused
  // as a price.
  if (counter == Counters.end() || cost.ItemType == ItemType::CoinDiscountTicket) return {};
  return *resources.Get().*counter->second.Owned;
}

// Tickets and cards are no currencies: the game does not offer to buy the missing ones.
bool IsCurrency(ItemType type) {
  using enum ItemType;
  // A list of exceptions: a new counter is treated as a currency unless it is named here.
  return type != BeanCard && type != RoasteryTicket && type != NormalGachaTicket && type != SpecialGachaTicket;
}

// Null tells the callers that the type is counted in an int. The pointer leads into the current
// cafe's save, so use it at once and do not keep it.
const BigNumber* FindCoins(ItemType type) {
  if (type == ItemType::Coin) return &Saved::CurrentCafe()->Coin;
  return type == ItemType::MouseCoin ? &Saved::CurrentCafe()->MouseCoin : nullptr;
}
}  // namespace

bool Item::HasEnough(const Item& cost) {
  if (auto coins = FindCoins(cost.ItemType)) return *coins >= cost.GetBigNumber();
  auto owned = CountOwned(cost);
  if (!owned) LogUnfit("HasEnough", cost.ItemType);
  // Having exactly the cost is enough. A type that cannot be a cost counts as not affordable.
  return owned && cost.Amount <= *owned;
}

// The missing amount: a cost of 100 with 70 owned gives 30. It is 0 or less if the player has
// enough, so ask HasEnough first.
std::optional<Item> Item::NeedItem(const Item& cost) {
  if (auto coins = FindCoins(cost.ItemType)) return Item(cost.ItemType, cost.GetBigNumber() - *coins);
  if (auto owned = CountOwned(cost); owned && IsCurrency(cost.ItemType))
    return Item(cost.ItemType, cost.Amount - *owned);
  LogUnfit("NeedItem", cost.ItemType);
  return {};
}

int Item::GetRetainedAmount(Type type, int id) {
  auto resources = Saved::Resources();
  switch (type) {
    case Type::CoinTicket:
      return resources->GetCoinTicketAmount(id);
    case Type::MouseCoinTicket:
      return resources->GetMouseCoinTicketAmount(id);
    case Type::TimeSkipTicket:
      return resources->GetTimeSkipTicketAmount(id);
    case Type::RoasteryTicket:
      return resources->RoasteryTicket;
    case Type::NormalGachaTicket:
      return resources->NormalGachaTicket;
    case Type::SpecialGachaTicket:
      return resources->SpecialGachaTicket;
    default:
      // Also the answer for types that are owned but not listed, such as gems, so 0 does not prove
      // that the player has none.
      return 0;
  }
}

void Item::AddRandomManager(int rarity) {
  std::vector<int> managers;
  for (auto& [manager, row] : DataContainer::Instance()->ManagerDict)
    if (row.Rarity == rarity) managers.push_back(manager);
  auto& owned = Saved::Managers()->ManagerModelDict;
  // A manager the player does not own has no model and counts as incomplete. With no manager of
  // this rarity the result is true, which keeps the empty list away from AnyOf below.
  bool areAllComplete = std::ranges::all_of(managers, [&](int manager) {
    auto model = owned.Find(manager);
    return model && model->IsMaxLevel();
  });
  if (areAllComplete || !GameLogic::Content().IsContentUnlocked(ContentType::Manager)) {
    GrantAlternateRewards(rarity);
    return;
  }
  auto picker = RandomPickManager::Instance();
  // The draw covers all managers of the rarity, including those at the highest level.
  picker->Listen(picker->GrantManager({picker->GetManagerReward(AnyOf(managers))}),
                 [=](const std::vector<ManagerPick>& picks) { picker->ShowManagerPickResult(picks); });
}

void Item::GrantAlternateRewards(int rarity) {
  auto reward = GetAlternateRewardForRandomManager(rarity);
  // A rarity outside 1 to 4 grants nothing and raises no event.
  if (!reward) return;
  AddItem(*reward);
  OnAlternateRewardGranted->Raise(*reward);
}

// Rarity 2, for example, gives three normal tickets. WorthOfOne does not replace tickets, so they
// are added as they are.
std::optional<Item> Item::GetAlternateRewardForRandomManager(int rarity) {
  switch (rarity) {
    case 1:
      return Item(Type::NormalGachaTicket, 1);
    case 2:
      return Item(Type::NormalGachaTicket, 3);
    case 3:
      return Item(Type::SpecialGachaTicket, 4);
    case 4:
      return Item(Type::SpecialGachaTicket, 8);
    default:
      return {};
  }
}
