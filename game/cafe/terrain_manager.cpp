/*
 * Opens the floor stage by stage and answers where mice can go on it. The saved TerrainStage
 * decides how many stages count. BakeTerrain switches them on and builds the ground, and PlacesOf
 * gathers the places of the open stages into one list that the waypoint queries draw from. An
 * index in a PlacedWaypoint is a position in that list, and the reservations are kept under the
 * same index.
 */
#include "game/cafe/terrain_manager.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/story/story_event.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"

FIELDS(TerrainManager, IsPersistent)
FIELDS(Waypoint, LookDirectionAngle, FieldOfView, ShouldLookAlign, LookAlignDuration, LookAlignCurve)

namespace {
// These are child positions, so the order of the children in a stage must not change.
constexpr int WayPoints = 6, ActiveSkillWayPoints = 7, LazyWayPoints = 8;  // children of a stage

// The saved stage counts from 0, so a save at stage 2 has three open stages.
int OpenStages() { return Saved::CurrentCafe()->TerrainStage + 1; }

// An index out of range gives a PlacedWaypoint with Index -1, so callers can test for that instead
// of checking the range first.
PlacedWaypoint At(const std::vector<SceneObject*>& places, int index) {
  if (index < 0 || index >= std::ssize(places)) return {};
  return {index, places[index]->Position()};
}
PlacedWaypoint AnyPlaceOf(const std::vector<SceneObject*>& places) {
  return places.empty() ? PlacedWaypoint() : At(places, Random::Int(0, static_cast<int>(places.size())));
}
}  // namespace

void Waypoint::LookAlign(SceneObject& mouse) {
  // Stops the turn that this waypoint started before, so that two turns don't pull in different
  // directions.
  _turn.Stop();
  _turn = mouse.TurnTo(GetRandomLookRotation(), LookAlignDuration).Curve(LookAlignCurve);
}
quat Waypoint::GetRandomLookRotation() const {
  // With the default angle of 180 and field of 60 the result lies between 150 and 210 degrees
  // around the y axis.
  return FromDegrees({0, LookDirectionAngle + Random::Real(-FieldOfView / 2, FieldOfView / 2), 0});
}

void TerrainManager::OnStart() {
  BakeTerrain();
  PutBackChests();
}

void TerrainManager::PutBackChests() {
  auto cafe = Saved::CurrentCafe();
  // The save holds the rewards but not their places, so each gets a new random place whenever the
  // scene starts.
  for (int reward : cafe->ChestRewards)
    ObjectFactory::CreateChestRewardObject(GetRandomActiveSkillWayPoint().Position, reward);
  for (int reward : cafe->ManagerSkillRewards)
    ObjectFactory::CreateManagerRewardObject(GetRandomActiveSkillWayPoint().Position, reward, 1);
}

void TerrainManager::BakeTerrain() {
  // Child number n of both parents belongs to stage n. A cafe without TowerSeats is skipped by the
  // null test in the loop.
  for (auto stages : {&Object(), CafeSceneManager::Instance()->Find("TowerSeats")})
    for (int stage = 0; stages && stage < stages->ChildCount(); stage++)
      stages->Child(stage)->SetActive(stage < OpenStages());
  // The stages are switched first, so the ground is built with the newly opened ones in place.
  Ground::Build();
  IsTerrainBaked = true;
  if (auto towers = ContextOf<ConstructWindowContext>()) towers->RefreshTowerList();  // there may be room for more
}

Task<> TerrainManager::UnlockTerrainFeedback() {
  constexpr double pause = 0.2;
  // The newest stage is the last open one, so the save must already hold the new stage.
  auto stage = Object().Child(OpenStages() - 1);
  if (!stage) co_return;
  std::vector<std::vector<Feedback*>> groups;
  for (auto name : {"Furniture", "Prop", "Path", "Stair"})
    if (auto group = stage->Find(name)) groups.push_back(group->GetAll<Feedback>(true));
  // Everything is hidden before the first object appears, or later groups would stand there while
  // earlier ones are revealed.
  for (auto& group : groups)
    for (auto feedback : group) feedback->Object().SetActive(false);
  for (auto& group : groups) {
    for (auto feedback : group) {
      feedback->Object().SetActive(true);
      feedback->Play();
      co_await Seconds(pause);
    }
    // Adds a second pause between groups. Two groups with 3 and 2 objects take 5 pauses plus 2,
    // which is 1.4 seconds.
    if (!group.empty()) co_await Seconds(pause);
  }
}

// Stages are appended in order: if stage 0 has 3 places, index 3 is the first place of stage 1.
// Opening a stage only adds to the end, so the indices of reserved places stay valid.
std::vector<SceneObject*> TerrainManager::PlacesOf(int child) const {
  std::vector<SceneObject*> places;
  for (int stage = 0; stage < std::min(OpenStages(), Object().ChildCount()); stage++)
    if (auto group = Object().Child(stage)->Child(child))
      for (auto& place : group->Children()) places.push_back(place.get());
  return places;
}

PlacedWaypoint TerrainManager::GetRandomWayPoint() const { return AnyPlaceOf(PlacesOf(WayPoints)); }

std::vector<vec3> TerrainManager::GetActiveSkillWayPoints() const {
  std::vector<vec3> positions;
  for (auto place : PlacesOf(ActiveSkillWayPoints)) positions.push_back(place->Position());
  return positions;
}
PlacedWaypoint TerrainManager::GetActiveSkillWayPoint(int index) const {
  return At(PlacesOf(ActiveSkillWayPoints), index);
}
PlacedWaypoint TerrainManager::GetRandomActiveSkillWayPoint() const {
  return AnyPlaceOf(PlacesOf(ActiveSkillWayPoints));
}
PlacedWaypoint TerrainManager::GetRandomNotReservedActiveSkillWayPoint() const {
  auto places = PlacesOf(ActiveSkillWayPoints);
  std::vector<int> free;
  for (int i = 0; i < std::ssize(places); i++) {
    auto state = _activeSkillWayPointStates.find(i);
    // A place that was never given a state counts as free.
    if (state == _activeSkillWayPointStates.end() || state->second != WaypointState::Reserved) free.push_back(i);
  }
  return free.empty() ? PlacedWaypoint() : At(places, AnyOf(free));
}
void TerrainManager::SetActiveSkillWayPointState(int index, WaypointState state) {
  // Ignores -1, so the index of a PlacedWaypoint that found nothing can be passed on unchecked.
  if (index >= 0) _activeSkillWayPointStates[index] = state;
}

Waypoint* TerrainManager::GetEmptyLazyWayPointOfRandomIndex() const {
  std::vector<Waypoint*> empty;
  for (auto place : PlacesOf(LazyWayPoints))
    if (auto waypoint = place->Get<Waypoint>(); waypoint && waypoint->State == WaypointState::Empty)
      empty.push_back(waypoint);
  return empty.empty() ? nullptr : AnyOf(empty);
}
bool TerrainManager::HasEmptyLazyWayPoint() const { return GetEmptyLazyWayPointOfRandomIndex() != nullptr; }

ANNOUNCE(StoryEvent{.Name = "TerrainStage_", .BeginAt = [](int stage) {
                      // The stage is saved first, because both the baking and the reveal read it
                      // from the save.
                      Saved::CurrentCafe()->SetTerrainStage(stage);
                      auto terrain = TerrainManager::Instance();
                      terrain->BakeTerrain();
                      terrain->StartRoutine("Reveal", terrain->UnlockTerrainFeedback());
                    }});
