#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/items/skill.h"
#include "game/data/tables/skin.h"

// Finds pictures by what they stand for. What has no picture of its own gets the common one of its kind, else none.
namespace ObjectFactory {

// ---- of anything
Picture GetGameSprite(const std::string& name);  // logs a missing one
Picture GetItemTypeSprite(ItemType type, int index = 0);
Picture GetItemPackSprite(int index);
Picture GetAppTypeSprite(AppType type);
Picture GetContentIconSprite(ContentType type);
Rgba GetRarityColor(int rarity);

// ---- of what the cafe makes
Picture GetTowerSprite(int towerIndex);
Picture GetIngredientSprite(int ingredientIndex);
Picture GetMenuSprite(int menuIndex);
Picture GetRecipeCategorySprite(const std::string& category);
Picture GetGreenRecipeCategorySprite(int menuCategory);
Picture GetShowcaseSprite(int capacity);

// ---- of what the player collects
Picture GetFameMedal(int medalIndex);
Picture GetTrophySprite(int trophyIndex, int imageResolution = 128);
Picture GetManagerSprite(int managerIndex);
Picture GetSkillSprite(const Skill& skill);
Picture GetMasterySprite(int masteryIndex);
Picture GetBeanCardSprite(int beanIndex, bool isBig);
Picture GetBeanCardLineSprite(int rarity, bool isRoasterCard);

// ---- of looks
Picture GetLogoSprite(int logoIndex);
Picture GetSkinSprite(int skinIndex);
Picture GetDefaultSkinSprite(DataTable::SkinCategory category, DataTable::SkinType type);
Picture GetSkinTypeSprite(DataTable::SkinType type);
Picture GetTowerSkinTypeSprite(int towerIndex);

// ---- of the shop
Picture GetShopProductIconSprite(int shopIndex);
Picture GetShopPackageSprite(int packageIndex);
Picture GetShopPackageCardSprite(int packageIndex);
Picture GetFeaturedBannerSprite(int bannerIndex);
Picture GetShopCoreRewardIconSprite(int coreRewardIndex);
bool HasShopCoreRewardIconSprite(int coreRewardIndex);

// ---- of seasons
Picture GetSeasonalEventIcon(int seasonIndex);
Picture GetSeasonalPackageIcon(int shopIndex);
Picture GetSeasonalMenuSprite(int recipeIndex);

// ---- of cats and speakers
Picture GetCatEmojiSprite(int emojiIndex);
Picture GetPortrait(const std::string& speaker, const std::string& emotion);  // or that without an emotion
Picture GetCatBookProfile(int catIndex, int sizeIndex);
Picture GetCatBookFeedImage(const std::string& imageName);

}  // namespace ObjectFactory
