#pragma once

#include "game/foundation/singleton.h"

class SkinPreview;

// The things of the loaded cafe that can be dressed. In the edit mode one in focus opens the skin window.
class Wardrobe : public Singleton<Wardrobe> {
 public:
  static void InitializeSkins();                                   // each thing shows what is stored for it
  static std::vector<SkinPreview*> GetCurrentSceneSkinPreviews();  // bar, menu towers, boxes, interior; no fitting room

  // As it is stored. A type index is the seat of the menu tower whose workers are meant, else 0.
  static int GetEquippedSkinIndex(const SkinPreview* preview, int skinTypeIndex);  // -1 for none
  static bool IsSkinEquipped(const SkinPreview* preview, int skinIndex, int skinTypeIndex);

  void OpenInteriorWindow(SkinPreview* start = nullptr);  // else at the first thing
  bool IsSkinEditMode() const { return _isSkinEditMode; }
  void SetSkinEditMode(bool isSkinEditMode) { _isSkinEditMode = isSkinEditMode; }

 private:
  bool _isSkinEditMode = false;
};
