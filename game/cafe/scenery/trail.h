#pragma once

// A tail of small pictures where its object has just been.
class Trail : public Visual {
 public:
  Picture Sprite;
  float Seconds = 0.5f;  // how long each picture stays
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

// Clears a trail when its object jumps.
class TrailManager : public Component {
 public:
  Ref<Trail> TrailRenderer;  // null: the one on this object
  float MaxDistance = 5;     // in one frame

  void Started() override;
  void Frame() override;

 private:
  vec3 _lastPosition{0};
};
