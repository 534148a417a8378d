#pragma once

#include "game/cafe/looks/skin_definition.h"

// A place where a skin changes its object. Slots are on the same object as their SkinController.
class SkinSlot : public Component {
 public:
  std::string SkinPartName;
  std::vector<Ref<SceneObject>> TargetReferences;

  void Equip(const SkinPart& part);  // the old part stays until this one has loaded
  void Unequip(bool isImmediate);    // else the old part stays until the next one has loaded
  void Dispose();

  void Destroyed() override { Dispose(); }

 protected:
  virtual const char* Kind() const = 0;  // of what it loads, for the log
  virtual Task<Asset> Load(std::string address) const = 0;
  virtual void PutOn(SceneObject& target, const std::vector<Asset>& assets) = 0;
  virtual void TakeOff() = 0;

 private:
  Task<> Wear(SkinPart part);

  Listener _loading;  // not a routine of the slot, because hidden mice change their clothes too
  bool _isDisposed = false;
};

// Base of slots that change solids. Without a skin, solids look as defined in their model.
class SolidSkinSlot : public SkinSlot {
 protected:
  Solid& Whiten(SceneObject& target);  // so that the skin's colours show unmixed
  void TakeOff() override;

 private:
  struct OwnLook {
    Ref<Solid> Target;
    Rgba Color;
    vec3 Size;
  };
  std::vector<OwnLook> _ownLooks;
};

// Gives solids another shape.
class SkinSlotMeshFilterMesh : public SolidSkinSlot {
  const char* Kind() const override { return "mesh"; }
  Task<Asset> Load(std::string address) const override;
  void PutOn(SceneObject& target, const std::vector<Asset>& assets) override;
};

// Paints solids.
class SkinSlotRendererMaterial : public SolidSkinSlot {
  const char* Kind() const override { return "materials"; }
  Task<Asset> Load(std::string address) const override;
  void PutOn(SceneObject& target, const std::vector<Asset>& assets) override;
};

// Puts a model below objects.
class SkinSlotTransformChildObject : public SkinSlot {
  const char* Kind() const override { return "object"; }
  Task<Asset> Load(std::string address) const override;
  void PutOn(SceneObject& target, const std::vector<Asset>& assets) override;
  void TakeOff() override;

  std::vector<Ref<SceneObject>> _instances;
};
