/*
 * Looks up the prop definitions for an animation id and spawns each prop at once or, if it is
 * marked manual, stores the spawn as an action under that id. Props from both paths end up in one
 * list per id, so destroying by id removes them all.
 */
#include "game/cafe/mice/mouse_animation_object_spawner.h"

FIELDS(AnimationObjectDefinition, Id, Asset, SpawnManually)
FIELDS(MouseAnimationObjectSpawner)

std::vector<AnimationObjectDefinition*> MouseAnimationObjectSpawner::GetDefinitions(const std::string& id) const {
  auto definitions = Object().GetAll<AnimationObjectDefinition>(true);
  std::erase_if(definitions, [&](auto definition) { return definition->Id != id; });
  return definitions;
}

void MouseAnimationObjectSpawner::SpawnIfNeeded(const std::string& id, const OnSpawn& onSpawn, SceneObject* parent) {
  for (auto definition : GetDefinitions(id)) {
    // The place is held as a Ref and tested when the action runs, since a held-back spawn may
    // outlive it.
    auto spawn = [=, this, asset = definition->Asset, place = Ref(parent ? parent : &definition->Object())] {
      if (place) Spawn(id, asset, place.Get(), onSpawn);
    };
    if (definition->SpawnManually)
      _heldBack[id].push_back(spawn);
    else
      spawn();
  }
}

void MouseAnimationObjectSpawner::Spawn(const std::string& id, const std::string& asset, SceneObject* parent,
                                        const OnSpawn& onSpawn) {
  auto model = Assets::Get<Template>(asset);
  if (!model) {
    Log::Error("Failed to load AssetStore Object for {}.", id);
    return;
  }
  auto& prop = model.Spawn(parent);
  _props[id].push_back(prop);
  if (onSpawn) onSpawn(prop);
}

void MouseAnimationObjectSpawner::InvokeManualSpawnRequests(const std::string& id) {
  // The list is emptied before its actions run, so a second call creates nothing twice.
  for (auto& spawn : std::exchange(_heldBack[id], {})) spawn();
}

void MouseAnimationObjectSpawner::DestroyManualSpawnInstances(const std::string& id) {
  for (auto& prop : std::exchange(_props[id], {}))
    if (prop) prop->Destroy();
}

void MouseAnimationObjectSpawner::ClearManualSpawnInstances() {
  _heldBack.clear();
  // Each id already has an entry, so the lookup by id adds none to the map during this loop.
  for (auto& [id, props] : _props) DestroyManualSpawnInstances(id);
}
