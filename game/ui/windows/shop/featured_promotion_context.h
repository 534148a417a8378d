#pragma once

// The banner of a featured product. A tap leads to it in the shop.
class ShopFeaturedBannerContext : public Context {
 public:
  Property<Picture> BannerSprite;
  Property<std::string> BannerText;

  explicit ShopFeaturedBannerContext(int shopIndex);
  void OnClick();

 private:
  int _shopIndex;
};

// The banners of the featured products that can be bought now, for the shop and the mailbox. Layout: featured_banners.
class FeaturedPromotionContext : public Context {
 public:
  Collection<ShopFeaturedBannerContext> FeaturedBanners;
  Property<bool> HasBanner;

  void Refresh();
};
