#pragma once

namespace engine {

quat FromDegrees(vec3 degrees);  // about z, then x, then y
vec3 ToDegrees(quat rotation);   // answers 0 to 360

// The position, rotation and scale of a scene object, relative to its parent.
struct Transform {
  vec3 Origin{0};  // where a layout has put it; LocalPosition is relative to this
  vec3 LocalPosition{0}, LocalScale{1};
  quat LocalRotation{1, 0, 0, 0};

  // Its position, rotation and scale in the world.
  vec3 Position() const;
  quat Rotation() const;
  vec3 Forward() const;
  vec3 Up() const;
  void SetPosition(vec3 position);
  void SetRotation(quat rotation);
  void LookAt(vec3 target);

  // Conversions between its own space and others.
  vec3 ToWorld(vec3 local) const;
  vec3 ToLocal(vec3 world) const;
  glm::mat4 Matrix() const;       // from here to the world
  glm::mat4 LocalMatrix() const;  // from here to the parent

  // These tweens end with the object.
  Tween MoveTo(vec3 position, double seconds);
  Tween MoveLocalTo(vec3 position, double seconds);
  Tween TurnTo(quat rotation, double seconds);
  Tween ScaleTo(vec3 scale, double seconds);
  Tween Punch(vec3 scale, double seconds, int swings = 10, float spring = 1);
  Tween MoveAlong(std::vector<vec3> curve, double seconds, bool looksAhead = false);

 private:
  SceneObject& Whole();
  const Transform* Above() const;
  Tween Start(double seconds, std::function<void(float)> step);
};

}  // namespace engine
