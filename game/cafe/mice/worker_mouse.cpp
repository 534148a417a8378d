/*
 * Runs a worker through its round: queue at the ingredient tower, take a portion, throw it into a
 * menu tower, rest if a rest tower is found, then start over or go off to doze until a tap wakes
 * it. EnterState sends a moving mouse towards MoveTarget, StepState does the work of the current
 * state, and Arrive turns the target into the next state. MoveTarget and the tower or waypoint
 * that goes with it must therefore be set before SetState(Move).
 */
#include "game/cafe/mice/worker_mouse.h"

#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/mouse_behaviour.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/deeds.h"
#include "game/logic/floor/in_game_event_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/collect_effect.h"

std::vector<WorkerMouse*> WorkerMouse::GetLazyWorkers() {
  auto workers = Scenes::FindAll<WorkerMouse>();
  std::erase_if(workers, [](auto worker) { return worker->State != MouseState::Lazy; });
  return workers;
}

void WorkerMouse::SetIngredientTower(IngredientTower& tower) { _ingredientTower = tower; }

void WorkerMouse::OnInitialized() {
  Mouse::OnInitialized();
  // The plain values are kept and each change starts from them: a speed of 3 becomes 6 with music
  // and 3 again after it, however often the buff returns.
  _speed = Agent().Speed;
  _acceleration = Agent().Acceleration;
  Listen(GameLogic::Buff().OnBuffActivated, &WorkerMouse::OnBuffChanged);
  Listen(GameLogic::Buff().OnBuffDeactivated, &WorkerMouse::OnBuffChanged);
  // Called by hand once, because the music may already be playing when this mouse arrives.
  OnBuffChanged(BuffType::Jazz);
  // Uses the ingredient tower, which must be set by now.
  DeployWork();
}

void WorkerMouse::Destroyed() {
  // Otherwise the place would stay reserved for a mouse that no longer exists.
  if (_waypoint) _waypoint->State = WaypointState::Empty;
  Mouse::Destroyed();
}

// Music makes them twice as fast.
void WorkerMouse::OnBuffChanged(BuffType type) {
  if (type != BuffType::Jazz) return;
  float factor = GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz) ? 2 : 1;
  Agent().Speed = _speed * factor;
  Agent().Acceleration = _acceleration * factor;
}

// ---- where to

void WorkerMouse::DeployWork() {
  MoveTarget = ::MoveTarget::IngredientTower;
  CarryIngredientId = _ingredientTower->TowerIndex();
  SetState(MouseState::Move);
}

// A mouse on its way to doze is still in the state Move but no longer counts. Of five workers with
// one lazy and one walking to a waypoint, three are awake.
static int AwakeWorkersOf(const IngredientTower& tower) {
  return std::ranges::count_if(tower.WorkingWorkers, [](auto& worker) {
    bool isOnTheWay = worker->State == MouseState::Move && worker->MoveTarget == MoveTarget::WayPoint;
    return worker->State != MouseState::Lazy && !isOnTheWay;
  });
}

void WorkerMouse::BeLazyOrDeployWork() {
  if (!TerrainManager::Instance()->HasEmptyLazyWayPoint() ||
      !GameLogic::InGameEvent().CanTriggerWorkerMouseLazyEvent(AwakeWorkersOf(*_ingredientTower))) {
    DeployWork();
    return;
  }
  _waypoint = TerrainManager::Instance()->GetEmptyLazyWayPointOfRandomIndex();
  // Reserved before the walk begins, so that the place is marked as taken while the mouse is still
  // on its way.
  _waypoint->State = WaypointState::Reserved;
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

Task<> WorkerMouse::EnterState() {
  if (State == MouseState::QueueRation) LookAtLevel(_ingredientTower->GetQueueForwardPos(*this));
  if (State != MouseState::Move) co_return;
  switch (MoveTarget) {
    case ::MoveTarget::IngredientTower:
      // Its place depends on the queue, so it has to join before it asks for the position.
      _ingredientTower->QueueWorker(*this);
      WalkTo(_ingredientTower->GetQueuePosition(*this));
      break;
    case ::MoveTarget::MenuTower:
      if (_menuTower) WalkTo(_menuTower->NextThrowingPlace());
      break;
    case ::MoveTarget::RestTower:
      if (_restTower) WalkTo(_restTower->NavTargetPosition());
      break;
    default:
      if (_waypoint) WalkTo(_waypoint->Object().Position());
  }
}

Task<> WorkerMouse::StepState() {
  switch (State) {
    case MouseState::Move:
      if (IsReachedDestination()) Arrive();
      break;
    case MouseState::QueueRation:
      co_await Queue();
      break;
    case MouseState::Rationing:
      co_await TakePortion();
      break;
    case MouseState::ReadyPut:
      // If the menu tower is gone the mouse goes on too, and Deliver throws without adding
      // anything; waiting here would never end.
      if (!_menuTower || _menuTower->CanAddIngredient(CarryIngredientId)) SetState(MouseState::PuttingIngredient);
      break;
    case MouseState::PuttingIngredient:
      co_await Deliver();
      break;
    case MouseState::Resting:
      co_await Rest();
      break;
    case MouseState::Lazy:
      co_await Doze();
      break;
    default:
      break;
  }
}

void WorkerMouse::Arrive() {
  SetWalkAnimation(false);
  switch (MoveTarget) {
    case ::MoveTarget::IngredientTower:
      SetState(MouseState::QueueRation);
      break;
    case ::MoveTarget::MenuTower:
      SetState(MouseState::ReadyPut);
      break;
    case ::MoveTarget::RestTower:
      SetState(MouseState::Resting);
      break;
    default:
      SetState(MouseState::Lazy);
      break;
  }
}

// ---- work

Task<> WorkerMouse::Queue() {
  constexpr float closeEnough = 0.5f;
  auto place = _ingredientTower->GetQueuePosition(*this);
  // Compares positions on the floor only and ignores height. With a stop distance of 0.5 the mouse
  // sets off once its place is more than 1 away, so small shifts do not make it walk.
  if (glm::distance(vec2(place.x, place.z), vec2(Object().Position().x, Object().Position().z)) >
      Agent().StopDistance + closeEnough) {
    WalkTo(place);
  } else {
    // Only a mouse that has just walked is stopped and turned; one that already stands keeps
    // whatever Fidget plays.
    if (_lastAnimationWasWalk) {
      SetWalkAnimation(false);
      LookAtLevel(_ingredientTower->GetQueueForwardPos(*this));
    }
    if (_ingredientTower->CanRation(*this)) {
      // Follows the question without a wait between, so no other mouse can step in after the
      // answer.
      _ingredientTower->Rationing();
      SetState(MouseState::Rationing);
      co_return;
    }
    Fidget();
  }
  co_return;
}

Task<> WorkerMouse::TakePortion() {
  constexpr double step = 0.5;
  ObjectFactory::CreateIngredientObject(CarryIngredientId, Hand());
  SetWalkAnimation(true);
  // The position is set directly until the step aside is over, so the walker must not steer
  // meanwhile.
  Agent().SetEnabled(false);
  Object().SetPosition(_ingredientTower->ServingPosition());
  LookAtLevel(_ingredientTower->RationEndPosition());
  co_await Object().MoveTo(_ingredientTower->RationEndPosition(), step).Curve(Ease::Linear);
  Agent().SetEnabled(true);
  _menuTower = _ingredientTower->TargetMenuTower();
  if (!_menuTower) {  // no menu tower needs it
    EmptyHands();
    DeployWork();
    co_return;
  }
  // Must come before the state changes, because the walk starts there and some paths are open only
  // to mice with baggage.
  SetBaggage(true);
  MoveTarget = ::MoveTarget::MenuTower;
  SetState(MouseState::Move);
}

Task<> WorkerMouse::Deliver() {
  constexpr double throwing = 1;
  Agent().Halt();
  if (_menuTower) {
    LookAtLevel(_menuTower->Object().Position());
    // The ingredient counts at once, while the portion stays in the hand until the throw has been
    // played.
    _menuTower->AddIngredient(CarryIngredientId);
  }
  SetBaggage(false);
  Anim().Play("Throw");
  co_await Seconds(throwing);
  Agent().Resume();
  EmptyHands();
  _menuTower = nullptr;
  _restTower = _ingredientTower->SetTargetRestTower();
  if (!_restTower) {
    BeLazyOrDeployWork();
    co_return;
  }
  _restTower->GuestReserve();
  MoveTarget = ::MoveTarget::RestTower;
  SetState(MouseState::Move);
}

Task<> WorkerMouse::Rest() {
  constexpr double pause = 10;
  // Remembered for the whole rest, because what is hidden now must be restored even if the tower
  // disappears meanwhile.
  bool hasVisited = _restTower && _restTower->GuestVisit(Object());
  if (hasVisited) {  // the tower shows a figure in its place
    PutBubbleAside();
    Agent().SetEnabled(false);
    Body().SetActive(false);
    Object().SetPosition(_restTower->Object().Position());
  }
  co_await Seconds(pause);
  // Back to the spot where it arrived, before the walker is switched on again; until now it was at
  // the tower's own position.
  if (hasVisited && _restTower) Object().SetPosition(_restTower->NavTargetPosition());
  // Also after a refused visit, since Deliver has made a reservation for this mouse.
  if (_restTower) _restTower->GuestExit(Object());
  if (hasVisited) {
    Body().SetActive(true);
    Agent().SetEnabled(true);
    BringBubbleBack();
  }
  BeLazyOrDeployWork();
}

// ---- dozing

Task<> WorkerMouse::Doze() {
  if (_waypoint && _waypoint->ShouldLookAlign) _waypoint->LookAlign(Object());
  Agent().Halt();
  _canReceiveClickEvent = false;
  auto& pastime = *Object().Get<MouseLazyBehaviour>();
  // Cleared first, because the value may be left from an earlier doze and would end the wait below
  // at once.
  Anim().Set("IsLazyIdle", 0);
  pastime.PlayWithAnimationChange();
  co_await Until([this] { return Anim().Get("IsLazyIdle") > 0; });
  pastime.InvokeManualSpawnRequests();
  _canReceiveClickEvent = true;
  // OnClicking sets this flag at any time, so it is cleared right before the wait; only taps from
  // here on wake the mouse.
  _isWakingUp = false;
  co_await Until([this] { return _isWakingUp; });
  _canReceiveClickEvent = false;
  pastime.PlayWakeUpEffect();
  CollectEffect::ExecuteEffect(GameLogic::InGameEvent().OnLazyWorkerWakeUp(),
                               CameraManager::Instance()->ScreenPointOf(Object().Position()));
  SoundManager::Instance()->Play(SoundChannel::SFX, "FruitDrop");
  if (_waypoint) _waypoint->State = WaypointState::Empty;
  // Forgotten as soon as it is free, so that Destroyed cannot later empty a place that another
  // mouse has reserved.
  _waypoint = nullptr;
  // Raised for one frame to let the animation go on, then lowered; the mouse leaves only when the
  // animator shows it above 0 again.
  Anim().Set("MoveNext", 1);
  co_await NextFrame();
  Anim().Set("MoveNext", 0);
  co_await Until([this] { return Anim().Get("MoveNext") > 0; });
  Agent().Resume();
  _canReceiveClickEvent = true;
  DeployWork();
}

void WorkerMouse::OnClicked() {
  SoundManager::Instance()->Play(SoundChannel::SFX, fmt::format("Mouse_{}", Random::Int(0, 3)));
}
void WorkerMouse::OnUpset() { Tell(Deed::TeaseWorker); }
