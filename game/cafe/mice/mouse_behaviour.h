#pragma once

#include "game/cafe/mice/mouse_animation_object_spawner.h"
#include "game/cafe/mice/mouse_state.h"

// Something that a mouse does now and then, in one of several variants. It plays the animation and creates the props,
// which disappear when the mouse's state changes.
class MouseBehaviour : public Component {
 public:
  void InvokeManualSpawnRequests();  // creates the props that the running animation has held back

 protected:
  void Play(MouseState state, int param);  // the animator's "Param" selects the variant
  MouseAnimationObjectSpawner& Spawner() const { return *Object().Get<MouseAnimationObjectSpawner>(); }

  std::string _animationId;  // of the last one
};

ENUM(LazyType, Eat, Sleep_Sit, Sleep_Bed)

// How a lazy worker passes the time.
class MouseLazyBehaviour : public MouseBehaviour {
 public:
  void PlayWithAnimationChange();  // half of them eat
  void PlayWakeUpEffect();
};

// Taps in quick succession stack up; the more of them, the likelier the next one makes the mouse angry or tumble.
class MouseSpecialBehaviour : public MouseBehaviour {
 public:
  bool IsPlayable() const;  // decides at random whether this tap was one too many
  void AddStack();
  void SetStackable(bool isStackable) { _isStackable = isStackable; }
  MouseState SelectState() const;                // never tumbles on a slope or on furniture
  void Play(MouseState state, bool isCarrying);  // also forgets the taps

  void Disabled() override;

 private:
  Task<> ForgetTaps();

  int _stackCount = 0;
  bool _isStackable = true;
};
