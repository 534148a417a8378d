/*
 * Changes an object from one skin to another. Equip looks up the id, lets the slots give up the
 * parts of the old skin, hands the new parts to the slots of the same name and then remembers the
 * new skin. OnUnequip and OnEquip run along the way, and WorkerSkinController uses them to scale
 * ears and tail.
 */
#include "game/cafe/looks/skin_controller.h"

#include "game/cafe/looks/skin_slot.h"

FIELDS(SkinController, Collection)
FIELDS(WorkerSkinController)

void SkinController::Equip(int id) {
  auto definition = Collection->Find(id);
  if (!definition) {
    Log::Error("SkinDefinition with id({}) not found", id);
    return;
  }
  if (definition == _equipped) {
    Log::Warning("SkinDefinition with id({}) already equipped", id);
    return;
  }
  if (_equipped) {
    // If the new skin has a part of the same name, the slot keeps the old one until its
    // replacement has loaded. Otherwise nothing will replace it, so it comes off at once.
    for (auto& part : _equipped->SkinParts)
      for (auto slot : SlotsOf(part)) slot->Unequip(!definition->HasPart(part.PartName));
    OnUnequip(*_equipped);
  }
  for (auto& part : definition->SkinParts)
    for (auto slot : SlotsOf(part)) slot->Equip(part);
  OnEquip(*definition);
  _equipped = definition;
}

void SkinController::Wear(int id) {
  if (id != GetEquippedId()) Equip(id);
}

std::vector<SkinSlot*> SkinController::SlotsOf(const SkinPart& part) const {
  std::vector<SkinSlot*> slots;
  for (auto& component : Object().Components())
    if (auto slot = dynamic_cast<SkinSlot*>(component.get()); slot && slot->SkinPartName == part.PartName)
      slots.push_back(slot);
  return slots;
}

// ---- mice

void WorkerSkinController::OnEquip(const SkinDefinition& definition) {
  _earSize = definition.EarSize;
  _tailSize = definition.TailSize;
  RefreshSkinParameters();
}

void WorkerSkinController::OnUnequip(const SkinDefinition&) {
  _earSize = _tailSize = 1;
  RefreshSkinParameters();
}

void WorkerSkinController::RefreshSkinParameters() {
  for (auto ear : {"Body/Head/EarLeft", "Body/Head/EarRight"}) Object().Find(ear)->LocalScale = vec3(_earSize);
  Object().Find("Body/Tail")->LocalScale = vec3(_tailSize);
}
