#pragma once

#include "game/foundation/big_number.h"

ENUM(ItemType, None, Coin, Cash, MouseCoin, Manager, Fame, BeanCard, Gem, CoinTicket, MouseCoinTicket, TimeSkipTicket,
     RemoveAd, RoasteryTicket, Logo, Worker, NormalGachaTicket, SpecialGachaTicket, ManagerToken, RandomManager,
     AdPoint, CafePassExp, Boost, ShopPackage, Skin, SeasonalProduct, SeasonalTicket, Trophy, BaristaM, BaristaD,
     BeanPackPoint, CoinDiscountTicket, TipBoxSkin, PrestigeToken, InteriorToken, ItemPack)

constexpr bool IsCoin(ItemType type) { return type == ItemType::Coin || type == ItemType::MouseCoin; }

ENUM(ItemChangeReason, NotDefined, DebugTool, Dutch, TipBox, MainQuest, Roasting, SeasonalEvent, Story, Achievement,
     Attendance, Mentoring, Shop, CafePass, ChestReward, SellMenu, Worker, Tower, Logo, PhotoApp, SuddenQuest,
     BeanPackaging, Manager, Mastery, CheeseTower, Recipe, Post, Showcase, Cafe, ShortCut, OnboardingQuest, Cashier,
     Skin, Prestige, Interior, Migration)

namespace DataTable {
// An item as the cells of a table row define it.
struct Item {
  ItemType Type{};
  int Amount = 0, Id = 0;

  bool operator==(const Item&) const = default;
};
}  // namespace DataTable

// A reward or a price. The meaning of `Id` depends on the type:
// - coins, mouse coins: the exponent of the big number whose mantissa is `Amount`
// - gems: 1 for bought ones
// - tickets: hours; time skips, boosts, BaristaM: minutes; BaristaD, ad removal: days, 0 for good
// - experience and tickets of a cafe or season, collectables, packs: which one
struct Item {
  using Type = ::ItemType;
  using ChangeReason = ItemChangeReason;

  ::ItemType ItemType{};
  double Amount = 0;
  int Id = 0;
  double MinAmount = 0, MaxAmount = 0;  // only for an `EstimatedItem`

  Item() = default;
  Item(Type type, double amount, int id = 0) : ItemType(type), Amount(amount), Id(id) {}
  Item(Type type, const BigNumber& number) : Item(type, number.Mantissa, number.Exponent) {}
  Item(const std::string& type, double amount, int id);  // throws if there is no such type
  Item(const DataTable::Item& cell) : Item(cell.Type, cell.Amount, cell.Id) {}

  BigNumber GetBigNumber() const { return {Amount, Id}; }
  bool IsForGood() const { return Id == 0 && (ItemType == Type::RemoveAd || ItemType == Type::BaristaD); }
  bool operator==(const Item&) const = default;

  // Adds up items of the same type and id, in the order of their first appearance.
  static std::vector<Item> CollapseItemList(const std::vector<Item>& items);

  // ---- what the player owns. Check a cost with HasEnough before taking it.
  static void AddItem(const Item& item, ChangeReason reason = ChangeReason::NotDefined, const std::string& detail = "");
  static void SubtractItem(const Item& item, ChangeReason reason = ChangeReason::NotDefined,
                           const std::string& detail = "");
  static bool HasEnough(const Item& cost);
  static std::optional<Item> NeedItem(const Item& cost);  // the missing amount of a currency
  static int GetRetainedAmount(Type type, int id);        // of tickets
  static Event<Item>& OnItemAdded(Type type);             // after each grant

  // A random manager of that rarity, or tickets if managers are locked or all complete.
  static void AddRandomManager(int rarity);
  static void GrantAlternateRewards(int rarity);
  static std::optional<Item> GetAlternateRewardForRandomManager(int rarity);

  // ---- texts
  std::string ToString() const;         // the bare amount: 12a, 6h x2
  std::string GetAmountString() const;  // x3
  std::string GetItemName() const;
  std::string ToLongString(bool appendAmountText = true) const;     // name and amount, and how many the player has
  std::string ToWithIconString(bool hasEnoughColor = false) const;  // picture and amount; for a cost, green or red
  static std::string GetBoostAmountString(int minutes);
  static std::string DecorateWithRetainedAmount(Type type, const std::string& text, int id);
};

// A reward whose amount is not drawn yet. It adds no members, so that lists of items can hold it.
struct EstimatedItem : Item {
  EstimatedItem(Type type, double minAmount, double maxAmount, int id = 0) : Item(type, 0, id) {
    MinAmount = minAmount;
    MaxAmount = maxAmount;
  }
};
