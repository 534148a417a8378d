/*
 * Loads the assets of a skin part and puts them on the targets of a slot. Equip starts Wear, which
 * loads all addresses before it takes off the old part and puts on the new one. Each PutOn records
 * what it changes or spawns, and TakeOff uses up that record to undo it.
 */
#include "game/cafe/looks/skin_slot.h"

FIELDS(SkinSlot, SkinPartName, TargetReferences)
FIELDS(SolidSkinSlot)
FIELDS(SkinSlotMeshFilterMesh)
FIELDS(SkinSlotRendererMaterial)
FIELDS(SkinSlotTransformChildObject)

void SkinSlot::Equip(const SkinPart& part) {
  if (_isDisposed)
    Log::Error("[Skin] {} cannot be equipped: its object is disposed", part.PartName);
  else
    _loading.StartRoutine("Load", Wear(part));  // stops an older load, which releases its assets
}

void SkinSlot::Unequip(bool isImmediate) {
  // Needed in both cases: a load still under way would otherwise put its part on later.
  _loading.StopRoutines();
  if (isImmediate) TakeOff();
}

void SkinSlot::Dispose() {
  // From now on Equip only logs an error. The part that is on stays on.
  _isDisposed = true;
  _loading.StopRoutines();
}

Task<> SkinSlot::Wear(SkinPart part) {
  std::vector<Asset> assets;
  try {
    // Loaded one after the other, so the assets keep the order of the addresses, which is also the
    // order of the materials on a solid.
    for (auto& address : part.Addresses) assets.push_back(co_await Load(address));
  } catch (const std::exception& error) {
    Log::Error("[Skin] Failed to load the {} of {}: {}", Kind(), part.PartName, error.what());
    // Leaves before TakeOff, so a failed load does not change what the slot shows.
    co_return;
  }
  // A part without addresses gets this far too: the old part comes off and nothing takes its
  // place.
  TakeOff();
  for (auto& target : TargetReferences)
    if (target && !assets.empty()) PutOn(*target.Get(), assets);
}

// ---- solids

Solid& SolidSkinSlot::Whiten(SceneObject& target) {
  auto solid = target.Get<Solid>();
  if (!solid) throw std::runtime_error(fmt::format("{} of the slot {} is no solid", target.Name, SkinPartName));
  // Colour and size are saved before PutOn changes them, since TakeOff has no other source for
  // them.
  _ownLooks.push_back({solid, std::exchange(solid->Color, Rgba()), solid->Size});
  return *solid;
}

void SolidSkinSlot::TakeOff() {
  // The list is emptied as it is taken, so a second TakeOff finds nothing to restore.
  for (auto& [solid, color, size] : std::exchange(_ownLooks, {})) {
    if (!solid) continue;
    solid->Shape = {};
    solid->Materials.clear();
    solid->Color = color;
    solid->Size = size;
  }
}

Task<Asset> SkinSlotMeshFilterMesh::Load(std::string address) const { co_return co_await Assets::Load<Mesh>(address); }

void SkinSlotMeshFilterMesh::PutOn(SceneObject& target, const std::vector<Asset>& assets) {
  auto& solid = Whiten(target);
  solid.Shape = std::get<Mesh>(assets[0]);
  // The size belonged to the old shape and would distort the mesh. TakeOff brings it back.
  solid.Size = vec3(1);
}

Task<Asset> SkinSlotRendererMaterial::Load(std::string address) const {
  co_return co_await Assets::Load<Material>(address);
}

void SkinSlotRendererMaterial::PutOn(SceneObject& target, const std::vector<Asset>& assets) {
  auto& solid = Whiten(target);
  for (auto& material : assets) solid.Materials.push_back(std::get<Material>(material));
}

// ---- models

Task<Asset> SkinSlotTransformChildObject::Load(std::string address) const {
  co_return co_await Assets::Load<Template>(address);
}

void SkinSlotTransformChildObject::PutOn(SceneObject& target, const std::vector<Asset>& assets) {
  // Only the first address is used, and each target gets its own instance as a child.
  _instances.push_back(&std::get<Template>(assets[0]).Spawn(&target));
}

void SkinSlotTransformChildObject::TakeOff() {
  for (auto& instance : std::exchange(_instances, {}))
    if (instance) instance->Destroy();
}
