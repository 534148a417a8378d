/*
 * Fills the containers and decides which one Instance returns. A container enters itself in
 * s_inUse when it is created, and InUse makes one if there is none. The shared and sound
 * containers load their assets on the first call of Instance, while the cafe container loads them
 * as soon as it is created, for the cafe it is in. The container for draws loads nothing by label
 * and only sorts the timelines it was given.
 */
#include "game/app/assets/reference_containers.h"

#include "game/app/assets/asset_label.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_name.h"

FIELDS(GameReferenceContainer)
FIELDS(SoundReferenceContainer)
FIELDS(CafeReferenceContainer)
FIELDS(GachaReferenceContainer, BoxTransform, MainDirector, PlayableAssets)

using enum ReferenceKeyPolicy;

namespace {

// One slot for each type. It is filled by the container's InitializeReferences and not by InUse,
// so that containers placed in a scene are found as well.
template <class T>
const Static<Ref<T>> s_inUse;

// Returns the container of a loaded scene, or else a new one that survives scene loads.
template <class T>
T& InUse() {
  if (auto known = s_inUse<T>->Get()) return *known;
  auto& object = SceneObject::Create("References");
  // Has to come before Add: the cafe container checks during its creation whether its object is
  // among the kept ones.
  object.Keep();
  return object.Add<T>();
}

}  // namespace

// ---- for the whole run

GameReferenceContainer& GameReferenceContainer::Instance() {
  auto& container = InUse<GameReferenceContainer>();
  container.InitializeAssetReferences();
  return container;
}

void GameReferenceContainer::InitializeReferences() {
  // The first container stays. A later one removes its own object and leaves the slot alone, so
  // references to the first remain good.
  if (*s_inUse<GameReferenceContainer>) {
    Object().Destroy();
    return;
  }
  *s_inUse<GameReferenceContainer> = this;
  Object().Keep();
}

void GameReferenceContainer::InitializeAssetReferences() {
  if (_isFilled) return;
  GetAssetDictByLabel(GamePrefabDict, {"Game/Prefab"}, UseName);
  // The type of the dictionary's key decides how the name is read. With int keys the chosen part
  // must be a number: 20000_Espresso is filed under 20000 here, but would throw with UseName.
  GetAssetDictByLabel(PrefabManagerDict, {"Manager"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(SpriteManagerDict, {"ManagerSprite"}, UseName);
  GetAssetDictByLabel(SpriteSkillDict, {"Skill"}, UseName);
  GetAssetDictByLabel(GameSpriteDict, {"Game/Sprite"}, UseName);
  GetAssetDictByLabel(PrefabMenuDict, {"Menu"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(SpriteMenuDict, {"MenuSprite"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(SpriteItemTypeDict, {"Game/ItemSprite"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteAppTypeDict, {"Game/AppSprite"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteContentIconDict, {"Game/ContentIconSprite"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteLogoDict, {"Logo"}, UseName);
  GetAssetDictByLabel(SpriteRecipeCategoryDict, {"RecipeCategorySprite"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteBigBeanCardDict, {"BeanCardBig"}, UseName);
  GetAssetDictByLabel(SpriteSmallBeanCardDict, {"BeanCardSmall"}, UseName);
  GetAssetDictByLabel(SpriteMasteryDict, {"Mastery"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteShopProductIconDict, {"ShopProductIcon"}, UseName);
  GetAssetDictByLabel(SpriteShopPackageDict, {"ShopPackage"}, UseName);
  GetAssetDictByLabel(PrefabShopPackageTimelineDict, {"ShopPackageTimeline"}, UseName);
  GetAssetDictByLabel(SpriteShopPackageCardDict, {"ShopPackageCard"}, UseName);
  GetAssetDictByLabel(SpriteShopCoreRewardDict, {"ShopCoreReward"}, UseName);
  GetAssetDictByLabel(SpriteFeaturedBannerDict, {"FeaturedBanner"}, UseName);
  GetAssetDictByLabel(SpriteSkinDict, {"Skin"}, UseName);
  GetAssetDictByLabel(PrefabEffectDict, {"Game/Effect"}, UseName);
  // These have two keys. Anna_Happy is filed under "Anna" and then "Happy"; a feed picture keeps
  // its whole name as the second key, which is what GetCatBookFeedImage looks for.
  GetAssetDictByLabel(PortraitSpriteDict, {"Portrait"}, UseBeforeFirstUnderScore, UseAfterLastUnderScore);
  GetAssetDictByLabel(FeedSpriteDict, {"Feed"}, UseBeforeFirstUnderScore, UseName);
  GetAssetDictByLabel(SpriteAchievementDict, {"Achievement"}, UseName);
  GetAssetDictByLabel(PrefabInteriorTypeDict, {"InteriorType"}, UseAfterLastUnderScore);
  // Set last, so that if a label has no assets and the loading throws, the next call starts again
  // from the first dictionary.
  _isFilled = true;
}

SoundReferenceContainer& SoundReferenceContainer::Instance() {
  auto& container = InUse<SoundReferenceContainer>();
  container.InitializeAssetReferences();
  return container;
}

void SoundReferenceContainer::InitializeReferences() {
  // Here too the first one counts, but a later container is left in its scene instead of being
  // destroyed.
  if (!*s_inUse<SoundReferenceContainer>) *s_inUse<SoundReferenceContainer> = this;
}

void SoundReferenceContainer::InitializeAssetReferences() {
  if (_isFilled) return;
  GetAssetDictByLabel(AudioClipDict, {"Sound/AudioClip"}, UseName);
  _isFilled = true;
}

// ---- for one scene

CafeReferenceContainer& CafeReferenceContainer::Instance() { return InUse<CafeReferenceContainer>(); }

void CafeReferenceContainer::InitializeReferences() {
  // The new container takes over the slot before the old one goes. One made away from the cafes
  // lives among the kept objects and would outlast the scene change, so it is destroyed here; one
  // that belongs to a cafe goes with its scene.
  auto before = std::exchange(*s_inUse<CafeReferenceContainer>, this);
  if (before && before->IsAwayFromCafes()) before->Object().Destroy();
  // Must be set before the loading below, since Load reads it each time. Away from the cafes the
  // index is 0.
  Places = {AssetLabel::EveryCafe, SceneName::GetCafe(IsAwayFromCafes() ? 0 : SceneControl::CurrentCafeIndex())};
  GetAssetDictByLabel(PrefabIngredientDict, {"Ingredient"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(PrefabTowerDict, {"Tower"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(PrefabCatDict, {"Cat"}, UseAfterLastUnderScore);
  GetAssetDictByLabel(TowerPlayableAssetDict, {"TowerPlayableAsset"}, UseBeforeFirstUnderScore, UseAfterLastUnderScore);
  GetAssetDictByLabel(SpriteIngredientDict, {"IngredientSprite"}, UseBeforeFirstUnderScore);
  GetAssetDictByLabel(SpriteTowerDict, {"TowerSprite"}, UseBeforeFirstUnderScore);
}

// The dictionaries are emptied first, so that they no longer hold assets when the base class drops
// its handles and releases them.
void CafeReferenceContainer::Destroyed() {
  PrefabIngredientDict.clear();
  PrefabTowerDict.clear();
  PrefabCatDict.clear();
  TowerPlayableAssetDict.clear();
  SpriteIngredientDict.clear();
  SpriteTowerDict.clear();
  ReferenceContainer::Destroyed();
}

// Throws if two timelines have the same name.
void GachaReferenceContainer::InitializeReferences() { TimelineDict = DictOf<std::string>(PlayableAssets, UseName); }
