#pragma once

// Sets a value of its object's animator after a state has played a random number of times.
class SMB_SetBoolAfterNormalizedTime : public Component {
 public:
  std::string State, ParameterName;
  bool BoolValue = false, RoundMaxTimeToInt = false;
  vec2 NormalizedTimeRandomRange{1, 3};  // 1 is one full play

  void Created() override;
  void Frame() override;

 private:
  void EnterState(const std::string& state);

  Ref<Animator> _animator;
  std::optional<float> _threshold;  // while it is still to come
};
