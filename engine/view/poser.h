#pragma once

namespace engine {

// Everything that timelines change in an object, relative to its state without them.
enum class Movement { Move, Turn, Scale, Fade, Show };

// Moves the objects at and below a player as its timelines say, and puts them back when the timelines no longer move
// them.
class Poser {
 public:
  explicit Poser(const Component& player);
  ~Poser();
  Poser(const Poser&) = delete;

  // In each frame, call Begin, then play the timelines, then call End. If two timelines change the same thing, the
  // first one wins.
  void Begin();
  void End();
  void Show(const Timeline& timeline, double moment);
  void Change(SceneObject& object, Movement what, vec3 value);

  void Soften();   // parts move smoothly to whatever is shown next
  void Release();  // puts everything back
  void Restart();  // custom tracks start again

 private:
  struct Limb;
  struct Score;
  Limb* LimbOf(SceneObject* object, Movement what);
  Score& ScoreOf(const TimelineData& timeline);
  void Change(Limb& limb, vec3 value);
  float Softness() const;  // 1 is the state before, 0 the new one

  const Component& _player;
  std::vector<std::unique_ptr<Limb>> _limbs;
  std::map<const TimelineData*, std::unique_ptr<Score>> _scores;
  int64_t _revision = -1, _round = 0;
  bool _isShowing = false;
  double _softenedAt = -1;
};

}  // namespace engine
