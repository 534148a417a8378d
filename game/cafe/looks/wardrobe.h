#pragma once

#include "game/foundation/singleton.h"

class SkinPreview;

// The objects of the loaded cafe that can be dressed. In edit mode, focusing one opens the skin window.
class Wardrobe : public Singleton<Wardrobe> {
 public:
  static void InitializeSkins();                                   // each object shows its stored skin
  static std::vector<SkinPreview*> GetCurrentSceneSkinPreviews();  // bar, menu towers, boxes, interior; no fitting room

  // The stored skin. A type index is the seat of the menu tower whose workers are dressed, or 0 for everything else.
  static int GetEquippedSkinIndex(const SkinPreview* preview, int skinTypeIndex);  // -1 for none
  static bool IsSkinEquipped(const SkinPreview* preview, int skinIndex, int skinTypeIndex);

  void OpenInteriorWindow(SkinPreview* start = nullptr);  // null: at the first object
  bool IsSkinEditMode() const { return _isSkinEditMode; }
  void SetSkinEditMode(bool isSkinEditMode) { _isSkinEditMode = isSkinEditMode; }

 private:
  bool _isSkinEditMode = false;
};
