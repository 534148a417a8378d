#include "game/progression/story/story_actors.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"

using DataTable::StorySpeakerType;

namespace StoryActors {
namespace {
const std::map<StorySpeakerType, std::string> Models = {
    {StorySpeakerType::Owner, "owner"}, {StorySpeakerType::Partner, "partner"}, {StorySpeakerType::Sister, "sister"}};

Static<std::map<StorySpeakerType, Ref<SceneObject>>> s_onFloor;

SceneObject* Find(StorySpeakerType speaker) {
  bool isBehindBar = speaker == StorySpeakerType::Owner && !GameLogic::Shop().HasBarista();
  auto bar = isBehindBar ? DripTower::Get() : nullptr;
  return bar ? bar->Object().Find("Owner") : (*s_onFloor)[speaker].Get();
}

// The owner to the left of the bar, the others side by side to its right, so far before it that their ears hide no
// cat's face. No tower ever stands there.
vec3 PlaceFor(StorySpeakerType speaker) {
  constexpr float leftOfBar = -7, besideBar = 8, rightOfBar = 6.5f, shoulder = 3.8f, beforeBar = 1;
  if (speaker == StorySpeakerType::Owner) return {leftOfBar, 0, besideBar};
  auto isThere = [](auto& actor) { return actor.first != StorySpeakerType::Owner && actor.second; };
  return {rightOfBar + shoulder * static_cast<float>(std::ranges::count_if(*s_onFloor, isThere)), 0, beforeBar};
}
}  // namespace

bool IsOfTheHouse(StorySpeakerType speaker) { return Models.contains(speaker); }

void Enter(StorySpeakerType speaker) {
  constexpr double growing = 0.4;
  if (!IsOfTheHouse(speaker) || Find(speaker)) return;
  auto place = PlaceFor(speaker);
  auto toBar = FromDegrees({0, place.x < 0 ? 165 : 195, 0});
  auto cats = CafeSceneManager::Instance()->Find("Cats");
  auto& actor = Assets::Get<Template>(Models.at(speaker)).Spawn(place, toBar, cats);
  (*s_onFloor)[speaker] = &actor;
  actor.LocalScale = vec3(0.01f);
  actor.ScaleTo(vec3(1), growing);
}

void Talk(StorySpeakerType speaker) {
  auto actor = IsOfTheHouse(speaker) ? Find(speaker) : nullptr;
  auto animator = actor ? actor->Get<Animator>() : nullptr;
  if (animator && animator->State() != "Talk") animator->Trigger("Talk");
}

void SetAway(StorySpeakerType speaker, bool isAway) {
  if (auto actor = IsOfTheHouse(speaker) ? Find(speaker) : nullptr) actor->SetActive(!isAway);
}

void Leave() {
  constexpr double shrinking = 0.3;
  for (auto& [speaker, actor] : std::exchange(*s_onFloor, {})) {
    if (!actor) continue;
    actor->ScaleTo(vec3(0.01f), shrinking);
    actor->Destroy(shrinking);
  }
}

}  // namespace StoryActors
