#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/items/skill.h"
#include "game/data/tables/skin.h"

// Finds the picture of a thing. If it has none of its own, the common picture of its kind is used, if there is one.
namespace ObjectFactory {

// ---- general
Picture GetGameSprite(const std::string& name);  // logs an error if it is missing
Picture GetItemTypeSprite(ItemType type, int index = 0);
Rgba GetItemTypeColor(ItemType type, int index);  // tints that picture
Picture GetItemPackSprite(int index);
Picture GetAppTypeSprite(AppType type);
Picture GetContentIconSprite(ContentType type);
Rgba GetRarityColor(int rarity);

// ---- towers and menus
Picture GetTowerSprite(int towerIndex);
Picture GetIngredientSprite(int ingredientIndex);
Picture GetMenuSprite(int menuIndex);
Picture GetRecipeCategorySprite(const std::string& category);
Picture GetGreenRecipeCategorySprite(int menuCategory);
Picture GetShowcaseSprite(int capacity);

// ---- things to collect
Picture GetFameMedal(int medalIndex);
Picture GetTrophySprite(int trophyIndex, int imageResolution = 128);
Picture GetManagerSprite(int managerIndex);
Picture GetSkillSprite(const Skill& skill);
Picture GetMasterySprite(int masteryIndex);
Picture GetBeanCardSprite(int beanIndex, bool isBig);
Picture GetBeanCardLineSprite(int rarity, bool isRoasterCard);

// ---- looks
Picture GetLogoSprite(int logoIndex);
Picture GetSkinSprite(int skinIndex);
Picture GetDefaultSkinSprite(DataTable::SkinCategory category, DataTable::SkinType type);
Picture GetSkinTypeSprite(DataTable::SkinType type);
Picture GetTowerSkinTypeSprite(int towerIndex);

// ---- the shop
Picture GetShopProductIconSprite(int shopIndex);
Picture GetShopPackageSprite(int packageIndex);
Picture GetShopPackageCardSprite(int packageIndex);
Picture GetFeaturedBannerSprite(int bannerIndex);
Picture GetShopCoreRewardIconSprite(int coreRewardIndex);
bool HasShopCoreRewardIconSprite(int coreRewardIndex);

// ---- seasons
Picture GetSeasonalEventIcon(int seasonIndex);
Picture GetSeasonalPackageIcon(int shopIndex);
Picture GetSeasonalMenuSprite(int recipeIndex);

// ---- cats and speakers
Picture GetCatEmojiSprite(int emojiIndex);
Picture GetPortrait(const std::string& speaker, const std::string& emotion);  // or the one without an emotion
Picture GetCatBookProfile(int catIndex, int sizeIndex);
Picture GetCatBookFeedImage(const std::string& imageName);

}  // namespace ObjectFactory
