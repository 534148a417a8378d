#pragma once

#include "game/cafe/looks/skin_preview.h"
#include "game/ui/window_context.h"

// What the skin window dresses: an object or, by way of the fitting room, a crew of mice.
struct SkinTarget {
  Ref<SkinPreview> Preview;  // none: the tower is not built, or the skin is only shown
  SkinCategory Category{};
  SkinType Type{};
  int TypeIndex = 0;  // the seat of the crew's menu tower, or the index of the tower that is not built; else 0

  static SkinTarget Of(SkinPreview& preview, int typeIndex = 0);
  bool IsOpen() const;     // it exists here, and can already be dressed
  int TowerIndex() const;  // of the tower or the crew's tower, else 0
  std::string Title() const;
  Picture SpriteOf(int skinIndex) const;
  std::string NameOf(int skinIndex) const;
};

// A tab of the skin window.
class SkinTypeCellContext : public WindowContext {
 public:
  const SkinTarget Target;
  Property<Picture> Icon;
  Property<bool> IsSelected, IsLocked;
  Property<int> SkinTypeInt;
  Event<SkinTypeCellContext*, bool> OnSelected;  // true: selected by the window while it opens

  explicit SkinTypeCellContext(SkinTarget target) : Target(std::move(target)) {}
  void Initialize() override;
  void PressSelect(bool isInitialize);

 protected:
  void OnShowing() override { RefreshLock(); }

 private:
  void RefreshLock();
  std::string WhyLocked() const;
};

// One skin to choose.
class SkinWindowCellContext : public Context {
 public:
  Property<int> SkinIndex;
  Property<Picture> SkinSprite;
  Property<bool> IsLocked, IsEquipped, IsSelected, IsDefaultSkin;
  Event<SkinWindowCellContext*> OnSelected;
  Event<int> OnSkinChanged;

  // Never set: one skin can dress any number of things, and the button says how to get it.
  Property<std::string> SkinCount;
  Event<std::string> ToolTipTrigger;

  SkinWindowCellContext(SkinTarget target, int skinIndex);
  void Refresh();
  void SetSelected(bool isSelected) { IsSelected.Set(isSelected); }
  void SelectSkin();

 private:
  SkinTarget _target;
};
