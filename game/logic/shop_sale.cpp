// When the shop offers a product.

#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/sale_condition.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/skin_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"

namespace {
bool IsUnlocked(ContentType content) { return GameLogic::Content().IsContentUnlocked(content); }
bool IsBought(int product) { return GameLogic::Shop().IsPurchased(product); }

// A second copy would do nothing.
bool IsOwnedSkin(ItemType type, int index) { return type == ItemType::Skin && GameLogic::Skin().HasSkin(index); }

// A package is bought for its first item, a skin; its gems are an extra.
bool IsBoughtForOwnedSkin(const DataTable::Shop& product) {
  // Only the first reward is looked at. The same test takes the product off sale and ends its
  // promotion.
  return product.SubCategory == DataTable::ShopSubCategory::Limited &&
         IsOwnedSkin(product.RewardType_0, product.RewardIndex_0);
}

// Dice are only for drinks, and these give nothing more when the season's pass is complete.
bool AreDiceOfFinishedSeason(const DataTable::Shop& product) {
  int season = product.RewardIndex_0;
  auto& levels = RowsUnder(DataContainer::Instance()->SeasonalPassRewardDict, season);
  // The reward index is a season only for tickets, so the type is tested before the pass level is
  // asked for. With 30 reward rows, level 30 counts as finished and level 29 does not.
  return product.RewardType_0 == ItemType::SeasonalTicket &&
         GameLogic::SeasonalEvent().GetPassLevel(season) >= std::ssize(levels);
}

// Whether the player can already use the main item of a product, and has room for it.
bool IsOfUse(ItemType type) {
  // Types without a case are always of use. Prestige tokens depend on the state of the cafe and
  // not on a feature, so their product can come and go.
  switch (type) {
    case ItemType::NormalGachaTicket:
    case ItemType::SpecialGachaTicket:
      return IsUnlocked(ContentType::Manager);
    case ItemType::TimeSkipTicket:
      return IsUnlocked(ContentType::Mastery);
    case ItemType::PrestigeToken:
      return GameLogic::Cafe().CalculateExpectedPartlyPrestigeToken() > 0;
    default:
      return true;
  }
}
}  // namespace

namespace DataTable {

// Adds the date and the stock to the product's own conditions. A sold-out product without
// IsHideOnSoldOut can still be shown, but ShopLogic::Buy refuses it.
bool Shop::GetIsSale() const {
  if (!GameLogic::Shop().IsSellingNowByDate(Index)) return false;
  if (IsHideOnSoldOut && GameLogic::Shop().GetIsSoldOut(Index)) return false;
  return IsSaleConditionMet();
}

bool Shop::IsSaleConditionMet() const {
  // These conditions hold for every product. The cases below can only narrow the sale further;
  // none of them can bring back a product that fails here.
  if (!IsSale || IsBoughtForOwnedSkin(*this) || !IsOfUse(RewardType_0) || !SaleCondition::Of(Index).IsMet())
    return false;
  switch (Index) {
    // The two smaller packs disappear once Growth3 is bought, while Growth3 does not depend on
    // them.
    case ProductId::Growth1:
    case ProductId::Growth2:
      return IsUnlocked(ContentType::TipBox) && !IsBought(ProductId::Growth3);
    case ProductId::Growth3:
      return IsUnlocked(ContentType::TipBox);
    case ProductId::SocialPack:
      return GameLogic::Mentoring().GetRegisterMentorCount() > 0;
    case ProductId::AttendanceUpgrade:
      return IsUnlocked(ContentType::Attendance);
    case ProductId::CoinPromotion:
    case ProductId::CheesePromotion:
    case ProductId::AdditionalParts:
      // These are sold only while their promotion runs, so deleting the promotion also ends the
      // sale.
      return GameLogic::Shop().IsInPromotion(Index);
    case ProductId::Monthly2:
      return IsUnlocked(ContentType::Roasting);
    case ProductId::CameraPack:
      return IsUnlocked(ContentType::Photo);
    case ProductId::SpecialFacility1:
      return IsUnlocked(ContentType::Staffing);
    case ProductId::DripSkin1:
    case ProductId::Interior0:
    case ProductId::TipBox0:
      return IsUnlocked(ContentType::Interior);
    // Barista3 takes all three of these off sale once it is bought.
    case ProductId::Barista1:
    case ProductId::Barista2:
    case ProductId::HelpingPaw:
      return !IsBought(ProductId::Barista3);
    case ProductId::ManagerVisit:
      return IsUnlocked(ContentType::Manager);
    case ProductId::DeliveryService1:  // no longer sold
    case ProductId::DeliveryService2:
    case ProductId::DeliveryService3:
    case ProductId::DeliveryService4:
      return false;
    // A product without a rule of its own is judged by its category.
    default:
      return IsCategoryOnSale();
  }
}

// Most products are sold as soon as their feature is unlocked.
bool Shop::IsCategoryOnSale() const {
  // Has to come before the switch, which has no case for passes and would put them on sale at
  // once. Pass products whose index ends in 3 or more do go on to the rules below.
  if (SubCategory == ShopSubCategory::Pass && Index % 10 <= 2) return IsPassOnSale();
  // Seasonal products are decided here, whatever their subcategory is.
  if (HiddenCategory == "SeasonalEvent")
    return IsUnlocked(ContentType::SeasonalEvent) && !AreDiceOfFinishedSeason(*this);
  switch (SubCategory) {
    case ShopSubCategory::Coin:
      // Coins are offered only when there is a rate per second for them. The next case does the
      // same for the other currency.
      return Sales::PerSecond(ItemType::Coin).HasValue();
    case ShopSubCategory::MouseCoin:
      return Sales::PerSecond(ItemType::MouseCoin).HasValue();
    case ShopSubCategory::ManagerToken:
      // Tokens are sold as long as this manager still needs cards.
      return IsUnlocked(ContentType::Manager) && Saved::Managers()->CardsMissing(RewardIndex_0) > 0;
    case ShopSubCategory::Skin:
      return IsUnlocked(ContentType::Skin) && GameLogic::Skin().HasSkin(RewardIndex_0);
    case ShopSubCategory::BeanPackPoint:
      if (RewardType_0 != ItemType::BeanCard) return true;
      // A bean card is sold until the player has it. Other rewards in this subcategory were let
      // through above without a condition.
      return IsUnlocked(ContentType::BeanCard) && !Saved::BeanCards()->BeanCardModelDict.Has(RewardIndex_0);
    case ShopSubCategory::InteriorToken:
      // IsOwnedSkin is false for anything but a skin, so other rewards here need only the first
      // prestige.
      return GameLogic::Cafe().DidPrestigeAtLeastOnce() && !IsOwnedSkin(RewardType_0, RewardIndex_0);
    default:
      return true;
  }
}

// The last digit stands for the pass itself, its special reward or its support package, the hundreds for its cafe.
bool Shop::IsPassOnSale() const {
  // For index 5201, the remainder 201 gives 2 hundreds, which is cafe 3, and the last digit 1
  // picks the first case below.
  int cafe = Index % 1000 / 100 + 1;
  if (!GameLogic::Pass().IsCafePassUnlocked(cafe)) return false;
  switch (Index % 10) {
    case 1:
      return GameLogic::Pass().GetRemainCafePassSpecialRewardTime(cafe) == TimeSpan::zero() &&
             !GameLogic::Pass().HasEarnedSpecialPackage(cafe);
    case 2:
      // The support package is withdrawn at the highest level of the pass.
      return !GameLogic::Pass().IsPassMaxLevel(cafe);
    default:
      return true;
  }
}

// The product may be missing from the table, and then only the purchase counts. Owning the skin
// also ends the promotion, because IsSaleConditionMet would no longer offer the product.
bool ShopPromotion::IsDeleteConditionMet() const {
  auto product = DataContainer::Instance()->ShopDict.Find(Index);
  return IsBought(Index) || (product && IsBoughtForOwnedSkin(*product));
}
}  // namespace DataTable
