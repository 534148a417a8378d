#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/items/skill.h"
#include "game/data/tables/skin.h"

class Cat;
class ChestReward;
class ExtraCat;
class IngredientTower;
class ManagerMouse;
class SpecialCat;
class VisitorCat;
class WorkerMouse;

// Makes the objects of the cafe, and finds pictures by what they stand for. What has no picture of its own gets the
// common one of its kind, else none.
namespace ObjectFactory {

// ---- on the floor
VisitorCat& CreateVisitorCat();
ExtraCat& CreateExtraCat();
SpecialCat& CreateSpecialCat(int catIndex);
WorkerMouse& CreateWorkerMouse(IngredientTower& tower, bool isInvited);
void ColorFur(SceneObject& mouse, Rgba color);
ManagerMouse* CreateManagerMouse(int managerIndex, int equippedSeatIndex);
SceneObject& CreateTowerObject(int towerIndex, SceneObject& seat);
SceneObject& CreateIngredientObject(int ingredientIndex, SceneObject& parent);
SceneObject& CreateMenuModel(int menuIndex, SceneObject& parent);
SceneObject& CreateMenuObject(int menuIndex);             // alone before the menu camera
SceneObject& CreateManagerMouseObject(int managerIndex);  // alone before the gacha camera
SceneObject* CreateEffect(const std::string& name, SceneObject* parent, vec3 position, float scale = 1);
SceneObject* CreateGamePrefab(const std::string& name, SceneObject* parent);

Timeline GetPlayableAsset(int towerIndex, const std::string& name);  // of a tower: "Work"

// ---- pictures
Picture GetItemTypeSprite(ItemType type, int index = 0);
Picture GetGameSprite(const std::string& name);  // logs a missing one
Picture GetMenuSprite(int menuIndex), GetTowerSprite(int towerIndex), GetIngredientSprite(int ingredientIndex);
Picture GetManagerSprite(int managerIndex), GetLogoSprite(int logoIndex), GetMasterySprite(int masteryIndex);
Picture GetBeanCardSprite(int beanIndex, bool isBig), GetBeanCardLineSprite(int rarity, bool isRoasterCard);
Picture GetShopProductIconSprite(int shopIndex), GetShopPackageSprite(int packageIndex),
    GetShopPackageCardSprite(int packageIndex), GetFeaturedBannerSprite(int bannerIndex),
    GetShopCoreRewardIconSprite(int coreRewardIndex);
Picture GetFameMedal(int medalIndex), GetCatEmojiSprite(int emojiIndex), GetShowcaseSprite(int capacity);
Picture GetSkinTypeSprite(DataTable::SkinType type), GetSkinSprite(int skinIndex),
    GetDefaultSkinSprite(DataTable::SkinType type);
Picture GetSkillSprite(const Skill& skill), GetTrophySprite(int trophyIndex);
Picture GetAppTypeSprite(AppType type), GetContentIconSprite(ContentType type),
    GetRecipeCategorySprite(const std::string& category);
Picture GetPortrait(const std::string& speaker, const std::string& emotion);  // or that without an emotion
Picture GetCatBookProfile(int catIndex, int sizeIndex), GetCatBookFeedImage(const std::string& imageName);

Rgba GetRarityColor(int rarity);

}  // namespace ObjectFactory
