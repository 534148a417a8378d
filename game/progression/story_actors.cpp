/*
 * Puts the speakers of kRoles on the cafe floor for a story, lets them talk, and takes them away
 * again. The spawned ones are kept in s_onFloor, which Enter fills and Leave empties.
 */
#include "game/progression/story_actors.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/tower.h"

using DataTable::StorySpeakerType;

namespace StoryActors {
namespace {
struct Role {
  std::string Model;
  vec3 Place;  // no tower ever stands there
  float Turn;
};
const std::map<StorySpeakerType, Role> kRoles = {{StorySpeakerType::Owner, {"owner", {-6.5f, 0, 8}, 165}},
                                                 {StorySpeakerType::Partner, {"partner", {6.5f, 0, 8}, 195}},
                                                 {StorySpeakerType::Sister, {"sister", {11.5f, 0, 9}, 200}}};

Static<std::map<StorySpeakerType, Ref<SceneObject>>> s_onFloor;

SceneObject* Find(StorySpeakerType speaker) {
  // Once a drip bar stands, the owner is the one at the bar, so Enter spawns no second owner and
  // Leave does not remove him.
  auto bar = speaker == StorySpeakerType::Owner ? Tower::GetAnyTower(Tower::DripIndex) : nullptr;
  return bar ? bar->Object().Find("Owner") : (*s_onFloor)[speaker].Get();
}
}  // namespace

bool IsOfTheHouse(StorySpeakerType speaker) { return kRoles.contains(speaker); }

void Enter(StorySpeakerType speaker) {
  constexpr double growing = 0.4;
  if (!IsOfTheHouse(speaker) || Find(speaker)) return;
  auto& role = kRoles.at(speaker);
  auto cats = CafeSceneManager::Instance()->Find("Cats");
  auto& actor = Assets::Get<Template>(role.Model).Spawn(role.Place, FromDegrees({0, role.Turn, 0}), cats);
  (*s_onFloor)[speaker] = &actor;
  actor.LocalScale = vec3(0.01f);
  actor.ScaleTo(vec3(1), growing);
}

void Talk(StorySpeakerType speaker) {
  auto actor = IsOfTheHouse(speaker) ? Find(speaker) : nullptr;
  auto animator = actor ? actor->Get<Animator>() : nullptr;
  // Triggered only from another state, so calls for letter after letter do not restart the
  // animation.
  if (animator && animator->State() != "Talk") animator->Trigger("Talk");
}

void Leave() {
  constexpr double shrinking = 0.3;
  // The map is emptied before the actors shrink, so an actor can enter again meanwhile.
  for (auto& [speaker, actor] : std::exchange(*s_onFloor, {})) {
    // Find leaves an empty entry for a speaker it looked up in vain.
    if (!actor) continue;
    actor->ScaleTo(vec3(0.01f), shrinking);
    actor->Destroy(shrinking);
  }
}

}  // namespace StoryActors
