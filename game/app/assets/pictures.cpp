/*
 * Finds pictures by building a key from an index, a name or an enum value and looking it up in the
 * shared or the cafe reference container. A missing key reads as an empty Picture, so many lookups
 * here try a second, common key before they give up. Managers, cats, speakers and one product can
 * also have a portrait that does not come from the containers, and it is tried first.
 * GetItemTypeSprite sits on top: it sends some item types to their own lookup and finds the others
 * by the name of the type.
 */
#include "game/app/assets/pictures.h"

#include "game/app/assets/reference_containers.h"
#include "game/cafe/looks/portraits.h"
#include "game/data/data_container.h"
#include "game/data/tables/logo.h"
#include "game/data/tables/product_id.h"

namespace ObjectFactory {
namespace {
constexpr int CommonPicture = 10000;  // of managers, logos and beans
constexpr int CommonSeasonalMenu = 120000;

// The first call may load every shared asset and wait for it, because Instance fills the container
// if that has not been done yet.
GameReferenceContainer& Shared() { return GameReferenceContainer::Instance(); }
CafeReferenceContainer& OfCafe() { return CafeReferenceContainer::Instance(); }

// Goes by whether the key is there. If the common picture is missing too, the result is empty and
// nothing is logged: logo 7 without an asset gives 10000, and without that one an empty Picture.
Picture OwnOrCommon(const ReferenceDict<int, Picture>& pictures, int index, int common) {
  return pictures.Get(pictures.contains(index) ? index : common);
}
Picture ItemSprite(const std::string& name) { return Shared().SpriteItemTypeDict.Get(name); }

// Types without a case are looked up by type name and index, then by type name alone. With index 3
// a type named Coin tries "Coin3", then "Coin"; index 0 goes straight to "Coin".
Picture FindItemTypeSprite(ItemType type, int index) {
  switch (type) {
    case ItemType::Manager:
      return GetManagerSprite(index);
    case ItemType::BeanCard:
      return GetBeanCardSprite(index, false);
    case ItemType::ShopPackage: {
      // The icon lookup has no common picture and returns an empty one for an unknown product, so
      // the fallback has to be here.
      auto icon = GetShopProductIconSprite(index);
      return icon ? icon : GetGameSprite("UI_Post_Reward");
    }
    // Both types share one picture, whatever the index.
    case ItemType::BaristaM:
    case ItemType::BaristaD:
      return ItemSprite("Barista");
    case ItemType::Skin:
      return GetSkinSprite(index);
    case ItemType::Logo:
      return IsLogoSymbol(index) ? GetLogoSprite(index) : ItemSprite("Logo");
    default:
      break;
  }
  auto own = index ? ItemSprite(EnumName(type) + std::to_string(index)) : Picture();
  return own ? own : ItemSprite(EnumName(type));
}
}  // namespace

Picture GetItemTypeSprite(ItemType type, int index) {
  auto sprite = FindItemTypeSprite(type, index);
  // The error is only logged. Callers still get the empty picture and have to cope with it.
  if (!sprite) Log::Error("[ObjectFactory] There is no picture of the item {} {}", EnumName(type), index);
  return sprite;
}

// Colours for signs are shown as a blot of paint in that colour. Symbols have colours of their own.
Rgba GetItemTypeColor(ItemType type, int index) {
  // The default colour is returned for types other than logos, for logos without a row and for
  // colour codes that cannot be parsed.
  auto row = type == ItemType::Logo ? DataContainer::Instance()->LogoDict.Find(index) : nullptr;
  return row ? Rgba::Parse(row->ColorCode).value_or(Rgba{}) : Rgba{};
}

Picture GetItemPackSprite(int index) { return GetItemTypeSprite(ItemType::ItemPack, index); }

Picture GetGameSprite(const std::string& name) {
  auto sprite = Shared().GameSpriteDict.Get(name);
  if (!sprite) Log::Error("[ObjectFactory] There is no picture {}", name);
  return sprite;
}

Picture GetMenuSprite(int menuIndex) { return OwnOrCommon(Shared().SpriteMenuDict, menuIndex, RecipeId::Espresso); }
// Reads the same dictionary as GetMenuSprite, but falls back to the common seasonal menu instead
// of the espresso.
Picture GetSeasonalMenuSprite(int recipeIndex) {
  return OwnOrCommon(Shared().SpriteMenuDict, recipeIndex, CommonSeasonalMenu);
}
Picture GetTowerSprite(int towerIndex) {
  return OwnOrCommon(OfCafe().SpriteTowerDict, towerIndex, TowerId::ShotMachine);
}
Picture GetIngredientSprite(int ingredientIndex) {
  return OwnOrCommon(OfCafe().SpriteIngredientDict, ingredientIndex, TowerId::Water);
}
Picture GetManagerSprite(int managerIndex) {
  if (auto portrait = PortraitOfManager(managerIndex)) return portrait;
  return OwnOrCommon(Shared().SpriteManagerDict, managerIndex, CommonPicture);
}
Picture GetLogoSprite(int logoIndex) { return OwnOrCommon(Shared().SpriteLogoDict, logoIndex, CommonPicture); }
Picture GetMasterySprite(int masteryIndex) {
  return OwnOrCommon(Shared().SpriteMasteryDict, masteryIndex, MasteryId::MakeOrder);
}
Picture GetBeanCardSprite(int beanIndex, bool isBig) {
  // Both branches are dictionaries of the same type, so the choice is a reference and no
  // dictionary is copied.
  return OwnOrCommon(isBig ? Shared().SpriteBigBeanCardDict : Shared().SpriteSmallBeanCardDict, beanIndex,
                     CommonPicture);
}
Picture GetBeanCardLineSprite(int rarity, bool isRoasterCard) {
  // Rarity 2 shares the line of rarity 1: rarity 2 for a roaster card gives
  // "BeanCardLine_Big_1_g", rarity 3 for another card "BeanCardLine_Big_3".
  return Shared().GameSpriteDict.Get(
      fmt::format("BeanCardLine_Big_{}{}", rarity == 2 ? 1 : rarity, isRoasterCard ? "_g" : ""));
}

namespace {
// One product has no entry of its own to look up here: it shows the same portrait as icon,
// package, card and banner.
Picture ProductSprite(const ReferenceDict<int, Picture>& pictures, int product) {
  return product == ProductId::SpecialFacility1 ? PortraitOfCheeseTruck() : pictures.Get(product);
}
}  // namespace
Picture GetShopProductIconSprite(int shopIndex) { return ProductSprite(Shared().SpriteShopProductIconDict, shopIndex); }
Picture GetShopPackageSprite(int packageIndex) { return ProductSprite(Shared().SpriteShopPackageDict, packageIndex); }
Picture GetShopPackageCardSprite(int packageIndex) {
  return ProductSprite(Shared().SpriteShopPackageCardDict, packageIndex);
}
Picture GetFeaturedBannerSprite(int bannerIndex) {
  return ProductSprite(Shared().SpriteFeaturedBannerDict, bannerIndex);
}
Picture GetShopCoreRewardIconSprite(int coreRewardIndex) {
  return Shared().SpriteShopCoreRewardDict.Get(coreRewardIndex);
}
bool HasShopCoreRewardIconSprite(int coreRewardIndex) {
  return static_cast<bool>(GetShopCoreRewardIconSprite(coreRewardIndex));
}

// Unlike GetGameSprite, this and the similar lookups below read the dictionary directly, so a
// missing picture comes back empty without an error in the log.
Picture GetSeasonalEventIcon(int seasonIndex) {
  return Shared().GameSpriteDict.Get(fmt::format("UI_SeasonEvent{}", seasonIndex));
}
Picture GetSeasonalPackageIcon(int shopIndex) {
  return Shared().GameSpriteDict.Get(fmt::format("UI_SeasonalPackage_{}", shopIndex));
}

Picture GetFameMedal(int medalIndex) { return Shared().GameSpriteDict.Get(fmt::format("UI_Fame_{}", medalIndex)); }
Picture GetCatEmojiSprite(int emojiIndex) {
  return Shared().GameSpriteDict.Get(fmt::format("CatEmoji_{}", emojiIndex));
}
Picture GetShowcaseSprite(int capacity) {
  return Shared().GameSpriteDict.Get(fmt::format("UI_ShowcaseCapacity_{}", capacity));
}

Picture GetSkinTypeSprite(DataTable::SkinType type) {
  return Shared().GameSpriteDict.Get("SkinType_" + EnumName(type));
}
Picture GetTowerSkinTypeSprite(int towerIndex) {
  auto tower = DataContainer::Instance()->GetTowerData(towerIndex);
  return tower ? Shared().GameSpriteDict.Get("SkinType_" + tower->Name) : Picture();
}
Picture GetSkinSprite(int skinIndex) {
  if (skinIndex == 0) Log::Error("Skin index is 0");
  auto row = DataContainer::Instance()->SkinDict.Find(skinIndex);
  // The type in the key comes from the skin's row, so changing it in the table also changes which
  // asset is looked for. A skin without a row gives an empty picture.
  return row ? Shared().SpriteSkinDict.Get(fmt::format("{}_{}", skinIndex, EnumName(row->Type))) : Picture();
}
Picture GetDefaultSkinSprite(DataTable::SkinCategory, DataTable::SkinType type) {
  return Shared().SpriteSkinDict.Get("Default_" + EnumName(type));
}

// A skill with a TypeParam first looks for a picture of that variant, such as the type's name
// followed by "_2", and then for the one of the type alone.
Picture GetSkillSprite(const Skill& skill) {
  auto own = skill.TypeParam
                 ? Shared().SpriteSkillDict.Get(fmt::format("{}_{}", EnumName(skill.SkillType), skill.TypeParam))
                 : Picture();
  return own ? own : Shared().SpriteSkillDict.Get(EnumName(skill.SkillType));
}
Picture GetTrophySprite(int trophyIndex, int imageResolution) {
  auto own = Shared().SpriteAchievementDict.Get(fmt::format("Trophy_{}_{}", trophyIndex, imageResolution));
  // The common trophy is the one of 128, whatever resolution was asked for.
  return own ? own : Shared().SpriteAchievementDict.Get("Trophy_10000_128");
}

// The key is the name of the enum value, so renaming a value means renaming its asset as well.
Picture GetAppTypeSprite(AppType type) { return Shared().SpriteAppTypeDict.Get(EnumName(type)); }
Picture GetContentIconSprite(ContentType type) { return Shared().SpriteContentIconDict.Get(EnumName(type)); }
Picture GetRecipeCategorySprite(const std::string& category) { return Shared().SpriteRecipeCategoryDict.Get(category); }
Picture GetGreenRecipeCategorySprite(int menuCategory) {
  return Shared().GameSpriteDict.Get(fmt::format("UI_RecipeCategory_{}", menuCategory));
}

Picture GetPortrait(const std::string& speaker, const std::string& emotion) {
  auto person = ParseEnum<DataTable::StorySpeakerType>(speaker);
  if (auto portrait = person ? PortraitOfSpeaker(*person, emotion) : Picture()) return portrait;
  // An unknown speaker gives an empty inner dictionary, and so an empty picture. The reference
  // stays valid, since Get returns either an entry of the dictionary or a static empty value.
  auto& faces = Shared().PortraitSpriteDict.Get(speaker);
  return faces.Get(faces.contains(emotion) ? emotion : "None");
}
Picture GetCatBookProfile(int catIndex, int sizeIndex) {
  if (auto portrait = PortraitOfCat(catIndex)) return portrait;
  // The asset 7_2 is the picture of cat 7 in size 2, because the container splits the name at its
  // first and last underscore.
  return Shared().PortraitSpriteDict.Get(std::to_string(catIndex)).Get(std::to_string(sizeIndex));
}
Picture GetCatBookFeedImage(const std::string& imageName) {
  // The outer key is the part before the first underscore and the inner one the whole name, just
  // as the container files them: "7_beach" is found under "7".
  return Shared().FeedSpriteDict.Get(imageName.substr(0, imageName.find('_'))).Get(imageName);
}

Rgba GetRarityColor(int rarity) {
  static const std::array colors = {"#8d5947", "#848484", "#e4a743", "#70dde6"};
  // Rarities count from 1 and the array from 0, so 1 gives the first colour and 4 the last. The
  // check must come before the access.
  if (rarity >= 1 && rarity <= std::ssize(colors)) return *Rgba::Parse(colors[rarity - 1]);
  Log::Error("Invalid rarity");
  return {};
}

}  // namespace ObjectFactory
