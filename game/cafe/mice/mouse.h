#pragma once

#include "game/cafe/focusable_object.h"
#include "game/cafe/mice/mouse_state.h"

ENUM(MoveTarget, IngredientTower, MenuTower, RestTower, WayPoint, EmptyActiveSkillWayPoint)

// Base of workers and managers. One state runs at a time; subclasses define what happens in each.
class Mouse : public FocusableObject {
 public:
  MouseState State = MouseState::Idle;
  ::MoveTarget MoveTarget{};
  Event<MouseState, MouseState> OnStateChanged;  // from, to
  bool IsLinkMoving = false;                     // on a slide, an umbrella or a pole, or in a hole; its state waits

  void Initialize(bool isInvited);  // an invited mouse appears at the door while the player watches
  void SetState(MouseState state);
  bool IsObjectHolderEmpty() const { return Hand().ChildCount() == 0; }
  void OnClickObject() override;
  virtual void OnShowingSpecialAnimation();  // focuses the mouse and, if it has time, sets the state Special
  vec3 InteractableBubblePivot() const override { return {0, 260, 0}; }

  // A bubble with a camera: it would like its photo taken.
  bool CanPose() const { return _canReceiveClickEvent && State != MouseState::Resting && !IsLinkMoving; }
  bool CanBeTickled() const { return CanPose() && HasTimeForPlayer(); }
  virtual void AddInteractableBubble();
  void OnClickBubble() override;

 protected:
  OrbitView View() const override { return {.IsBlur = !_isArriving}; }
  void PlayFocusHaptic() const override;
  virtual void OnInitialized() { _canReceiveClickEvent = true; }
  virtual void OnClicking() {}  // a tap has reached it
  virtual void OnClicked() {}   // and it has time for the player
  virtual void OnUpset() {}     // it is angry, or tumbles
  virtual void BroadcastLinkMovingStatus() {}
  virtual Task<> EnterState() { co_return; }  // once per state
  virtual Task<> StepState() = 0;  // each frame until the state changes; reactions to taps are played by Mouse itself

  Walker& Agent() const { return *Object().Get<Walker>(); }
  Animator& Anim() const { return *Object().GetBelow<Animator>(true); }
  SceneObject& Body() const { return *Object().Child(0); }
  SceneObject& Hand() const { return *Object().Find("Model/Body/Hand"); }

  void WalkTo(vec3 target);
  bool IsReachedDestination() const;
  void SetWalkAnimation(bool isWalking);
  void Fidget();  // now and then, while it stands and waits: looks around, yawns, hops
  void LookAtLevel(vec3 place);
  void LookAtPlayer();
  void EmptyHands();
  void RemoveInteractableBubble();
  void PutBubbleAside() { OnRemoveInteractableBubble.Raise(); }  // while it cannot be seen or tapped
  void BringBubbleBack();
  void SetBaggage(bool hasBaggage);  // some paths are only for mice that carry something

  bool _canReceiveClickEvent = false, _lastAnimationWasWalk = false;
  MouseState _previousState = MouseState::Idle;

 private:
  Task<> RunState();
  Task<> InviteRoutine();
  Task<> Cross(Ref<GroundLink> link);
  Task<> Travel(std::vector<vec3> way, bool leansAhead = false);
  void Pose(const GroundLink& link);
  void Land();
  bool HasTimeForPlayer() const;
  void PlaySpecialBehaviourOrDefault();
  Task<> ShowReaction();  // to a tap; then the previous state continues
  void TurnTo(quat rotation);
  bool _isArriving = false;  // while an invited mouse introduces itself
  bool _wantsPhoto = false;  // its bubble is shown, or put aside
  Tween _turn;
  double _nextFidget = 0;
};

// Called by the timelines of mice. Only the mouse in focus is heard.
class MouseSound : public Component {
 public:
  void Footstep();
  void Throw();

 private:
  void Play(const std::string& sound);
};
