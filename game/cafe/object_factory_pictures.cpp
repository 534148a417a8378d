/*
 * Looks up the pictures of the cafe by building a label and a key and asking AssetFamily for a
 * match. Nearly all getters end in one of the two Sprite helpers: one wants an exact key, the
 * other takes an index and falls back to a shared picture. GetItemTypeSprite sits above them and
 * sends an item type to the getter that fits. A picture that was not found tests false, and the
 * fallbacks here rest on that.
 */
#include "game/app/asset_family.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"

namespace ObjectFactory {
namespace {
constexpr int CommonPicture = 10000;  // of managers, logos and beans
constexpr int CommonSeasonalMenu = 120000;

// The part tells which piece of an asset's name the key is matched with, by default the name
// itself.
Picture Sprite(const std::string& label, const std::string& key, AssetKey part = AssetKey::Name) {
  return AssetFamily::Get<Picture>({label}, part, key);
}
// The one of this index, else the common one.
Picture Sprite(const std::string& label, int index, int common, AssetKey part = AssetKey::Name) {
  // For index 7 with common 10000 this tries the key "7" and then "10000". If the common one is
  // missing too, the result is empty.
  auto own = Sprite(label, std::to_string(index), part);
  return own ? own : Sprite(label, std::to_string(common), part);
}
Picture ItemSprite(const std::string& name) { return Sprite("Game/ItemSprite", name, AssetKey::AfterUnderscore); }
}  // namespace

// Types with a picture family of their own leave through the switch. The others reach the lookup
// by type name at the end.
Picture GetItemTypeSprite(ItemType type, int index) {
  switch (type) {
    case ItemType::Manager:
      return GetManagerSprite(index);
    case ItemType::BeanCard:
      return GetBeanCardSprite(index, false);
    case ItemType::ShopPackage: {
      // A product without an icon is an expected case, so the getter stays silent and a general
      // reward picture steps in.
      auto icon = GetShopProductIconSprite(index);
      return icon ? icon : GetGameSprite("UI_Post_Reward");
    }
    case ItemType::BaristaM:
    case ItemType::BaristaD:
      return ItemSprite("Barista");
    case ItemType::Skin:
      return GetSkinSprite(index);
    case ItemType::Logo:
      // Other logos get the general item picture here, not the common logo that GetLogoSprite
      // would fall back to.
      return IsLogoSymbol(index) ? GetLogoSprite(index) : ItemSprite("Logo");
    default:
      break;
  }
  // Index 0 stands for the type in general and skips the first lookup. ItemPack with index 3 tries
  // "ItemPack3", then "ItemPack".
  auto own = index ? ItemSprite(EnumName(type) + std::to_string(index)) : Picture();
  return own ? own : ItemSprite(EnumName(type));
}

Picture GetItemPackSprite(int index) { return GetItemTypeSprite(ItemType::ItemPack, index); }

// For names that must exist: a miss is logged, yet the empty picture is still returned. The
// getters that call Sprite with "Game/Sprite" themselves miss without a log.
Picture GetGameSprite(const std::string& name) {
  auto sprite = Sprite("Game/Sprite", name);
  if (!sprite) Log::Error("[ObjectFactory] There is no picture {}", name);
  return sprite;
}

Picture GetMenuSprite(int menuIndex) {
  return Sprite("MenuSprite", menuIndex, RecipeId::Espresso, AssetKey::BeforeUnderscore);
}
// Shares its label with GetMenuSprite. Only the fallback differs, so a seasonal recipe without a
// picture does not turn into an espresso.
Picture GetSeasonalMenuSprite(int recipeIndex) {
  return Sprite("MenuSprite", recipeIndex, CommonSeasonalMenu, AssetKey::BeforeUnderscore);
}
Picture GetTowerSprite(int towerIndex) {
  return Sprite("TowerSprite", towerIndex, TowerId::ShotMachine, AssetKey::BeforeUnderscore);
}
// The fallback number comes from TowerId but is looked up under the ingredient label, so it finds
// an ingredient picture.
Picture GetIngredientSprite(int ingredientIndex) {
  return Sprite("IngredientSprite", ingredientIndex, TowerId::Water, AssetKey::BeforeUnderscore);
}
Picture GetManagerSprite(int managerIndex) { return Sprite("ManagerSprite", managerIndex, CommonPicture); }
Picture GetLogoSprite(int logoIndex) { return Sprite("Logo", logoIndex, CommonPicture); }
Picture GetMasterySprite(int masteryIndex) {
  return Sprite("Mastery", masteryIndex, MasteryId::MakeOrder, AssetKey::AfterUnderscore);
}
Picture GetBeanCardSprite(int beanIndex, bool isBig) {
  return Sprite(isBig ? "BeanCardBig" : "BeanCardSmall", beanIndex, CommonPicture);
}
Picture GetBeanCardLineSprite(int rarity, bool isRoasterCard) {
  // Rarities 1 and 2 share a line: rarity 2 on a roaster card gives "BeanCardLine_Big_1_g", rarity
  // 3 on another card "BeanCardLine_Big_3".
  return Sprite("Game/Sprite",
                fmt::format("BeanCardLine_Big_{}{}", rarity == 2 ? 1 : rarity, isRoasterCard ? "_g" : ""));
}

// There is no common picture on purpose of the caller: GetItemTypeSprite needs the empty result to
// choose its own fallback.
Picture GetShopProductIconSprite(int shopIndex) { return Sprite("ShopProductIcon", std::to_string(shopIndex)); }
Picture GetShopPackageSprite(int packageIndex) { return Sprite("ShopPackage", std::to_string(packageIndex)); }
Picture GetShopPackageCardSprite(int packageIndex) { return Sprite("ShopPackageCard", std::to_string(packageIndex)); }
Picture GetFeaturedBannerSprite(int bannerIndex) { return Sprite("FeaturedBanner", std::to_string(bannerIndex)); }
Picture GetShopCoreRewardIconSprite(int coreRewardIndex) {
  return Sprite("ShopCoreReward", std::to_string(coreRewardIndex));
}
// Runs the same lookup as the getter, so the two answers cannot disagree.
bool HasShopCoreRewardIconSprite(int coreRewardIndex) {
  return static_cast<bool>(GetShopCoreRewardIconSprite(coreRewardIndex));
}

Picture GetSeasonalEventIcon(int seasonIndex) {
  return Sprite("Game/Sprite", fmt::format("UI_SeasonEvent{}", seasonIndex));
}
Picture GetSeasonalPackageIcon(int shopIndex) {
  return Sprite("Game/Sprite", fmt::format("UI_SeasonalPackage_{}", shopIndex));
}

Picture GetFameMedal(int medalIndex) { return Sprite("Game/Sprite", fmt::format("UI_Fame_{}", medalIndex)); }
Picture GetCatEmojiSprite(int emojiIndex) { return Sprite("Game/Sprite", fmt::format("CatEmoji_{}", emojiIndex)); }
Picture GetShowcaseSprite(int capacity) {
  return Sprite("Game/Sprite", fmt::format("UI_ShowcaseCapacity_{}", capacity));
}

Picture GetSkinTypeSprite(DataTable::SkinType type) { return Sprite("Game/Sprite", "SkinType_" + EnumName(type)); }
// The key uses the tower's Name from the data, not its index, so a tower renamed there needs a
// picture with the new name. An unknown tower gives an empty picture.
Picture GetTowerSkinTypeSprite(int towerIndex) {
  auto tower = DataContainer::Instance()->GetTowerData(towerIndex);
  return tower ? Sprite("Game/Sprite", "SkinType_" + tower->Name) : Picture();
}
Picture GetSkinSprite(int skinIndex) {
  if (skinIndex == 0) Log::Error("Skin index is 0");
  auto row = DataContainer::Instance()->SkinDict.Find(skinIndex);
  // The type is part of the key, so a skin without a data row cannot be looked up and gives an
  // empty picture.
  return row ? Sprite("Skin", fmt::format("{}_{}", skinIndex, EnumName(row->Type))) : Picture();
}
Picture GetDefaultSkinSprite(DataTable::SkinCategory category, DataTable::SkinType type) {
  if (category != DataTable::SkinCategory::Interior) return Sprite("Skin", "Default_" + EnumName(type));
  Log::Error("Interior skin is not supported default skin.");
  return {};
}

Picture GetSkillSprite(const Skill& skill) {
  // A TypeParam of 0 means there is no variant. With 3 the key ends in "_3" first, and the plain
  // skill type is the fallback.
  auto own =
      skill.TypeParam ? Sprite("Skill", fmt::format("{}_{}", EnumName(skill.SkillType), skill.TypeParam)) : Picture();
  return own ? own : Sprite("Skill", EnumName(skill.SkillType));
}
Picture GetTrophySprite(int trophyIndex, int imageResolution) {
  auto own = Sprite("Achievement", fmt::format("Trophy_{}_{}", trophyIndex, imageResolution));
  // The fallback has one fixed size, so a caller that asks for another resolution can still
  // receive the 128 one.
  return own ? own : Sprite("Achievement", "Trophy_10000_128");
}

Picture GetAppTypeSprite(AppType type) { return Sprite("Game/AppSprite", EnumName(type), AssetKey::AfterUnderscore); }
Picture GetContentIconSprite(ContentType type) {
  return Sprite("Game/ContentIconSprite", EnumName(type), AssetKey::AfterUnderscore);
}
Picture GetRecipeCategorySprite(const std::string& category) {
  return Sprite("RecipeCategorySprite", category, AssetKey::AfterUnderscore);
}
Picture GetGreenRecipeCategorySprite(int menuCategory) {
  return Sprite("Game/Sprite", fmt::format("UI_RecipeCategory_{}", menuCategory));
}

Picture GetPortrait(const std::string& speaker, const std::string& emotion) {
  auto own = Sprite("Portrait", speaker + "_" + emotion);
  // A speaker without this emotion shows the neutral "_None" portrait. An unknown speaker gives an
  // empty picture.
  return own ? own : Sprite("Portrait", speaker + "_None");
}
Picture GetCatBookProfile(int catIndex, int sizeIndex) {
  return Sprite("Portrait", fmt::format("{}_{}", catIndex, sizeIndex));
}
Picture GetCatBookFeedImage(const std::string& imageName) { return Sprite("Feed", imageName); }

Rgba GetRarityColor(int rarity) {
  static const std::array colors = {"#8d5947", "#848484", "#e4a743", "#70dde6"};
  // Rarity counts from 1 and the array from 0, so rarity 3 takes colors[2], "#e4a743". The parse
  // result is used directly, so each entry must stay a valid colour.
  if (rarity >= 1 && rarity <= std::ssize(colors)) return *Rgba::Parse(colors[rarity - 1]);
  Log::Error("Invalid rarity");
  return {};
}

}  // namespace ObjectFactory
