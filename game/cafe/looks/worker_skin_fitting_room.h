#pragma once

#include "game/cafe/focusable_object.h"
#include "game/cafe/looks/skin_preview.h"

// A mannequin for choosing the workers' clothes.
class WorkerSkinFittingRoom : public FocusableObject {
 public:
  void OnClickObject() override;
  void OnClickBubble() override;
  vec3 InteractableBubblePivot() const override { return {0, 250, 0}; }
  void SetActiveRendererObject(bool isActive);

  void Started() override;
  void Disabled() override;

 protected:
  OrbitView View() const override;

 private:
  SceneObject& Room() const { return *Object().Child(0); }
  void RefreshBubble();
};

// Gives the mannequin's skin to the workers of one menu tower, or to all workers of the cafe.
class FittingRoomSkinPreview : public SkinPreview {
 public:
  SkinCategory Category() const override { return SkinCategory::Character; }
  SkinType Type() const override { return SkinType::Worker; }
  int GetStoredSkinIndex(int skinTypeIndex) const override;
  void StoreSkin(int skinIndex, int skinTypeIndex) override;
  bool OpensSkinWindow() const override { return true; }
  void OpenSkinWindow() override;
};
