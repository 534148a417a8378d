#pragma once

// Lets a timeline set a value of an animator: <call method="SetBoolParameter(IsOpen:true)"/>.
class AnimatorEventBoolSetter : public Component {
 public:
  Ref<Animator> TargetAnimator;
  void SetBoolParameter(std::string parameterAndValue);
};
