#pragma once

#include "game/data/tables/shop.h"

// A banner that leads to its product.
class ShopFeaturedBannerContext : public Context {
 public:
  Property<Picture> BannerSprite;
  Property<std::string> BannerText;

  explicit ShopFeaturedBannerContext(const DataTable::Shop& product);
  void OnClick();

 private:
  int _shopIndex;
};

// The strip of featured products, in the shop and in the mailbox. Its template is featured_banners.
class FeaturedPromotionContext : public Context {
 public:
  Collection<ShopFeaturedBannerContext> FeaturedBanners;
  Property<bool> HasBanner;

  static std::vector<int> Offers();  // the products featured now
  void Refresh();                    // the owner calls it when it shows, and when the offers have changed
  void Dispose() override;
};
