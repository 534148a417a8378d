#pragma once

// Whatever a story brings in grows as it appears, and shrinks before it goes.
class Entrance : public Component {
 public:
  static constexpr double Seconds = 0.3;
  static void Show(SceneObject& object, bool isShown);  // it may turn back halfway

 private:
  vec3 _size{1};
  Tween _growth;
};
