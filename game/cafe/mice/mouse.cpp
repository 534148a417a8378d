/*
 * Drives a mouse through its states. SetState remembers the previous state, tells the listeners
 * and restarts the state routine, which calls EnterState once and then StepState each frame;
 * subclasses fill in both. Taps can lead to the reactions Clicking, Angry and Tumble, which are
 * played here and then return to the previous state. Crossing a link is a routine of its own, and
 * the state routine waits while IsLinkMoving is set.
 */
#include "game/cafe/mice/mouse.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/mouse_behaviour.h"
#include "game/data/tables/cafe.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(MouseSound, Footstep, Throw)

void Mouse::Initialize(bool isInvited) {
  Object().SetPosition(CafeSceneManager::Instance()->GetWorkerSpawnPosition());
  Object().SetRotation(FromDegrees({0, 180, 0}));
  _isArriving = isInvited;
  // An invited mouse greets at the entrance first; InviteRoutine then calls this again with false
  // for the set-up below.
  if (isInvited) {
    StartRoutine("State", InviteRoutine());
    return;
  }
  Agent().CrossesLinks = false;  // Cross() does that, with animations
  SetBaggage(false);
  OnInitialized();
  if (auto home = UIWindow::Get(WindowName::Home)) Listen(home->OnDefocus, &Mouse::RemoveInteractableBubble);
}

Task<> Mouse::InviteRoutine() {
  constexpr double hello = 5, stay = 7.683;
  // With the agent off, taps on the mouse are ignored during the greeting.
  Agent().SetEnabled(false);
  auto entrance = CafeSceneManager::Instance()->TriggerWorkerInvite();
  Object().SetPosition(entrance);
  Focus(true);
  UINavigation::Push(WindowName::WorkerInvite, {.KeepsBeforeInteractable = true});
  ContextOf<InGameWindowContext>()->AddSpeechBubbleContext(Object(), Localization::TermsUnder("Speech/WorkerInvite"),
                                                           {0, 250, 0}, hello);
  for (auto gesture : {"Wave", "Idle_2"}) {
    Anim().Play(gesture);
    co_await Seconds(stay / 2);
  }
  Agent().SetEnabled(true);
  Agent().Warp(entrance);
  Initialize(false);
  bool isWatched = IsFocused && UINavigation::ContainsWindow(WindowName::FocusMode);
  if (isWatched) CameraManager::Instance()->SetCameraVolumeEnabled(true);  // or machines would hide it at work
}

// ---- states

void Mouse::SetState(MouseState state) {
  // Listeners hear of the change before the new routine starts, so they can clean up after the old
  // state. Setting the same state again restarts it and makes it its own previous state.
  _previousState = std::exchange(State, state);
  Object().Get<MouseAnimationObjectSpawner>()->ClearManualSpawnInstances();
  OnStateChanged.Raise(_previousState, state);
  StartRoutine("State", RunState());
}

// Waiting before EnterState keeps a state that was set during a crossing from steering an agent
// that is switched off.
Task<> Mouse::RunState() {
  while (IsLinkMoving) co_await NextFrame();
  co_await EnterState();
  for (;; co_await NextFrame()) {
    if (Agent().Link()) StartRoutine("Link", Cross(Agent().Link()));  // continues even if the state changes
    while (IsLinkMoving) co_await NextFrame();
    bool isReacting = State == MouseState::Clicking || State == MouseState::Angry || State == MouseState::Tumble;
    co_await (isReacting ? ShowReaction() : StepState());
  }
}

// ---- walking

void Mouse::WalkTo(vec3 target) {
  // A turn still running would fight the agent over the rotation.
  _turn.Stop();
  if (!_lastAnimationWasWalk) SetWalkAnimation(true);
  Agent().GoTo(target);
}
// A disabled agent does not count as arrived. A mouse bound for a menu tower has arrived within 3
// metres, others within the stop distance plus 5 centimetres.
bool Mouse::IsReachedDestination() const {
  constexpr float atCounter = 3;
  auto& agent = Agent();
  return agent.IsEnabled() &&
         agent.Remaining() <= (MoveTarget == ::MoveTarget::MenuTower ? atCounter : agent.StopDistance + 0.05f);
}
void Mouse::SetWalkAnimation(bool isWalking) {
  _lastAnimationWasWalk = isWalking;
  Anim().Play(std::string(isWalking ? "Run" : "Idle") + (IsObjectHolderEmpty() ? "" : "_Carry"));
}
// The first call plays nothing and just sets the time; after that, clips are at least 3 to 9
// seconds apart.
void Mouse::Fidget() {
  if (Clock::Time() < _nextFidget) return;
  if (_nextFidget > 0) Anim().Play(fmt::format("Idle_{}", Random::Int(0, 3)));
  _nextFidget = Clock::Time() + Random::Real(3, 9);
}
// Aims at the mouse's own height, so it turns without tilting: a place 3 metres along x gives 90
// degrees. Within a centimetre there is no useful direction, so it stays as it is.
void Mouse::LookAtLevel(vec3 place) {
  place.y = Object().Position().y;
  auto way = place - Object().Position();
  if (glm::length(way) > 0.01f) TurnTo(FromDegrees({0, glm::degrees(std::atan2(way.x, way.z)), 0}));
}
void Mouse::LookAtPlayer() { TurnTo(FromDegrees({0, 180, 0})); }
void Mouse::TurnTo(quat rotation) {
  constexpr double glance = 0.15;
  _turn.Stop();
  _turn = Object().TurnTo(rotation, glance);
}
void Mouse::EmptyHands() {
  if (auto carried = Hand().Child(0)) carried->Destroy();
}
// Sets the whole list afresh, so passing false takes WithBaggage away again.
void Mouse::SetBaggage(bool hasBaggage) {
  Agent().Areas = "Slope Furniture Sliding Umbrella Pole MouseHole";
  if (hasBaggage) Agent().Areas.Add("WithBaggage");
}

// ---- slides, umbrellas, poles and holes lead from one floor to another

Task<> Mouse::Cross(Ref<GroundLink> link) {
  constexpr float atTheWay = 1;
  constexpr double diving = 0.25;
  // Read now, because the link may be gone after the waits below.
  bool isHole = link->Area.Has("MouseHole"), isSlide = link->Area.Has("Sliding");
  auto exit = link->End->Rotation();
  std::vector<vec3> way;
  if (auto points = link->Object().Find("Way"))
    for (auto& point : points->Children()) way.push_back(point->Position());
  way.push_back(link->End->Position());

  PutBubbleAside();
  IsLinkMoving = true;
  BroadcastLinkMovingStatus();
  Agent().SetEnabled(false);
  if (way.size() > 1 && glm::distance(Object().Position(), way[0]) > atTheWay) {  // it gets there unseen
    Body().SetActive(false);
    co_await Travel({way[0]});
    Body().SetActive(true);
  }
  if (link) Pose(*link);
  if (isHole) co_await Body().ScaleTo(vec3(0.01f), diving);
  co_await Travel(way, isSlide);
  TurnTo(exit);
  if (isHole) co_await Body().ScaleTo(vec3(1), diving);
  if (isHole && IsFocused) CameraManager::Instance()->LockOrbitCamera(false);
  Land();
}

Task<> Mouse::Travel(std::vector<vec3> way, bool leansAhead) {
  constexpr float speed = 5;
  float length = 0;
  // The exchange hands out the old place and moves on to the next, so this adds up the legs from
  // the present position. A way of 10 metres takes 2 seconds.
  for (auto place = Object().Position(); auto& next : way) length += glm::distance(std::exchange(place, next), next);
  co_await Object().MoveAlong(way, length / speed, leansAhead).Curve(Ease::Linear);
}

// On umbrellas and poles the hand is hidden together with what it carries, until Land shows it
// again. The camera is turned and locked just for a mouse in focus.
void Mouse::Pose(const GroundLink& link) {
  if (link.Area.Has("Sliding")) {
    Anim().Play("Sliding_Idle");
  } else if (link.Area.Has("Umbrella")) {
    Anim().Play("Y_Up");
    Hand().SetActive(false);
    Body().Find("Body/HandRight")->SetActive(true);
    LookAtLevel(link.End->Position());
  } else if (link.Area.Has("Pole")) {
    Anim().Play("Y_Down");
    Hand().SetActive(false);
    LookAtLevel(link.Start->Position() + link.Start->Forward());
  } else if (link.Area.Has("MouseHole") && IsFocused) {
    CameraManager::Instance()->RotateOrbitCamera(link.Start->Rotation());
    CameraManager::Instance()->LockOrbitCamera(true);
  }
}

// Restores the hands without asking which pose it was. IsLinkMoving is cleared before the
// broadcast, because ManagerMouse reads it there to tell whether it is busy.
void Mouse::Land() {
  Hand().SetActive(true);
  Body().Find("Body/HandRight")->SetActive(false);
  Agent().EndLink();
  Agent().SetEnabled(true);
  SetWalkAnimation(true);
  IsLinkMoving = false;
  BroadcastLinkMovingStatus();
  BringBubbleBack();
}

// ---- taps

void Mouse::PlayFocusHaptic() const { HapticUtil::PlayPresetSuccess(); }

void Mouse::OnClickObject() {
  constexpr int secondCafe = 1;  // in the first one there is too much else to learn
  if (!Saved::Cafes()->CafeModelDict.Find(secondCafe) || !Agent().IsEnabled() || !_canReceiveClickEvent ||
      CameraManager::Instance()->IsCameraMoving())
    return;
  // Read before OnClicking, so that a state changed there does not alter the answer.
  bool isOnlyWoken = State == MouseState::Lazy && !_wantsPhoto;  // it goes back to work, and the home screen stays
  OnClicking();
  if (UINavigation::IsCurrent(WindowName::Home) && !isOnlyWoken) Focus(true);
  if (!HasTimeForPlayer()) return;
  if (GameLogic::Content().IsContentUnlocked(ContentType::Staffing)) PlaySpecialBehaviourOrDefault();
  OnClicked();
}

// The reactions are left out, so a tap cannot make one reaction the previous state of another, to
// which it would then return.
bool Mouse::HasTimeForPlayer() const {
  return State == MouseState::Idle || State == MouseState::Move || State == MouseState::QueueRation;
}

void Mouse::OnShowingSpecialAnimation() {
  if (!Agent().IsEnabled() || CameraManager::Instance()->IsCameraMoving()) return;
  if (UINavigation::IsCurrent(WindowName::Home)) Focus(true);
  if (HasTimeForPlayer()) SetState(MouseState::Special);
}

// The removal clears _wantsPhoto, so it is set afterwards.
void Mouse::AddInteractableBubble() {
  RemoveInteractableBubble();
  _wantsPhoto = true;
  ShowBubble(ObjectFactory::GetGameSprite("UI_Bubble_Camera"));
}

void Mouse::RemoveInteractableBubble() {
  _wantsPhoto = false;
  OnRemoveInteractableBubble.Raise();
}

void Mouse::BringBubbleBack() {
  if (_wantsPhoto) AddInteractableBubble();
}

// The bubble goes last: OnClickObject still needs _wantsPhoto, or a lazy mouse would count as only
// woken and not get the focus there.
void Mouse::OnClickBubble() {
  OnClickObject();
  if (!IsFocused && CanTapFloor()) Focus(true);  // even while it takes its portion
  if (IsFocused) ContextOf<FocusModeWindowContext>()->PressPhotoButton();
  RemoveInteractableBubble();
}

// A tap that does not yet bring on a special state adds to the temper's stack and gives plain
// surprise.
void Mouse::PlaySpecialBehaviourOrDefault() {
  auto& temper = *Object().Get<MouseSpecialBehaviour>();
  if (temper.IsPlayable()) {
    SetState(temper.SelectState());
    return;
  }
  temper.AddStack();
  SetState(MouseState::Clicking);
}

// While angry or fallen, the mouse takes no taps and gathers no stack until the animation's
// MoveNext rises above 0. Both are allowed again before SetState resumes the interrupted state,
// and the walk or idle clip is restored with it.
Task<> Mouse::ShowReaction() {
  constexpr double surprise = 0.5;
  auto goesOn = _previousState;
  bool wasWalking = _lastAnimationWasWalk;
  Agent().Halt();
  if (State == MouseState::Clicking) {
    Anim().Play("Surprise");
    PlayTapHaptic();
    LookAtPlayer();
    co_await Seconds(surprise);
    Saved::User()->AddStatistic(StatId::TouchedMice, 1);
  } else {
    auto& temper = *Object().Get<MouseSpecialBehaviour>();
    OnUpset();
    _canReceiveClickEvent = false;
    temper.SetStackable(false);
    if (State == MouseState::Angry)
      LookAtLevel(CameraManager::Instance()->GetCamera(CameraType::Main)->Object().Position());
    else
      LookAtPlayer();
    temper.Play(State, !IsObjectHolderEmpty());
    co_await Until([this] { return Anim().Get("MoveNext") > 0; });
    temper.SetStackable(true);
    _canReceiveClickEvent = true;
  }
  Agent().Resume();
  SetWalkAnimation(wasWalking);
  SetState(goesOn);
}

// ---- sounds

void MouseSound::Footstep() { Play("MouseFootstep"); }
void MouseSound::Throw() { Play(fmt::format("PutIngredient_{}", Random::Int(0, 3))); }
// Just the mouse in focus is heard; a figure with no Mouse above it stays silent.
void MouseSound::Play(const std::string& sound) {
  auto mouse = Object().GetAbove<Mouse>();
  if (mouse && mouse->IsFocused) SoundManager::Instance()->Play(SoundChannel::SFX, sound);
}
