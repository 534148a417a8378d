#pragma once

namespace engine {

// One <state> of an animator.
struct AnimatorState {
  std::string Name, Sets, Next;  // Sets: a value that becomes 1 at the state's end
  bool Loop = false;
};
struct AnimatorChange {
  std::string From, To, When;  // "Param=1"; without From it leaves every state
};

// A field of its own class, for an animator has a method of that name.
struct AnimatorTimelines {
  std::string Set;
};

// Moves between states; each plays the timeline `Set/State`.
struct Animator : Component, AnimatorTimelines {
  std::vector<AnimatorState> States;
  std::vector<AnimatorChange> Changes;

  void Trigger(const std::string& name);
  void Set(const std::string& name, float value);
  float Get(const std::string& name) const;
  float Passes() const;  // how often the running state has played, with the fraction of the running pass
  void Play(const std::string& state);
  const std::string& State() const { return _state; }
  double Length(const std::string& state) const;
  Event<std::string> OnState;

  void Enabled() override, Animate() override;

 private:
  std::string _state;
  std::map<std::string, float> _values;
  double _time = 0;
};

}  // namespace engine
