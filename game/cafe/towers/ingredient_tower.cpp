/*
 * Produces an ingredient in endless rounds and hands it to the tower's workers. Produce brews,
 * waits until the workers stand in the queue, then sets Volume to one portion for each worker that
 * isn't lazy. Workers take portions through CanRation and Rationing, and the round ends when
 * Volume reaches 0. The queue is a list of workers whose order gives each its position on the
 * floor. Hiring and moving keep the worker objects with the tower.
 */
#include "game/cafe/towers/ingredient_tower.h"

#include "game/app/services/event_analytics_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/floor/hiring.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

void IngredientTower::Created() {
  Tower::Created();
  auto& model = *Model();
  _buildOrder = DataContainer::Instance()->GetBuildOrder(model.CafeIndex, model.TowerIndex, model.TowerSubIndex);
}

void IngredientTower::InitializeTower() {
  ShowVolume();
  while (std::ssize(WorkingWorkers) < Model()->WorkerCount) CreateWorkerObject(false);
  StartRoutine("Produce", Produce());
}

// ---- look-ups

IngredientTower* IngredientTower::GetIngredientTower(int seatIndex) {
  return dynamic_cast<IngredientTower*>(GetTower(seatIndex));
}
std::vector<IngredientTower*> IngredientTower::GetIngredientTowersByIngredientIndex(int ingredientIndex) {
  auto towers = GetAll<IngredientTower>();
  std::erase_if(towers, [=](auto tower) { return tower->TowerIndex() != ingredientIndex; });
  return towers;
}
std::vector<IngredientTower*> IngredientTower::GetIngredientTowersByMenuIndex(int menuTowerIndex) {
  auto towers = GetAll<IngredientTower>();
  std::erase_if(towers, [=](auto tower) { return tower->TargetMenuTowerIndex() != menuTowerIndex; });
  return towers;
}
MenuTower* IngredientTower::TargetMenuTower() const {
  std::vector<MenuTower*> targets;
  for (auto tower : GetAll<MenuTower>())
    if (tower->TowerIndex() == TargetMenuTowerIndex()) targets.push_back(tower);
  // With several towers of that menu each call may pick another one, which spreads the deliveries.
  return targets.empty() ? nullptr : AnyOf(targets);
}

// ---- a round: brew, wait, hand out

Task<> IngredientTower::Produce() {
  constexpr double glance = 0.1;
  for (;;) {
    // Every round takes at least a frame, so the loop gives way even if brewing takes no time and
    // there are no workers.
    co_await NextFrame();
    co_await Brew();
    while (!IsEverybodyWaiting()) co_await Seconds(glance);
    // Lets the next request choose a rest tower anew for this round.
    _restTower.reset();
    _isRationing = true;
    // With 5 workers of whom 1 is lazy, this round has 4 portions.
    Volume = static_cast<int>(WorkingWorkers.size()) - LazyWorkerCount();
    ShowVolume();
    while (Volume > 0) co_await NextFrame();
    _isRationing = false;
  }
}

Task<> IngredientTower::Brew() {
  PlayAnimation("Work", TimelineEnd::Loop);
  IsRefilling = true;
  float seconds = DataContainer::Instance()->ProductDict.Find(TowerIndex())->CookTime;
  for (float passed = 0; passed < seconds; passed += Clock::Delta()) {
    SetProgress(passed / seconds);
    FillTank();
    co_await NextFrame();
  }
  // The loop ends before it can report a full tank, so the last step is set here. FillTank reads
  // Progress and has to follow SetProgress.
  SetProgress(1);
  FillTank();
  // Without a Pour animation there is no wait.
  if (double pouring = PlayAnimation("Pour", TimelineEnd::None); pouring > 0) co_await Seconds(pouring);
  IsRefilling = false;
  PlayAnimation("Idle", TimelineEnd::Loop);
}

int IngredientTower::LazyWorkerCount() const {
  return static_cast<int>(
      std::ranges::count_if(WorkingWorkers, [](auto& worker) { return worker->State == MouseState::Lazy; }));
}
bool IngredientTower::IsEverybodyWaiting() const {
  auto waiting =
      std::ranges::count_if(WorkingWorkers, [](auto& worker) { return worker->State == MouseState::QueueRation; });
  // Lazy workers aren't waited for. A tower with more workers than places in its queue can start
  // once the number waiting equals the number of places, as the rest might take long to arrive.
  return waiting == std::ssize(WorkingWorkers) - LazyWorkerCount() || waiting == Queue().ChildCount();
}

// Only the water tank shows its level.
void IngredientTower::FillTank() {
  constexpr float height = 4.4f;
  if (TowerIndex() == TowerId::Water) SetPart("Tank/Fill", "_FillAmount", height * Progress);
}
void IngredientTower::ShowVolume() {
  if (auto volume = Object().Find("Portions/Volume")) {
    // The bar shows portions against all workers, lazy ones included: 3 portions for 4 workers
    // scale it to 0.75. The 1 avoids a division by zero before any worker exists, and an empty bar
    // keeps a height of 0.05.
    float full = static_cast<float>(std::max<size_t>(1, WorkingWorkers.size()));
    volume->ScaleTo({1, std::max(0.05f, std::min(1.f, static_cast<float>(Volume) / full)), 1}, 0.25)
        .Curve(Ease::InOutCirc);
  }
}

// ---- the queue

SceneObject& IngredientTower::Queue() const { return *Seat().Object().Find("Queue"); }
vec3 IngredientTower::QueuePosition(int place) const {
  auto& places = Queue().Children();
  // Beyond the placed positions, workers line up in a grid that starts at the place with the
  // lowest z. The first one extra stands 3.4 further along negative z. The fifth has beyond 4, so
  // it is in column 1 of the second row, at an offset of 3.4 in x and -6.8 in z.
  int beyond = place - static_cast<int>(places.size());
  if (beyond < 0) return places[place]->Position();
  constexpr int row = 3;  // places; each row is in front of the one before
  constexpr float apart = 3.4f;
  auto front = std::ranges::min_element(places, {}, [](auto& each) { return each->Position().z; });
  return (*front)->Position() + apart * vec3(beyond % row, 0, -1 - beyond / row);
}
// For a worker that isn't queued this gives the length of the queue, which QueueWorker uses to
// keep a worker from being added twice.
int IngredientTower::GetQueueIndex(const WorkerMouse& worker) const {
  auto place = std::ranges::find(_queuedWorkers, &worker, [](auto& queued) { return queued.Get(); });
  return static_cast<int>(place - _queuedWorkers.begin());
}
void IngredientTower::QueueWorker(WorkerMouse& worker) {
  if (GetQueueIndex(worker) == std::ssize(_queuedWorkers)) _queuedWorkers.push_back(worker);
}
vec3 IngredientTower::GetQueuePosition(const WorkerMouse& worker) const { return QueuePosition(GetQueueIndex(worker)); }
// The point to face: the place of the worker ahead, or the serving point for the first.
vec3 IngredientTower::GetQueueForwardPos(const WorkerMouse& worker) const {
  int place = GetQueueIndex(worker);
  return place == 0 ? RationEndPosition() : QueuePosition(place - 1);
}
vec3 IngredientTower::RationEndPosition() const { return ServingPosition() + vec3(0, 0, 1); }

bool IngredientTower::CanRation(const WorkerMouse& worker) const {
  // Only the first in the queue is served, and only between brews.
  return _isRationing && Volume > 0 && GetQueueIndex(worker) == 0 && GetCount(TargetMenuTowerIndex()) > 0;
}
void IngredientTower::Rationing() {
  if (Volume <= 0) return;
  Volume--;
  ShowVolume();
  // Removes whoever is first without asking who took the portion, so CanRation should hold for
  // that worker beforehand. Everybody behind moves up one place.
  _queuedWorkers.erase(_queuedWorkers.begin());
}
RestTower* IngredientTower::SetTargetRestTower() {
  // The first request of a round decides for all later ones, so the workers rest together. A
  // search that found nothing is remembered too, until the next round.
  if (!_restTower) _restTower = Ref(RestTower::GetEmptyRestTower());
  return _restTower->Get();
}

// ---- hiring

void IngredientTower::SetWorkerCostAsFree() {
  Model()->SetNextWorkerFree(true);
  Saved::Towers()->Changed(true, ChangeEventType::Worker);
}

void IngredientTower::AddWorker(bool isInvited) {
  Seat().ShowFame(Hiring::Hire(*Model()));
  EventAnalyticsManager::SetPlayerProperty("worker", Saved::Towers()->CalculateWorkerCount(Model()->CafeIndex));
  CreateWorkerObject(isInvited);
}

// Adds the worker to the save directly, without the fame and the analytics of AddWorker.
void IngredientTower::GiveWorker() {
  Saved::Towers()->AddWorker(Model()->Seat);
  CreateWorkerObject(false);
}

void IngredientTower::CreateWorkerObject(bool isInvited) {
  WorkingWorkers.push_back(ObjectFactory::CreateWorkerMouse(*this, isInvited));
}

void IngredientTower::MoveTower(int newSeat) {
  // Both lists are taken out before the move, because another object may stand for the tower
  // afterwards. They go to the tower found on the new seat, or back to this one if there is none.
  auto workers = std::exchange(WorkingWorkers, {});
  auto queue = std::exchange(_queuedWorkers, {});
  Tower::MoveTower(newSeat);
  auto moved = GetIngredientTower(newSeat);
  if (!moved) moved = this;  // it could not be moved
  moved->WorkingWorkers = workers;
  moved->_queuedWorkers = queue;
  // Each worker must be pointed to the tower that now holds it, or it would go on queuing at the
  // old one.
  for (auto& worker : workers) worker->SetIngredientTower(*moved);
}
