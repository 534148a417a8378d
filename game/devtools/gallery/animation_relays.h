#pragma once

// Lets timelines play sounds of the sound table: <call method="PlaySound(Footstep)"/>.
class AnimatorEventSoundTrigger : public Component {
 public:
  void PlaySound(std::string soundName);
};

// Receives the calls for the eyes of a figure that has none.
class DummyEventReceiver : public Component {
 public:
  void UpdateTexture(int index) {}
};

// Base of components that call a method on their object when its animator enters or leaves a state.
class AnimationStateBehaviour : public Component {
 public:
  std::string State, MethodName;
  void Created() override;

 protected:
  explicit AnimationStateBehaviour(std::string methodName) : MethodName(std::move(methodName)) {}
  virtual bool IsDue(const std::string& left, const std::string& entered) const = 0;

 private:
  std::string _lastState;
};

class AnimationStateEnterBehaviour : public AnimationStateBehaviour {
 public:
  AnimationStateEnterBehaviour() : AnimationStateBehaviour("OnAnimationStateEnter") {}

 private:
  bool IsDue(const std::string&, const std::string& entered) const override { return entered == State; }
};

class AnimationEndBehaviour : public AnimationStateBehaviour {
 public:
  AnimationEndBehaviour() : AnimationStateBehaviour("OnAnimationEnd") {}

 private:
  bool IsDue(const std::string& left, const std::string&) const override { return left == State; }
};
