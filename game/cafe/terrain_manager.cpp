#include "game/cafe/terrain_manager.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/foundation/collection_extensions.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(TerrainManager, IsPersistent)
FIELDS(Waypoint, LookDirectionAngle, FieldOfView, ShouldLookAlign)

namespace {
constexpr int WayPoints = 6, ActiveSkillWayPoints = 7, LazyWayPoints = 8;  // children of a stage

int OpenStages() { return SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->TerrainStage + 1; }
}  // namespace

void Waypoint::LookAlign(SceneObject& mouse) {
  float angle = LookDirectionAngle + static_cast<float>(Random::Real(-FieldOfView / 2, FieldOfView / 2));
  mouse.TurnTo(FromDegrees({0, angle, 0}), 0.35).Curve(Ease::Linear);
}

void TerrainManager::OnStart() { BakeTerrain(); }

void TerrainManager::BakeTerrain() {
  for (auto stages : {&Object(), CafeSceneManager::Instance()->Find("TowerSeats")})
    for (int stage = 0; stages && stage < stages->ChildCount(); stage++)
      stages->Child(stage)->SetActive(stage < OpenStages());
  Ground::Build();
  IsTerrainBaked = true;
}

Task<> TerrainManager::UnlockTerrainFeedback() {
  constexpr double pause = 0.2;
  auto stage = Object().Child(OpenStages() - 1);
  if (!stage) co_return;
  std::vector<std::vector<Feedback*>> groups;
  for (auto name : {"Furniture", "Prop", "Path", "Stair"})
    if (auto group = stage->Find(name)) groups.push_back(group->GetAll<Feedback>(true));
  for (auto& group : groups)
    for (auto feedback : group) feedback->Object().SetActive(false);
  for (auto& group : groups) {
    for (auto feedback : group) {
      feedback->Object().SetActive(true);
      feedback->Play();
      co_await Seconds(pause);
    }
    if (!group.empty()) co_await Seconds(pause);
  }
}

std::vector<SceneObject*> TerrainManager::PlacesOf(int child) const {
  std::vector<SceneObject*> places;
  for (int stage = 0; stage < std::min(OpenStages(), Object().ChildCount()); stage++)
    if (auto group = Object().Child(stage)->Child(child))
      for (auto& place : group->Children()) places.push_back(place.get());
  return places;
}

PlacedWaypoint TerrainManager::GetRandomWayPoint() const {
  auto places = PlacesOf(WayPoints);
  if (places.empty()) return {};
  int index = Random::Int(0, static_cast<int>(places.size()));
  return {index, places[index]->Position()};
}

PlacedWaypoint TerrainManager::GetRandomActiveSkillWayPoint(bool isFree) const {
  auto places = PlacesOf(ActiveSkillWayPoints);
  std::vector<int> fitting;
  for (int i = 0; i < std::ssize(places); i++) {
    auto state = _activeSkillWayPointStates.find(i);
    if (!isFree || state == _activeSkillWayPointStates.end() || state->second != WaypointState::Reserved)
      fitting.push_back(i);
  }
  if (fitting.empty()) return {};
  int index = Shuffle(fitting)[0];
  return {index, places[index]->Position()};
}
void TerrainManager::SetActiveSkillWayPointState(int index, WaypointState state) {
  if (index >= 0) _activeSkillWayPointStates[index] = state;
}
bool TerrainManager::IsActiveSkillWayPointHasReward(int index) const {
  auto state = _activeSkillWayPointStates.find(index);
  return state != _activeSkillWayPointStates.end() && state->second == WaypointState::RewardCreated;
}

Waypoint* TerrainManager::GetEmptyLazyWayPointOfRandomIndex() const {
  std::vector<Waypoint*> empty;
  for (auto place : PlacesOf(LazyWayPoints))
    if (auto waypoint = place->Get<Waypoint>(); waypoint && waypoint->State == WaypointState::Empty)
      empty.push_back(waypoint);
  return empty.empty() ? nullptr : Shuffle(empty)[0];
}
bool TerrainManager::HasEmptyLazyWayPoint() const { return GetEmptyLazyWayPointOfRandomIndex() != nullptr; }
