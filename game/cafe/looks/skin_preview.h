#pragma once

#include "game/logic/skin_logic.h"

class FocusableObject;
class Tower;

// Lets the skin window dress the object that this component is on. Subclasses know where its skin is stored.
// A type index is the seat of the menu tower whose workers are dressed, or 0 for everything else.
class SkinPreview : public Component {
 public:
  virtual SkinCategory Category() const = 0;
  virtual SkinType Type() const = 0;

  // What it shows now, stored or not.
  void InitializeSkin(int skinTypeIndex = 0);  // the stored one
  void EquipSkin(int skinIndex);
  int GetEquippedSkinIndex() const;  // -1: none yet

  // What the save contains.
  virtual int GetStoredSkinIndex(int skinTypeIndex) const = 0;
  virtual void StoreSkin(int skinIndex, int skinTypeIndex) = 0;

  // In the focus mode.
  FocusableObject* Focusable() const;
  virtual bool OpensSkinWindow() const;  // instead of the object's usual window
  virtual void OpenSkinWindow();

  void Started() override;
};

// For menu towers and the bar.
class TowerSkinPreview : public SkinPreview {
 public:
  SkinCategory Category() const override { return SkinCategory::Tower; }
  SkinType Type() const override;
  int GetStoredSkinIndex(int skinTypeIndex) const override;
  void StoreSkin(int skinIndex, int skinTypeIndex) override;
  ::Tower& Tower() const;
};

// For everything in the table InteriorSpot: walls, floor and furniture, the tip box and the cheese truck.
class SpotSkinPreview : public SkinPreview {
 public:
  ::SkinType SkinType{};
  int DefaultSkinIndex = 0;  // shown until the player chooses another one

  SkinCategory Category() const override;
  ::SkinType Type() const override { return SkinType; }
  int GetStoredSkinIndex(int skinTypeIndex) const override;
  void StoreSkin(int skinIndex, int skinTypeIndex) override;
  bool OpensSkinWindow() const override;
  const DataTable::InteriorSpot* Row() const;  // null if it cannot be dressed in this cafe

  void Started() override;
};
