#pragma once

#include "game/foundation/singleton.h"

ENUM(WaypointState, Empty, Reserved)

// A place where a lazy worker settles.
class Waypoint : public Component {
 public:
  WaypointState State = WaypointState::Empty;
  float LookDirectionAngle = 180, FieldOfView = 60;  // degrees
  bool ShouldLookAlign = true;
  float LookAlignDuration = 0.35f;
  Ease LookAlignCurve = Ease::Linear;

  void LookAlign(SceneObject& mouse);  // turns it to a random direction in this field
  quat GetRandomLookRotation() const;

 private:
  Tween _turn;
};

struct PlacedWaypoint {
  int Index = -1;  // -1: there is none
  vec3 Position{0};
};

// The floor: it grows in stages, each with ground to walk on and places to go to.
class TerrainManager : public Singleton<TerrainManager> {
 public:
  bool IsTerrainBaked = false;

  void BakeTerrain();              // the stages that the save has opened
  Task<> UnlockTerrainFeedback();  // shows the objects of the newest stage one by one
  PlacedWaypoint GetRandomWayPoint() const;

  // ---- where managers use their skills
  std::vector<vec3> GetActiveSkillWayPoints() const;
  PlacedWaypoint GetActiveSkillWayPoint(int index) const;
  PlacedWaypoint GetRandomActiveSkillWayPoint() const;
  PlacedWaypoint GetRandomNotReservedActiveSkillWayPoint() const;
  void SetActiveSkillWayPointState(int index, WaypointState state);

  // ---- where workers doze
  bool HasEmptyLazyWayPoint() const;
  Waypoint* GetEmptyLazyWayPointOfRandomIndex() const;

 protected:
  void OnAwake() override { IsPersistent = false; }
  void OnStart() override;

 private:
  void PutBackChests();
  std::vector<SceneObject*> PlacesOf(int child) const;  // of all open stages
  std::map<int, WaypointState> _activeSkillWayPointStates;
};
