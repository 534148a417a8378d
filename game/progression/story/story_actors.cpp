#include "game/progression/story/story_actors.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/story/entrance.h"

using DataTable::StorySpeakerType;

namespace StoryActors {
namespace {
const std::map<StorySpeakerType, std::string> Models = {
    {StorySpeakerType::Owner, "owner"}, {StorySpeakerType::Partner, "partner"}, {StorySpeakerType::Sister, "sister"}};

Static<std::map<StorySpeakerType, Ref<SceneObject>>> s_onFloor;

// The bar that the speaker stands behind, or null.
DripTower* BarOf(StorySpeakerType speaker) {
  return speaker == StorySpeakerType::Owner && !GameLogic::Shop().HasBarista() ? DripTower::Get() : nullptr;
}

// The owner stands left of the bar, the others right of it, far enough in front that their ears hide no cat's face, and
// in front of the first cafe's cold brew. Two of them stand closer together, because the picture ends beside them.
vec3 PlaceFor(StorySpeakerType speaker, bool isAlone) {
  constexpr float besideBar = 8, beforeBar = -2;
  if (speaker == StorySpeakerType::Owner) return {-7, 0, besideBar};
  if (isAlone) return {6.5f, 0, beforeBar};
  return {speaker == StorySpeakerType::Partner ? 3 : 6.7f, 0, beforeBar};
}

// The partner makes room for the sister, and she for him.
SceneObject* MakeRoom(StorySpeakerType speaker, double seconds) {
  if (speaker == StorySpeakerType::Owner) return nullptr;
  auto other = speaker == StorySpeakerType::Partner ? StorySpeakerType::Sister : StorySpeakerType::Partner;
  auto neighbour = Find(other);
  if (neighbour) neighbour->MoveTo(PlaceFor(other, false), seconds);
  return neighbour;
}
}  // namespace

bool IsOfTheHouse(StorySpeakerType speaker) { return Models.contains(speaker); }
Template ModelOf(StorySpeakerType speaker) {
  return IsOfTheHouse(speaker) ? Assets::Get<Template>(Models.at(speaker)) : Template();
}

SceneObject* Find(StorySpeakerType speaker) {
  auto bar = BarOf(speaker);
  return bar ? bar->Object().Find("Owner") : (*s_onFloor)[speaker].Get();
}

void Enter(StorySpeakerType speaker) {
  if (!IsOfTheHouse(speaker) || Find(speaker)) return;
  auto place = PlaceFor(speaker, !MakeRoom(speaker, Entrance::Seconds));
  auto toBar = FromDegrees({0, place.x < 0 ? 165 : 195, 0});
  auto cats = CafeSceneManager::Instance()->Find("Cats");
  auto& actor = ModelOf(speaker).Spawn(place, toBar, cats);
  (*s_onFloor)[speaker] = &actor;
  Entrance::Show(actor, true);
}

void Talk(StorySpeakerType speaker) {
  auto actor = IsOfTheHouse(speaker) ? Find(speaker) : nullptr;
  auto animator = actor ? actor->Get<Animator>() : nullptr;
  if (animator && animator->State() != "Talk") animator->Trigger("Talk");
}

void SetAway(StorySpeakerType speaker, bool isAway) {
  if (auto bar = BarOf(speaker))
    bar->SetOwnerAway(isAway);
  else if (auto actor = IsOfTheHouse(speaker) ? Find(speaker) : nullptr)
    Entrance::Show(*actor, !isAway);
}

void Leave() {
  for (auto& [speaker, actor] : std::exchange(*s_onFloor, {})) {
    if (!actor) continue;
    Entrance::Show(*actor, false);
    actor->Destroy(Entrance::Seconds);
  }
}

}  // namespace StoryActors
