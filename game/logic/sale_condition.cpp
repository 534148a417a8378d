/*
 * Maps a product to the one thing the player must have before it is sold, and checks that against
 * the current state of the game. Of builds the condition from the product number, and IsMet reads
 * it later. The meaning of Index and Cafe depends on the kind, so a new kind needs a case in IsMet
 * as well as a product that uses it.
 */
#include "game/logic/sale_condition.h"

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace {
// A product that is not in the shop table counts as not paid in beans.
bool IsPaidInBeans(int product) {
  auto row = DataContainer::Instance()->ShopDict.Find(product);
  return row && row->SubCategory == DataTable::ShopSubCategory::BeanPackPoint;
}
}  // namespace

SaleCondition SaleCondition::Of(int product) {
  // Comes before the switch, so for a product paid in beans this condition wins over one listed
  // below.
  if (IsPaidInBeans(product)) return {Feature, static_cast<int>(ContentType::Roasting)};
  switch (product) {
    case ProductId::Mascot:
    case ProductId::NewYear2025:
    case ProductId::LunarTypeA:
    case ProductId::LunarTypeB:
    case ProductId::DressingUpBox:
    case ProductId::BlossomPicnic:
      // The amount of fame goes into Index and the cafe, here 1, into Cafe. IsMet hands them over
      // in the opposite order.
      return {Fame, DataContainer::Instance()->Config.SkinPromotionRequireFame, 1};
    case ProductId::DripSkin0:
      return {Feature, static_cast<int>(ContentType::Interior)};
    case ProductId::Interior0:
      return {Renovation};
    case ProductId::DripSkin1:
      return {Tower, TowerId::Drip, 2};
    case ProductId::TipBox0:
      return {Tower, ProductId::TipBox0Tower, ProductId::TipBox0Cafe};
    case ProductId::Mascot2:
      return {Skin, SkinId::HardHats};
    default:
      // Products without a case get the kind Nothing, which is always met.
      return {};
  }
}

bool SaleCondition::IsMet() const {
  switch (Type) {
    case Nothing:
      return true;
    case Fame:
      return GameLogic::Cafe().IsFameReached(Cafe, Index);
    case Feature:
      return GameLogic::Content().IsContentUnlocked(static_cast<ContentType>(Index));
    case Renovation:
      return GameLogic::Cafe().DidPrestigeAtLeastOnce();
    case Tower:
      return Saved::Towers()->HasTower(Index, Cafe);
    case Skin:
      return GameLogic::Skin().HasSkin(Index);
  }
  // Reached only if Type holds a value outside the list above; such a condition is never met.
  return false;
}
