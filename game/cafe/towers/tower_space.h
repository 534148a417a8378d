#pragma once

#include "game/cafe/towers/tower.h"

// A place on the floor for one kind of tower. Its object is named after its number, its parent after the terrain stage.
class TowerSpace : public InteractableObject {
 public:
  TowerType SeatType{};
  bool IsIngredientEntranceRightSide = true;  // of a menu tower

  int SeatIndex = 0, TerrainStage = 0;
  Ref<::Tower> Tower;  // that stands here

  static TowerSpace* GetTowerSeat(int seatIndex);
  static int GetRemainTowerSeatCount(TowerType type);
  static int GetOpenTowerSeatCount(TowerType type);  // taken or not; more come when the floor grows
  // Shows the circles of the free seats for this kind.
  static void SetConstructCircleStatus(bool isConstruct, TowerType type);

  bool IsBuilt() const;
  bool HasCircle() const;  // something can be built or moved here just now
  float GetSpaceRadius() const;
  void RefreshTowerObject();  // according to the save
  void OnClickObject();       // builds, or moves the tower here
  void BuildTower(const DataTable::BuildOrder& build);
  void ShowFame(int fame, bool isSilent = false) const;  // gained by building or upgrading here

  void Created() override;
  void Started() override;
  void Destroyed() override;

 private:
  void OnRaycastReceived() override { OnClickObject(); }
  SceneObject* Circle() const;
  void ShowCircle(bool isShown);
  Task<> LookAtNewTower();
  void ReportBuilding(const DataTable::BuildOrder& build) const;
};
