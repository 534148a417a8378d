#pragma once

#include "game/data/items/item.h"
#include "game/save/change_event_type.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/floor/focus_popup_context.h"

class IngredientTower;

// The crew of one ingredient tower.
class WorkerCellContext : public Context {
 public:
  Property<std::string> Title, WorkerCount, Cost;
  Property<Picture> Sprite, CategorySprite;
  Property<bool> HasEnough, IsWorkerAddable;

  WorkerCellContext() = default;  // stays blank
  explicit WorkerCellContext(IngredientTower& tower);
  void Refresh();
  bool IsHirable() const;
  void AddWorker();
  void OfferFreeWorker();  // the next mouse is free

 private:
  Ref<IngredientTower> _ingredientTower;
  Item _cost{ItemType::MouseCoin, 0};
};

// The phone's app for hiring mice.
class WorkerWindowContext : public WindowContext {
 public:
  Property<std::string> WorkerCount;
  Dictionary WorkerExpParams;         // the bonus from each further mouse
  Property<bool> IsWorkerInviteSkip;  // new mice do not introduce themselves
  Collection<WorkerCellContext> WorkerCells;

  void Initialize() override;
  void RefreshWorkerList();
  void RefreshCrews();

 protected:
  void OnShowing() override;

 private:
  void OnSaveChanged(ChangeEventType type, const std::any& details);
};

// Shows the bonus from a new worker.
class WorkerInviteWindowContext : public FocusPopupContext {
 public:
  Property<std::string> Description;
  void SetWorkerDescription(int towerIndex);
};
