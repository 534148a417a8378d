#pragma once

// A tail of small pictures where its object has just been.
class Trail : public Visual {
 public:
  Picture Sprite;
  float Seconds = 0.5f;  // for which each stays
  float Width = 1;       // metres

  void Clear() { _marks.clear(); }
  int Length() const { return static_cast<int>(_marks.size()); }

  void LateFrame() override;
  void Paint(Painter& painter) override;

 private:
  struct Mark {
    vec3 Place;
    double Time;
  };
  std::deque<Mark> _marks;
};

// A jump leaves no trail.
class TrailManager : public Component {
 public:
  Ref<Trail> TrailRenderer;  // none: that of its own object
  float MaxDistance = 5;     // in one frame

  void Started() override;
  void Frame() override;

 private:
  vec3 _lastPosition{0};
};
