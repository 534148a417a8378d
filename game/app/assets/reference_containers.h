#pragma once

#include "game/app/assets/reference_container.h"

// Assets that all places share. There is one container, for the whole run.
class GameReferenceContainer : public ReferenceContainer {
 public:
  // Models.
  ReferenceDict<std::string, Template> GamePrefabDict;
  ReferenceDict<int, Template> PrefabManagerDict;
  ReferenceDict<int, Template> PrefabMenuDict;
  ReferenceDict<int, Template> PrefabShopPackageTimelineDict;
  ReferenceDict<std::string, Template> PrefabEffectDict;
  ReferenceDict<std::string, Template> PrefabInteriorTypeDict;

  // Pictures of the shop.
  ReferenceDict<int, Picture> SpriteShopProductIconDict;
  ReferenceDict<int, Picture> SpriteShopPackageDict;
  ReferenceDict<int, Picture> SpriteShopPackageCardDict;
  ReferenceDict<int, Picture> SpriteShopCoreRewardDict;
  ReferenceDict<int, Picture> SpriteFeaturedBannerDict;

  // Other pictures.
  ReferenceDict<int, Picture> SpriteManagerDict;
  ReferenceDict<std::string, Picture> SpriteSkillDict;
  ReferenceDict<std::string, Picture> GameSpriteDict;
  ReferenceDict<int, Picture> SpriteMenuDict;
  ReferenceDict<std::string, Picture> SpriteItemTypeDict;
  ReferenceDict<std::string, Picture> SpriteAppTypeDict;
  ReferenceDict<std::string, Picture> SpriteContentIconDict;
  ReferenceDict<int, Picture> SpriteLogoDict;
  ReferenceDict<std::string, Picture> SpriteRecipeCategoryDict;
  ReferenceDict<int, Picture> SpriteBigBeanCardDict;
  ReferenceDict<int, Picture> SpriteSmallBeanCardDict;
  ReferenceDict<int, Picture> SpriteMasteryDict;
  ReferenceDict<std::string, Picture> SpriteSkinDict;
  ReferenceDict<std::string, Picture> SpriteAchievementDict;

  // By the person or cat, then by the mood or the whole name.
  ReferenceDict<std::string, ReferenceDict<std::string, Picture>> PortraitSpriteDict;
  ReferenceDict<std::string, ReferenceDict<std::string, Picture>> FeedSpriteDict;

  static GameReferenceContainer& Instance();  // fills it first if the start has not done so yet
  void InitializeAssetReferences();

 protected:
  void InitializeReferences() override;

 private:
  bool _isFilled = false;
};

// Every sound, by name.
class SoundReferenceContainer : public ReferenceContainer {
 public:
  ReferenceDict<std::string, SoundClip> AudioClipDict;

  static SoundReferenceContainer& Instance();  // likewise
  void InitializeAssetReferences();

 protected:
  void InitializeReferences() override;

 private:
  bool _isFilled = false;
};

// Assets with the label of the cafe whose scene it belongs to. It comes first in that scene, and is destroyed with it.
class CafeReferenceContainer : public ReferenceContainer {
 public:
  ReferenceDict<int, Template> PrefabIngredientDict;
  ReferenceDict<int, Template> PrefabTowerDict;
  ReferenceDict<std::string, Template> PrefabCatDict;
  ReferenceDict<int, ReferenceDict<std::string, Timeline>> TowerPlayableAssetDict;
  ReferenceDict<int, Picture> SpriteIngredientDict;
  ReferenceDict<int, Picture> SpriteTowerDict;

  // Away from the cafes, windows show the towers and ingredients of the first cafe, which need no download.
  static CafeReferenceContainer& Instance();
  void Destroyed() override;

 protected:
  void InitializeReferences() override;

 private:
  bool IsAwayFromCafes() const { return Object().InScene() == &Scenes::Kept(); }
};

// The boxes and timelines of the scene where draws are shown.
class GachaReferenceContainer : public ReferenceContainer {
 public:
  Ref<SceneObject> BoxTransform;  // its children are the boxes
  Ref<TimelinePlayer> MainDirector;
  std::vector<Timeline> PlayableAssets;
  ReferenceDict<std::string, Timeline> TimelineDict;  // the PlayableAssets by name

 protected:
  void InitializeReferences() override;
};
