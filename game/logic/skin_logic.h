#pragma once

#include "game/data/tables/skin.h"
#include "game/logic/feature_logic.h"

using DataTable::SkinCategory;
using DataTable::SkinType;

enum class SkinPlace { FittingRoom, Interior };

// The skins of towers, mice and the interior. Skin 0 is the original look.
class SkinLogic : public FeatureLogic {
 public:
  Event<SkinCategory, SkinType, int> OnSkinChanged;
  Event<int, int> OnTowerWorkerSkinChanged;  // the menu tower's index, the skin
  Event<SkinType> OnPresentPutOn;            // things of that type got a skin automatically

  SkinLogic();

  // ---- what the player owns
  bool HasSkin(int skinIndex);
  void ObtainBranch0Skin();  // the first wallpaper and floor

  // ---- what is worn
  int GetWorkerSkin();  // of the current cafe
  int GetInteriorSpotSkin(int interiorSpotIndex);
  void SetWorkerSkin(int skinIndex);
  void SetTowerSkin(int seat, int skinIndex);
  void SetTowerWorkerSkin(int seat, int skinIndex);
  void SetInteriorSpotSkin(int interiorSpotIndex, int skinIndex);
  void DressAll(SkinType type, int skinIndex);  // the interior spots of that type in the current cafe

  // ---- what the player has not looked at yet
  Event<> OnNewsChanged;
  void AddPrestigeNews(int cafeIndex);    // for both places
  bool HasPrestigeNews(SkinPlace place);  // since the first renovation of the current cafe
  void ClearPrestigeNews(SkinPlace place);
  void MarkAsSeen(const std::vector<int>& skinIndexes);

 private:
  void OnSkinAdded(int skinIndex, bool isFirst);
};
