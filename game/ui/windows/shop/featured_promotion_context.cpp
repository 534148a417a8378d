#include "game/ui/windows/shop/featured_promotion_context.h"

#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/ui_navigation.h"

FIELDS(ShopFeaturedBannerContext, BannerSprite, BannerText, OnClick)
FIELDS(FeaturedPromotionContext, FeaturedBanners, HasBanner)

ShopFeaturedBannerContext::ShopFeaturedBannerContext(int shopIndex)
    : BannerSprite(ObjectFactory::GetFeaturedBannerSprite(shopIndex)),
      BannerText(Localization::Text(fmt::format("Shop/Product/{}", shopIndex))),
      _shopIndex(shopIndex) {}

void ShopFeaturedBannerContext::OnClick() {
  Log::Info("[Shop] The banner of {} leads to the shop", _shopIndex);
  if (!UINavigation::ContainsWindow(WindowName::Phone) || !UIWindow::Get(WindowName::Shop)) return;
  UINavigation::ClosePhone();
  UINavigation::Push(WindowName::Shop);
}

void FeaturedPromotionContext::Refresh() {
  DisposeAll(FeaturedBanners);
  for (auto& [index, product] : DataContainer::Instance()->ShopDict)
    if (product.IsFeatured && product.GetIsSale() && !GameLogic::Shop().GetIsSoldOut(index))
      FeaturedBanners.Add(Make<ShopFeaturedBannerContext>(index));
  HasBanner.Set(FeaturedBanners.Count() > 0);
}
