#pragma once

namespace engine {

// One <state> of an animator.
struct AnimatorState {
  std::string Name, Sets, Next;  // Sets: a value that becomes 1 at the state's end
  bool Loop = false;
};
struct AnimatorChange {
  std::string From, To, When;  // "Param=1", or a trigger; without From it leaves every state
};

// In a class of its own, because Animator has a method with the same name.
struct AnimatorTimelines {
  std::string Set;
};

// Moves between states; each plays the timeline `Set/State` on the objects at and below its own.
struct Animator : Component, AnimatorTimelines {
  std::vector<AnimatorState> States;
  std::vector<AnimatorChange> Changes;

  // The values that its transitions depend on.
  void Trigger(const std::string& name);
  void Set(const std::string& name, float value);
  float Get(const std::string& name) const;

  // Its states.
  float Passes() const;  // how many times the current state has played, including the fraction of this pass
  void Play(const std::string& state);
  const std::string& State() const { return _state; }
  double Length(const std::string& state) const;
  Event<std::string> OnState;

  void Enabled() override;
  void Disabled() override;
  void Animate() override;

 private:
  void Enter(std::string state);
  void FollowValues();
  void Pose();

  std::string _state;
  int _place = -1;  // of the state in States
  Timeline _timeline;
  std::map<std::string, float> _values;
  double _time = 0;
  int64_t _begin = 0, _entries = 0;  // the frame in which the state began; how many states have begun so far
  Poser _poser{*this};
};

}  // namespace engine
