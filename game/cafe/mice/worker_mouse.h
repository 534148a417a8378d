#pragma once

#include "game/cafe/mice/mouse.h"
#include "game/logic/buff_logic.h"

class IngredientTower;
class MenuTower;
class RestTower;
class Waypoint;

// Queues at its ingredient tower, carries a portion to a menu tower, rests, and comes back. Sometimes it goes off to
// doze somewhere until it is woken.
class WorkerMouse : public Mouse {
 public:
  int CarryIngredientId = 0;

  static std::vector<WorkerMouse*> GetLazyWorkers();  // that doze in the loaded cafe
  void SetIngredientTower(IngredientTower& tower);
  IngredientTower* Tower() const { return _ingredientTower.Get(); }
  void Destroyed() override;

 protected:
  void OnInitialized() override;
  void OnClicking() override { _isWakingUp = true; }
  void OnUpset() override;
  void OnClicked() override;
  Task<> EnterState() override;
  Task<> StepState() override;

 private:
  void DeployWork();
  void BeLazyOrDeployWork();
  void Arrive();
  Task<> Queue();
  Task<> TakePortion();
  Task<> Deliver();
  Task<> Rest();
  Task<> Doze();
  void OnBuffChanged(BuffType type);

  Ref<IngredientTower> _ingredientTower;
  Ref<MenuTower> _menuTower;
  Ref<RestTower> _restTower;
  Ref<Waypoint> _waypoint;  // where it dozes
  bool _isWakingUp = false;
  float _speed = 0, _acceleration = 0;
};
