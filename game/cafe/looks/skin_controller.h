#pragma once

#include "game/cafe/looks/skin_definition.h"

class SkinSlot;

// Dresses its object by giving the parts of a skin to the slots on the same object.
class SkinController : public Component {
 public:
  static constexpr int NoSkin = -1;
  Ref<SkinDefinitionCollection> Collection;

  int GetEquippedId() const { return _equipped ? _equipped->Id : NoSkin; }
  void Equip(int id);
  void Wear(int id);  // the same, but does nothing if the skin is already worn

 protected:
  virtual void OnEquip(const SkinDefinition& definition) {}
  virtual void OnUnequip(const SkinDefinition& definition) {}

 private:
  std::vector<SkinSlot*> SlotsOf(const SkinPart& part) const;

  const SkinDefinition* _equipped = nullptr;  // in the collection, which belongs to the same model
};

// A mouse's skin also sets the size of its ears and tail.
class WorkerSkinController : public SkinController {
 public:
  void RefreshSkinParameters();

 protected:
  void OnEquip(const SkinDefinition& definition) override;
  void OnUnequip(const SkinDefinition& definition) override;

 private:
  float _earSize = 1, _tailSize = 1;
};
