#pragma once

#include "game/data/tables/skin.h"
#include "game/logic/feature_logic.h"

using DataTable::SkinCategory;
using DataTable::SkinType;

class SkinPreview;
class Tower;

enum class SkinPlace { FittingRoom, Interior };

// What towers, mice and the interior wear. The skin 0 is a thing as it came.
class SkinLogic : public FeatureLogic {
 public:
  Event<SkinCategory, SkinType, int> OnSkinChanged;
  Event<int, int> OnTowerWorkerSkinChanged;  // the menu tower's index, the skin

  SkinLogic();

  // ---- what the player owns
  bool HasSkin(int skinIndex);
  void ObtainBranch0Skin();  // the first wallpaper and floor

  // ---- what is worn. A type index is the seat of the menu tower whose workers are meant, else 0
  int GetWorkerSkin();  // of the current cafe
  int GetInteriorSpotSkin(int interiorSpotIndex);
  int GetEquippedSkinIndex(const SkinPreview* preview, int skinTypeIndex);  // as it is stored; -1 for none
  bool IsSkinEquipped(const SkinPreview* preview, int skinIndex, int skinTypeIndex);
  void SetWorkerSkin(int skinIndex);
  void SetTowerSkin(Tower& tower, int skinIndex);
  void SetTowerWorkerSkin(Tower& tower, int skinIndex);
  void SetInteriorSpotSkin(int interiorSpotIndex, int skinIndex);

  // ---- the things of the loaded cafe
  static void InitializeSkins();                            // each shows what is stored for it
  std::vector<SkinPreview*> GetCurrentSceneSkinPreviews();  // bar, menu towers, boxes, interior; no fitting room
  void DressAll(SkinType type, int skinIndex);

  // ---- in the edit mode a thing in focus opens the skin window
  void OpenInteriorWindow(SkinPreview* start = nullptr);  // else at the first thing
  bool IsSkinEditMode() const { return _isSkinEditMode; }
  void SetSkinEditMode(bool isSkinEditMode) { _isSkinEditMode = isSkinEditMode; }

  // ---- what the player has not looked at yet
  Event<> OnNewsChanged;
  void AddPrestigeNews(int cafeIndex);    // for both places
  bool HasPrestigeNews(SkinPlace place);  // since the first renovation of the current cafe
  void ClearPrestigeNews(SkinPlace place);
  void MarkAsSeen(const std::vector<int>& skinIndexes);

 private:
  void OnSkinAdded(int skinIndex, bool isFirst);

  bool _isSkinEditMode = false;
};
