#pragma once

#include "game/cafe/focusable_object.h"

ENUM(MouseState, Idle, Move, QueueRation, Rationing, ReadyPut, PuttingIngredient, Clicking, Resting, SpellSkill, Angry,
     Tumble, Lazy, Special)
ENUM(MoveTarget, IngredientTower, MenuTower, RestTower, WayPoint, EmptyActiveSkillWayPoint)

// Whoever has a tail and walks over the floor. One state runs at a time; the kinds tell what happens in each.
class Mouse : public FocusableObject {
 public:
  MouseState State = MouseState::Idle;
  ::MoveTarget MoveTarget{};
  Event<MouseState, MouseState> OnStateChanged;  // from, to

  void Initialize(bool isInvited);  // an invited one shows up at the door while the player watches
  void SetState(MouseState state);
  void OnClickObject() override;
  vec3 InteractableBubblePivot() const override { return {0, 260, 0}; }

 protected:
  OrbitView View() const override { return {.IsBlur = !_isArriving}; }
  virtual void OnInitialized() { _canReceiveClickEvent = true; }
  virtual void OnClicking() {}                // a tap has reached it
  virtual void OnClicked() {}                 // and it has time for the player
  virtual Task<> EnterState() { co_return; }  // once
  virtual Task<> StepState() = 0;  // in each frame until the state changes; reactions to taps play by themselves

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

  bool _canReceiveClickEvent = false, _lastAnimationWasWalk = false;
  MouseState _previousState = MouseState::Idle;

 private:
  Task<> RunState();
  Task<> InviteRoutine();
  Task<> Cross(Ref<GroundLink> link);
  void Pose(const Names& area);
  void PlaySpecialBehaviourOrDefault();
  Task<> ShowReaction();  // to a tap; then the last state goes on
  void TurnTo(quat rotation);
  int _stackCount = 0;       // taps in quick succession: they make a mouse angry, or tumble
  bool _isArriving = false;  // invited, while it shows itself
  Tween _turn;
  double _nextFidget = 0;
};

// Timelines of mice call these. Only a mouse that the player looks at is heard.
class MouseSound : public Component {
 public:
  void Footstep();
  void Throw();

 private:
  void Play(const std::string& sound);
};
