/*
 * Builds the banners of featured products. Refresh replaces them all with one banner per product
 * from Offers, and a click on a banner opens that product's detail window.
 */
#include "game/ui/windows/shop/featured_promotion_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/windows/shop/passes_elsewhere.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"

FIELDS(ShopFeaturedBannerContext, BannerSprite, BannerText, OnClick)
FIELDS(FeaturedPromotionContext, FeaturedBanners, HasBanner)

ShopFeaturedBannerContext::ShopFeaturedBannerContext(const DataTable::Shop& product)
    : BannerSprite(ObjectFactory::GetFeaturedBannerSprite(product.Index)),
      BannerText(product.GetName()),
      _shopIndex(product.Index) {}

void ShopFeaturedBannerContext::OnClick() { ShopDetailWindowContext::Open(_shopIndex); }

std::vector<int> FeaturedPromotionContext::Offers() {
  int passOfHere = ProductId::GetCafePassPackageShopIndex(GameLogic::Cafe().CurrentCafeIndex());
  std::vector<int> offers;
  for (auto& [index, product] : DataContainer::Instance()->ShopDict) {
    // The pass of the current cafe is featured even without the flag in its row. Passes that
    // belong elsewhere are left out even with it.
    bool isFeatured = index == passOfHere || (product.IsFeatured && !IsPassOfElsewhere(product));
    // Being featured isn't enough: the shop must also offer the product now, and this holds for
    // the cafe's pass too.
    if (isFeatured && GameLogic::Shop().IsOffered(index)) offers.push_back(index);
  }
  return offers;
}

void FeaturedPromotionContext::Refresh() {
  // The old banners go first, or each refresh would add duplicates.
  DisposeAll(FeaturedBanners);
  for (int product : Offers())
    FeaturedBanners.Add(Make<ShopFeaturedBannerContext>(DataContainer::Instance()->ShopDict.at(product)));
  HasBanner.Set(FeaturedBanners.Count() > 0);
}

void FeaturedPromotionContext::Dispose() {
  Context::Dispose();
  DisposeAll(FeaturedBanners);
}
