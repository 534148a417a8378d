// The texts that describe items to the player.

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/logo.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "texts/Item.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

namespace {
// The buff name is a parameter because BaristaD looks up its texts under "Barista". An item with
// Id 7 uses the "Day" text, and one with Id 0 the "Infinity" text.
std::string BuffText(const std::string& buff, const Item& item) {
  auto time = item.IsForGood() ? "Infinity" : "Day";
  return WithValue(Localization::Text(fmt::format("Item/{}/Buff/{}", buff, time)), item.Id);
}

// Names the product and, on the next line, its contents without the owned amounts. ToLongString
// leads back here for a ShopPackage, so the flattened list must not contain the package itself.
std::string PackageName(int shopIndex) {
  std::vector<std::string> names;
  for (auto& item : GameLogic::Shop().GetFlattenedRewardItemsOfShopProduct(shopIndex))
    names.push_back(item.ToLongString(false));
  return fmt::format("{}\n{}", ShopProductNameOf(shopIndex), fmt::join(names, ", "));
}
}  // namespace

std::string Item::ToString() const {
  switch (ItemType) {
    case Type::Coin:
    case Type::MouseCoin:
      return GetBigNumber().ToString();
    case Type::CoinTicket:
    case Type::MouseCoinTicket:
      // The duration and the count stay apart here, whereas GetAmountString multiplies them for
      // some types.
      return fmt::format("{}h x{}", Id, Amount);
    case Type::TimeSkipTicket:
    case Type::BaristaM:
      return fmt::format("{}m x{}", Id, Amount);
    case Type::RemoveAd:
    case Type::BaristaD:
      return fmt::format("{}d x{}", Id, Amount);
    case Type::Boost:
      // Shows only the duration of the boost, not how many there are.
      return GetBoostAmountString(Id);
    default:
      return fmt::format("{}", Amount);
  }
}

std::string Item::GetAmountString() const {
  // Comes before the choice by type, because an estimated item has a range and its Amount is still
  // 0. From 10 to 20 gives "x10~20".
  if (MaxAmount > 0) return fmt::format("x{}~{}", MinAmount, MaxAmount);
  switch (ItemType) {
    case Type::Coin:
    case Type::MouseCoin:
      return GetBigNumber().ToString();
    case Type::RemoveAd:
    case Type::BaristaD:
      // Shows the total time: 2 items of 7 days give "14d". The check for permanent items must
      // come first, as their Id of 0 would give "0d".
      return IsForGood() ? ScriptLocalization::UI_Button::Permanent() : fmt::format("{}d", Id * Amount);
    case Type::BaristaM:
      return fmt::format("{}m", Id * Amount);
    case Type::Logo:
      return "";
    default:
      return fmt::format("x{}", Amount);
  }
}

std::string Item::GetBoostAmountString(int minutes) {
  namespace Units = ScriptLocalization::Utilities;
  using namespace DateTimeUtil::Constant;
  // Uses the largest unit that fits and drops the rest: 90 minutes become 1 hour, and 1500 minutes
  // become 1 day.
  if (minutes >= MinutesPerDay) return std::to_string(minutes / MinutesPerDay) + Units::Day_Digit();
  if (minutes >= MinutesPerHour) return std::to_string(minutes / MinutesPerHour) + Units::Hour_Digit();
  return std::to_string(minutes) + Units::Minute_Digit();
}

std::string Item::GetItemName() const {
  // The enum name is part of the text keys below, so renaming a type also means renaming its
  // texts.
  auto type = EnumName(ItemType);
  switch (ItemType) {
    case Type::Manager:
      return ManagerNameOf(Id);
    case Type::BeanCard:
      return BeanNameOf(Id);
    case Type::CoinTicket:
    case Type::MouseCoinTicket:
      return Localization::Text(fmt::format("Item/{}/{}H", type, Id));
    case Type::TimeSkipTicket:
      return Localization::Text(fmt::format("Item/{}/{}M", type, Id));
    case Type::RemoveAd:
      return BuffText(type, *this);
    case Type::BaristaD:
      return BuffText("Barista", *this);
    case Type::BaristaM:
      return WithValue(ScriptLocalization::Item_Barista_Buff::Minute(), Id);
    case Type::Logo:
      return IsLogoSymbol(Id) ? ScriptLocalization::Item_Logo::Shape() : ScriptLocalization::Item_Logo::Color();
    case Type::CafePassExp:
      return WithCafe(ScriptLocalization::Item::CafePassExp(), Id);
    case Type::Boost:
      return WithValue(ScriptLocalization::Item::Boost(), GetBoostAmountString(Id));
    case Type::ShopPackage:
      return PackageName(Id);
    case Type::Skin:
      return SkinNameOf(Id);
    case Type::SeasonalProduct:
      return SeasonalProductNameOf(Id);
    case Type::SeasonalTicket:
      return Localization::Text(fmt::format("SeasonEvent/SeasonalTicket/{}", Id));
    case Type::ItemPack:
      return Localization::Text(fmt::format("Item/ItemPack/{}", Id));
    default:
      // Types without a case of their own have one name whatever their Id is.
      return Localization::Text("Item/" + type);
  }
}

std::string Item::ToLongString(bool appendAmountText) const {
  auto text = GetItemName();
  // For these, a count after the name would say nothing: a permanent item has no duration to add
  // up, and a logo is a single thing.
  bool hasNoAmount = IsForGood() || ItemType == Type::Logo;
  if (IsCoin(ItemType)) {
    // Coins are compared as big numbers, because Amount is only their mantissa. Exactly 1 coin
    // shows just the name, like a single item of another type.
    if (GetBigNumber() > BigNumber(1, 0)) text += " " + GetBigNumber().ToString();
  } else if (Amount > 1 && !hasNoAmount) {
    text += fmt::format(" x{}", Amount);
  }
  return appendAmountText ? DecorateWithRetainedAmount(ItemType, text, Id) : text;
}

// Adds a second line with the amount the player has, for tickets only. The id is passed on because
// tickets of the same type can differ in duration.
std::string Item::DecorateWithRetainedAmount(Type type, const std::string& text, int id) {
  switch (type) {
    case Type::CoinTicket:
    case Type::MouseCoinTicket:
    case Type::TimeSkipTicket:
    case Type::RoasteryTicket:
    case Type::NormalGachaTicket:
    case Type::SpecialGachaTicket:
      return fmt::format("{}\n<color=#018B52>{}: {}</color>", text, ScriptLocalization::UI::GetAmount(),
                         GetRetainedAmount(type, id));
    default:
      return text;
  }
}

// The colour tag stays open, so that it also applies to the text that follows.
std::string Item::ToWithIconString(bool hasEnoughColor) const {
  // Both barista types share one picture, so their enum names cannot be used for the sprite.
  bool isBarista = ItemType == Type::BaristaM || ItemType == Type::BaristaD;
  // The player's holdings are looked up only if the colour is wanted.
  auto color = !hasEnoughColor ? "" : HasEnough(*this) ? "<color=#00FF22>" : "<color=#D74333>";
  return fmt::format("<sprite=\"{}\" index=0>{} {}", isBarista ? "Barista" : EnumName(ItemType), color, ToString());
}
