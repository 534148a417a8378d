#pragma once

#include "game/cafe/towers/tower.h"

class MenuTower;
class RestTower;
class WorkerMouse;

// Brews a batch, waits for its workers in its queue, gives each a portion, and begins again. The workers carry the
// portions to a menu tower, whose menus earn more for it.
class IngredientTower : public Tower {
 public:
  int Volume = 0;  // portions left
  bool IsRefilling = false;
  std::vector<Ref<WorkerMouse>> WorkingWorkers;

  // ---- those of the loaded cafe
  static IngredientTower* GetIngredientTower(int seatIndex);  // or none
  static std::vector<IngredientTower*> GetIngredientTowersByIngredientIndex(int ingredientIndex);
  static std::vector<IngredientTower*> GetIngredientTowersByMenuIndex(int menuTowerIndex);  // that supply it

  // ---- where its portions go
  int TargetMenuTowerIndex() const { return _buildOrder->TargetTowerIndex; }
  MenuTower* TargetMenuTower() const;  // one of them, or none

  // ---- workers
  void SetWorkerCostAsFree();      // the next one is a present
  void AddWorker(bool isInvited);  // who calls it has checked that it can be hired
  void GiveWorker();               // it costs nothing, and brings neither fame nor progress in quests

  // ---- the queue
  void QueueWorker(WorkerMouse& worker);
  int GetQueueIndex(const WorkerMouse& worker) const;  // behind the last one for who has not joined it
  vec3 GetQueuePosition(const WorkerMouse& worker) const;
  vec3 GetQueueForwardPos(const WorkerMouse& worker) const;
  vec3 ServingPosition() const { return QueuePosition(0); }
  vec3 RationEndPosition() const;
  bool CanRation(const WorkerMouse& worker) const;
  void Rationing();                 // the first in the queue gets a portion and leaves it
  RestTower* SetTargetRestTower();  // all workers of a round rest at the same one

  void Created() override;
  void MoveTower(int newSeat) override;

 protected:
  void InitializeTower() override;

 private:
  Task<> Produce();
  Task<> Brew();
  bool IsEverybodyWaiting() const;
  int LazyWorkerCount() const;
  void CreateWorkerObject(bool isInvited);
  void FillTank();
  void ShowVolume();
  vec3 QueuePosition(int place) const;
  SceneObject& Queue() const;  // its places are those of the seat

  const DataTable::BuildOrder* _buildOrder = nullptr;
  std::vector<Ref<WorkerMouse>> _queuedWorkers;
  bool _isRationing = false;
  std::optional<Ref<RestTower>> _restTower;  // of this round
};
