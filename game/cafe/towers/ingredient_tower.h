#pragma once

#include "game/cafe/towers/tower.h"

class MenuTower;
class RestTower;
class WorkerMouse;

// Brews a batch, waits until its workers have queued, gives each a portion, and begins again. The workers carry the
// portions to a menu tower, whose menus sell for more because of this tower.
class IngredientTower : public Tower {
 public:
  int Volume = 0;  // portions left
  bool IsRefilling = false;
  std::vector<Ref<WorkerMouse>> WorkingWorkers;

  // ---- those of the loaded cafe
  static IngredientTower* GetIngredientTower(int seatIndex);  // or null
  static std::vector<IngredientTower*> GetIngredientTowersByIngredientIndex(int ingredientIndex);
  static std::vector<IngredientTower*> GetIngredientTowersByMenuIndex(int menuTowerIndex);  // that supply it

  // ---- where its portions go
  int TargetMenuTowerIndex() const { return _buildOrder->TargetTowerIndex; }
  MenuTower* TargetMenuTower() const;  // a random one of them, or null

  // ---- workers
  void SetWorkerCostAsFree();      // the next one is free
  void AddWorker(bool isInvited);  // the caller has checked that one can be hired
  void GiveWorker();               // free, but without fame or progress in quests

  // ---- the queue
  void QueueWorker(WorkerMouse& worker);
  int GetQueueIndex(const WorkerMouse& worker) const;  // the end of the queue for a worker who has not joined it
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
  SceneObject& Queue() const;  // its places belong to the seat

  const DataTable::BuildOrder* _buildOrder = nullptr;
  std::vector<Ref<WorkerMouse>> _queuedWorkers;
  bool _isRationing = false;
  std::optional<Ref<RestTower>> _restTower;  // of this round
};
